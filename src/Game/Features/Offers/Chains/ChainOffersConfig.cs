using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Features.Offers;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOffersRemoteData
{
    [MemoryPackOrder(0)] public bool IsEnabled { get; set; }
    [MemoryPackOrder(1)] public int CompletedEndlessLevelsToUnlock { get; set; }
    [MemoryPackOrder(2)] public ChainOfferParams[] Offers { get; set; } = [];
}

/// <summary>Rewards that are taken one after another, within a time.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOfferParams
{
    [MemoryPackOrder(0)] public string OfferId { get; set; } = "";
    [MemoryPackOrder(1)] public float DurationHours { get; set; }
    /// <summary>So long after its popup was last seen, it may come again by itself.</summary>
    [MemoryPackOrder(2)] public float ReshowMinutes { get; set; }
    /// <summary>The steps.</summary>
    [MemoryPackOrder(3)] public ChainOfferRewardParams[] OfferParams { get; set; } = [];
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOfferRewardParams
{
    /// <summary>Free, for videos or for money.</summary>
    [MemoryPackOrder(0)] public ECostType PriceType { get; set; }
    [MemoryPackOrder(1)] public string InAppId { get; set; } = "";
    [MemoryPackOrder(2)] public int AdCount { get; set; }
    /// <summary>From when the step before it was taken.</summary>
    [MemoryPackOrder(3)] public float CooldownMinutes { get; set; }
    /// <summary>The step gives the first of these that is of use.</summary>
    [MemoryPackOrder(4)] public List<RewardData> Rewards { get; set; } = [];
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOffersScheduleData
{
    [MemoryPackOrder(0)] public ChainOfferSchedule[] Schedule { get; set; } = [];
}

/// <summary>The days, in UTC, on which a chain may begin.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOfferSchedule
{
    [MemoryPackOrder(0)] public string OfferId { get; set; } = "";
    [MemoryPackOrder(1)] public List<DayOfWeek> ActiveDays { get; set; } = [];
    /// <summary>As "24/03/2031".</summary>
    [MemoryPackOrder(2)] public string[] ExtraDates { get; set; } = [];
}

public sealed class ChainOffersConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("chain_offers_remote_data", typeof(ChainOffersRemoteData))] public ChainOffersRemoteData RemoteData = new();
    [RemoteJSONFieldGrowthbook("chain_offers_schedule_data", typeof(ChainOffersScheduleData))] public ChainOffersScheduleData ScheduleData = new();
}
