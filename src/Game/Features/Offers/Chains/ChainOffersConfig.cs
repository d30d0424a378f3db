/*
 * Describes the settings of the offer chains: what the chains are and when they unlock, and on
 * which days each may begin. The two halves are read apart: the first is copied into the save
 * while a chain runs, the second is taken from the present settings.
 */
using MemoryPack;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Offers;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ChainOffersRemoteData
{
    /// <summary>
    /// These settings are also stored in the save, so a member must keep its order number.
    /// </summary>
    [MemoryPackOrder(0)] public bool IsEnabled { get; set; }
    [MemoryPackOrder(1)] public int CompletedEndlessLevelsToUnlock { get; set; }
    [MemoryPackOrder(2)] public ChainOfferParams[] Offers { get; set; } = [];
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
    /// <summary>
    /// Until a value is loaded the defaults stand: IsEnabled is false, so no chain begins from
    /// them.
    /// </summary>
    [RemoteJSONFieldGrowthbook("chain_offers_remote_data", typeof(ChainOffersRemoteData))] public ChainOffersRemoteData RemoteData = new();
    [RemoteJSONFieldGrowthbook("chain_offers_schedule_data", typeof(ChainOffersScheduleData))] public ChainOffersScheduleData ScheduleData = new();
}
