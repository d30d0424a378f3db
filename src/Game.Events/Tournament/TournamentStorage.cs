using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Tournament;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class TournamentStorage
{
    /// <summary>Empty while none runs.</summary>
    [MemoryPackOrder(0)] public string TournamentEventId { get; set; } = "";

    [MemoryPackOrder(1)] public List<TournamentBot> TournamentBotList { get; set; } = [];

    /// <summary>The hour, in UTC, up to which rivals with dice have played.</summary>
    [HappenedAt, MemoryPackOrder(2)] public DateTime LastUpdateDate { get; set; }

    [MemoryPackOrder(3)] public DateTime StartDate { get; set; }

    /// <summary>The levels that the player is expected to win; rivals with a curve measure themselves by it.</summary>
    [MemoryPackOrder(4)] public int CompletedLevelsForSegmentation { get; set; }

    /// <summary>As the list of places showed it last.</summary>
    [MemoryPackOrder(5)] public int PlayerPlace { get; set; } = 1;

    [MemoryPackOrder(6)] public int PlayerPoints { get; set; }

    /// <summary>In all tournaments.</summary>
    [MemoryPackOrder(7)] public string PlayerUsername { get; set; } = "";

    /// <summary>As the player was told last, be it by the result of a level.</summary>
    [MemoryPackOrder(8)] public int LastPlayerPlace { get; set; } = 1;

    [MemoryPackOrder(9)] public int LastPlayerPlaceAnalytics { get; set; } = 1;
    [MemoryPackOrder(10)] public bool IsTutorialCompleted { get; set; }
    [MemoryPackOrder(11)] public BotsCategoryData? BotsSettings { get; set; }
    [MemoryPackOrder(12)] public TournamentBotsSystemInfo? TournamentBotsSystemInfo { get; set; }

    public void SetPlace(int place) => PlayerPlace = LastPlayerPlace = LastPlayerPlaceAnalytics = place;

    /// <summary>Forgets the rivals and the standing.</summary>
    public void Clear()
    {
        TournamentBotList.Clear();
        (BotsSettings, PlayerPoints) = (null, 0);
        SetPlace(1);
    }
}

/// <summary>A tournament keeps the kind of rivals that it began with.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class TournamentBotsSystemInfo
{
    [MemoryPackOrder(0)] public bool UseNewSystem { get; set; }
}
