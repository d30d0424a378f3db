using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Regatta;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RegattaBotData : RegattaPlayerData
{
    [MemoryPackOrder(100)] public ETournamentBotDifficulty BotDifficulty { get; set; }
    [DueAt, MemoryPackOrder(101)] public StoredTimestamp StartGameTimeStamp { get; set; }

    /// <summary>Up to here its time has been turned into levels. At first that is the start, which may be yet to come.</summary>
    [DueAt, MemoryPackOrder(102)] public StoredTimestamp LastUpdateTimeStamp { get; set; }
    [MemoryPackOrder(103)] public float HoursToCompleteLevel { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RegattaData
{
    [MemoryPackOrder(0)] public bool IsInfoPanelShowed { get; set; }
    [MemoryPackOrder(1)] public bool FirstLaunchAnimationShowed { get; set; }
    [MemoryPackOrder(2)] public bool IsPlayerWinFinisherShowed { get; set; }
    [MemoryPackOrder(3)] public int SegmentGroup { get; set; }

    /// <summary>Empty between two races.</summary>
    [MemoryPackOrder(4)] public string CurrentRegattaId { get; set; } = "";
    [MemoryPackOrder(5)] public string CurrentRegattaName { get; set; } = "";
    [MemoryPackOrder(6)] public RegattaActivityData RegattaActivityData { get; set; } = new();
    [MemoryPackOrder(7)] public List<RegattaBotData> BotsProgressData { get; set; } = [];
    [MemoryPackOrder(8)] public RegattaPlayerData? UserProgressData { get; set; }
}
