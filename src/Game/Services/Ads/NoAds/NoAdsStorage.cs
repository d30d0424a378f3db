using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

/// <summary>How often the player was offered an end of advertisements.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class NoAdsStorage
{
    /// <summary>No interstitial has yet been the occasion for an offer without a popup.</summary>
    [MemoryPackOrder(0)] public bool IsFirstRun { get; set; } = true;

    /// <summary>With a popup or without.</summary>
    [MemoryPackOrder(1)] public bool WasAnyShow { get; set; }

    /// <summary>The popup has come by itself.</summary>
    [MemoryPackOrder(2)] public bool WasShow { get; set; }
    [MemoryPackOrder(3)] public bool WasBought { get; set; }
    [MemoryPackOrder(4)] public int InterstitialShowCount { get; set; }

    /// <summary>How many levels were completed then.</summary>
    [MemoryPackOrder(5)] public int LastLevelPopupShowed { get; set; } = -1;
    [MemoryPackOrder(6)] public NoAdsDebugStorage NoAdsDebugStorage { get; set; } = new();

    /// <summary>When the days that were bought without advertisements run out.</summary>
    [DueAt(IsByGameClock = true), MemoryPackOrder(7)] public StoredTimestamp NoAdsEndTimestamp { get; set; }

    /// <summary>The day on which help was last had without a notice, by UTC, and how often.</summary>
    [MemoryPackOrder(8)] public int FreeHelpDay { get; set; }
    [MemoryPackOrder(9)] public int FreeHelpCount { get; set; }
}

/// <summary>What a tester has set in place of the remote values.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class NoAdsDebugStorage
{
    [MemoryPackOrder(0)] public bool UseDebugValues { get; set; }
    [MemoryPackOrder(1)] public bool IsEnablePopups { get; set; } = true;
    [MemoryPackOrder(2)] public bool IsEnableReshow { get; set; } = true;
    [MemoryPackOrder(3)] public bool IsInfinityNoAds { get; set; }
    [MemoryPackOrder(4)] public int ReshowLevelsCooldown { get; set; } = 2;
}

[StoredAs("Zarnock.Ads.NoAdsStorageModel")]
public sealed class NoAdsStorageModel : BinaryDataModel<NoAdsStorage>, IAutoBindDataModel, IAutoLoadDataModel;
