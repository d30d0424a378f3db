using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Regatta;

/// <summary>One who races. Times are seconds since 1970, UTC.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public partial class RegattaPlayerData
{
    [MemoryPackOrder(0)] public string RegattaID { get; set; } = "";
    [MemoryPackOrder(1)] public string PlayerName { get; set; } = "";

    /// <summary>From 1; 0 until the first rating.</summary>
    [MemoryPackOrder(2)] public int Position { get; set; }
    [MemoryPackOrder(3)] public float Progress { get; set; }

    /// <summary>When the progress last changed.</summary>
    [HappenedAt, MemoryPackOrder(4)] public int SetPlaceDateTimestamp { get; set; }
    [MemoryPackOrder(5)] public bool NeedShowCompleteAnimation { get; set; } = true;

    /// <summary>Over the line: the place is theirs for good.</summary>
    [MemoryPackOrder(6)] public bool IsCompleted { get; set; }

    /// <summary>Who doesn't move keeps the time at which they got there.</summary>
    public void SetProgress(float progress, DateTime date)
    {
        if (MathF.Abs(progress - Progress) <= 1e-6f * MathF.Max(MathF.Abs(progress), MathF.Abs(Progress))) return;
        (Progress, SetPlaceDateTimestamp) = (progress, TimeExtensions.GetTimestampFromDate(date));
    }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RegattaBotData : RegattaPlayerData
{
    [MemoryPackOrder(100)] public ETournamentBotDifficulty BotDifficulty { get; set; }
    [DueAt, MemoryPackOrder(101)] public int StartGameTimeStamp { get; set; }

    /// <summary>Up to here its time has been turned into levels. At first that is the start, which may be yet to come.</summary>
    [DueAt, MemoryPackOrder(102)] public int LastUpdateTimeStamp { get; set; }
    [MemoryPackOrder(103)] public float HoursToCompleteLevel { get; set; }
}

/// <summary>The races of one day. It outlives each of them, and decides whether there is another.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class RegattaActivityData
{
    /// <summary>The prize of the last race was taken.</summary>
    [MemoryPackOrder(0)] public bool IsPlayerWin { get; set; }

    /// <summary>Of the day's first race.</summary>
    [MemoryPackOrder(1)] public string StartId { get; set; } = "";
    [MemoryPackOrder(2)] public string StartName { get; set; } = "";
    [MemoryPackOrder(3)] public int ActivityCount { get; set; }
    [HappenedAt, MemoryPackOrder(4)] public int ActivityStartDate { get; set; }

    /// <summary>From when the next race may begin; once it has, when it did.</summary>
    [DueAt, MemoryPackOrder(5)] public int RestartDate { get; set; }
    [MemoryPackOrder(6)] public bool CanRestart { get; set; }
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

[StoredAs("Zarnock.Events.RegattaDataModel")]
public sealed class RegattaDataModel : BinaryDataModel<RegattaData>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>The term of the player's name.</summary>
    public const string UserName = "Me";

    /// <summary>For developers: these race in place of those that the settings name.</summary>
    public bool UseDebugBots { get; set; }

    public List<ETournamentBotDifficulty> DebugBots { get; } =
        [ETournamentBotDifficulty.Easy, ETournamentBotDifficulty.Medium, ETournamentBotDifficulty.Hard, ETournamentBotDifficulty.Super];

    public bool IsRegattaActive => !string.IsNullOrEmpty(Data.CurrentRegattaId);
    public RegattaActivityData Activity => Data.RegattaActivityData;
    public RegattaPlayerData? User => Data.UserProgressData;

    /// <summary>The player first.</summary>
    public List<RegattaPlayerData> GetParticipants() => User is null ? [.. Data.BotsProgressData] : [User, .. Data.BotsProgressData];

    public List<RegattaPlayerData> GetSortedParticipants() => [.. GetParticipants().OrderBy(participant => participant.Position)];

    /// <summary>Forgets the race, but not the day.</summary>
    public void ResetData()
    {
        Persistence = new RegattaData { IsInfoPanelShowed = Data.IsInfoPanelShowed, RegattaActivityData = Activity };
        Save();
    }
}
