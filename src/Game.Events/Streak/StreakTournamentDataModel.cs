using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Streak;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class StreakTournamentData
{
    /// <summary>None has ended yet.</summary>
    [MemoryPackOrder(0)] public bool IsFirstEventEver { get; set; } = true;

    [MemoryPackOrder(1)] public bool IsEventFailed { get; set; }

    /// <summary>Somebody dropped out with the last win but one.</summary>
    [MemoryPackOrder(2)] public bool IsPreLastEliminated { get; set; }

    /// <summary>The level is lost unless it is revived.</summary>
    [MemoryPackOrder(3)] public bool IsLevelFailed { get; set; }

    [MemoryPackOrder(4)] public bool IsInfoPanelShowed { get; set; }
    [MemoryPackOrder(5)] public bool IsMatchingPanelShowed { get; set; }

    // Only saves have these two.
    [MemoryPackOrder(6)] public bool FirstLaunchAnimationShowed { get; set; }
    [MemoryPackOrder(7)] public bool IsPlayerWinFinisherShowed { get; set; }

    /// <summary>Empty while none runs.</summary>
    [MemoryPackOrder(8)] public string TournamentId { get; set; } = "";

    [MemoryPackOrder(9)] public string TournamentName { get; set; } = "";

    /// <summary>Rivals who are still in.</summary>
    [MemoryPackOrder(10)] public int BotsCount { get; set; }

    /// <summary>Before the last win.</summary>
    [MemoryPackOrder(11)] public int PreviousBotsCount { get; set; }

    [MemoryPackOrder(12)] public int WinStreakCount { get; set; }

    /// <summary>Hints.</summary>
    [MemoryPackOrder(13)] public int BoosterUsedCount { get; set; }

    [MemoryPackOrder(14)] public StreakTournamentActivityData StreakTournamentActivityData { get; set; } = new();
}

/// <summary>The tournaments of one day. Times are timestamps in UTC.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class StreakTournamentActivityData
{
    [MemoryPackOrder(0)] public bool IsPlayerWin { get; set; }

    /// <summary>The player was told how the last one ended.</summary>
    [MemoryPackOrder(1)] public bool IsEventFinished { get; set; }

    /// <summary>Of the day's first. The others take their ids and their colours from it.</summary>
    [MemoryPackOrder(2)] public string StartId { get; set; } = "";

    [MemoryPackOrder(3)] public string StartName { get; set; } = "";

    /// <summary>How many have begun.</summary>
    [MemoryPackOrder(4)] public int ActivityCount { get; set; }

    [HappenedAt, MemoryPackOrder(5)] public int ActivityStartDate { get; set; }

    /// <summary>When the running one began, unless it is the first; after its end, when the next may.</summary>
    [DueAt, MemoryPackOrder(6)] public int RestartDate { get; set; }

    [MemoryPackOrder(7)] public bool CanRestart { get; set; }
}

[StoredAs("Zarnock.Tournaments.StreakTournamentDataModel")]
public sealed class StreakTournamentDataModel : BinaryDataModel<StreakTournamentData>, IAutoBindDataModel, IAutoLoadDataModel
{
    public bool IsStreakTournamentActive => !string.IsNullOrEmpty(Data.TournamentId);
    public bool IsTournamentFinished => !IsStreakTournamentActive || Data.IsEventFailed;
    public StreakTournamentActivityData Activity => Data.StreakTournamentActivityData;

    /// <summary>Forgets the tournament, but not its day.</summary>
    public void ResetData()
    {
        Data.TournamentId = Data.TournamentName = "";
        Data.IsEventFailed = Data.IsPreLastEliminated = Data.IsLevelFailed = false;
        Data.IsMatchingPanelShowed = Data.FirstLaunchAnimationShowed = Data.IsPlayerWinFinisherShowed = false;
        Data.BotsCount = Data.PreviousBotsCount = 0;
        Data.WinStreakCount = Data.BoosterUsedCount = -1;
        Save();
    }
}
