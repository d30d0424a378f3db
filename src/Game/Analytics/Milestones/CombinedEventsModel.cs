using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Analytics;

public sealed class CombinedEventsStorage
{
    public List<string> SentEvents { get; set; } = [];
}

/// <summary>The milestones that were told.</summary>
[StoredAs("Quillmere.Analytics.Model.CombinedEventsModel")]
public sealed class CombinedEventsModel : DataModel<CombinedEventsStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>False for one that was told before.</summary>
    public bool TryAddSent(string name)
    {
        if (Data.SentEvents.Contains(name)) return false;
        Data.SentEvents.Add(name);
        Save();
        return true;
    }
}
