using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Leagues;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class WeeklyTournamentStorageData
{
    /// <summary>The player was invited. Before that nothing has begun.</summary>
    [MemoryPackOrder(0)] public bool IsTournamentHasShown { get; set; }

    [MemoryPackOrder(1)] public bool IsTutorialCompleted { get; set; }
    [MemoryPackOrder(2)] public bool IsInfoPanelHasShown { get; set; }
    [MemoryPackOrder(3)] public int CurrentLeagueIndex { get; set; }

    /// <summary>The league of the week before.</summary>
    [MemoryPackOrder(4)] public int PreviewLeagueIndex { get; set; } = -1;

    /// <summary>The levels that the player is expected to win this week; the rivals measure themselves by it.</summary>
    [MemoryPackOrder(5)] public int CompletedLevelsForSegmentation { get; set; }

    /// <summary>By the local clock. Its week is the one that runs.</summary>
    [HappenedAt(IsLocal = true), MemoryPackOrder(6)] public StoredTimestamp LastActiveDateTimestamp { get; set; }

    // As the list of places showed them last.
    [MemoryPackOrder(7)] public int LastUserLeaderboardPlace { get; set; }
    [MemoryPackOrder(8)] public int LastUserLeaderboardScore { get; set; }

    // When that list last came up by itself, in UTC.
    [HappenedAt, MemoryPackOrder(9)] public StoredTimestamp LastLeagueUpReachedTimeStamp { get; set; }
    [HappenedAt, MemoryPackOrder(10)] public StoredTimestamp LastLeagueDownReachedTimeStamp { get; set; }

    [MemoryPackOrder(11)] public List<int> ReachedLeaguesIndexes { get; set; } = [];

    /// <summary>The hidden letters of the last few won levels, the oldest first.</summary>
    [MemoryPackOrder(12)] public List<int> UserCompletedCharacters { get; set; } = [];

    [MemoryPackOrder(13)] public WTParticipantStorageData UserProgressData { get; set; } = new();
    [MemoryPackOrder(14)] public List<WTParticipantStorageData> BotsProgressData { get; set; } = [];
    [MemoryPackOrder(15)] public BotsCategoryData? BotsSettings { get; set; }

    /// <summary>Points that count once their level is won, by its id.</summary>
    [MemoryPackOrder(16)] public Dictionary<string, int> ScoreDictionary { get; set; } = [];

    [MemoryPackOrder(17)] public WeeklyTournamentCachedSettingsData? CachedSettings { get; set; }

    /// <summary>How the last week ended, until the player has read it.</summary>
    [MemoryPackOrder(18)] public WeeklyTournamentResult? UntoldResult { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class WeeklyTournamentResult
{
    [MemoryPackOrder(0)] public int Place { get; set; }

    /// <summary>By how many leagues the player has gone up; negative for down.</summary>
    [MemoryPackOrder(1)] public int LeagueChange { get; set; }

    /// <summary>To which the week itself has led. Since then weeks may have passed without the player.</summary>
    [MemoryPackOrder(2)] public int EarnedLeague { get; set; }
    [MemoryPackOrder(3)] public int MissedWeeks { get; set; }
}
