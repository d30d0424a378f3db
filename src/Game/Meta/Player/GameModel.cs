using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Meta;

[StoredAs("Project.SourceCode.CustomMeta.Storage.GameModel")]
public sealed class GameModel : BinaryDataModel<ProjectGameData>, IAutoBindDataModel, IAutoLoadDataModel
{
    [Inject] readonly GameTime m_time = null!;

    /// <summary>What only this run has to know.</summary>
    public SessionData SessionData { get; } = new();
    public bool MenuShowedAfterSession { get; set; }

    /// <summary>Counts a level that was lost without a revive. At the maximum the count begins anew and the time is kept.</summary>
    public void IncreaseReviveTimer(int maxValue)
    {
        if (++Data.ReviveTimerShownCount < maxValue) return;
        Data.ReviveTimerShownCount = 0;
        Data.ReviveTimerDeclineTimestamp = TimeExtensions.GetTimestampFromDate(m_time.Clock.GetLocalNow().DateTime);
    }

    public void ResetReviveTimer()
    {
        Data.ReviveTimerShownCount = 0;
        Data.ReviveTimerDeclineTimestamp = int.MinValue;
    }
}

public sealed class SessionData
{
    public bool IsSessionWin { get; set; }

    /// <summary>The player has cut the end of the level short, and wants to see its result at once.</summary>
    public bool IsInHurry { get; set; }
}
