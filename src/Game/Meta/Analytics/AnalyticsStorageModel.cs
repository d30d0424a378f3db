using Newtonsoft.Json.Linq;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Meta;

[StoredAs("Zarnock.AnalyticsStorage")]
public sealed class AnalyticsStorageModel : DataModel<AnalyticsStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    [Inject] readonly ISaveService m_saveService = null!;

    public bool HasAnyCachedEvent(string eventName) => Data.AnalyticsCachedEventsDataList.ContainsKey(eventName);

    public void AddCachedEvent(string eventName, Dictionary<string, object?> parameters)
    {
        if (!Data.AnalyticsCachedEventsDataList.TryGetValue(eventName, out var events)) Data.AnalyticsCachedEventsDataList[eventName] = events = [];
        // Lists are kept as plain JSON: saves know no class for them.
        events.Add(new()
        {
            EventName = eventName,
            Parameters = parameters.ToDictionary(entry => entry.Key, entry => entry.Value is System.Collections.IEnumerable and not string
                ? JArray.FromObject(entry.Value)
                : entry.Value),
        });
        Save();
    }

    public void ClearCachedEvent(string eventName)
    {
        if (Data.AnalyticsCachedEventsDataList.Remove(eventName)) Save();
    }

    /// <summary>Goes to the disk at once: a defeat that stayed there after it was settled would cost the level's progress at the next start.</summary>
    protected override void SaveLoaded()
    {
        base.SaveLoaded();
        m_saveService.ApplyChanges();
    }
}
