using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("solitaire_remote_data", typeof(SolitaireRemoteData))] public SolitaireRemoteData RemoteData = new();

    public SolitaireLocalData LocalData = new();
}

public sealed class SolitaireRemoteData
{
    public bool IsEventEnabled { get; set; }

    /// <summary>How many levels a player must have won to be invited, beyond what all events ask.</summary>
    public int LevelToAvailable { get; set; }

    /// <summary>Null for the usual place on the content server.</summary>
    public string? LevelsLoaderUrl { get; set; }

    public ThematicsEventBundleLoaderData BundleLoaderData { get; set; } = new();
    public List<ThematicsEventRemoteData>? SolitaireLevelsData { get; set; }
    public List<ForcedFinishEventData>? ForcedFinishEventsList { get; set; }
}

public sealed class SolitaireLocalData
{
    public int HandCapacity { get; set; } = SolitaireDeckStorageData.UsualHand;

    /// <summary>How many backs the deck shows, by the percentage of its cards that is left.</summary>
    public List<ValueDistributionData> CardsDistribution { get; set; } = [];

    public SolitaireAnimationsParameters AnimationsParameters { get; set; } = new();

    /// <summary>Null for the usual panel, empty for none.</summary>
    public string? InfoPanelGuid { get; set; }
}

public sealed class SolitaireAnimationsParameters
{
    public float StartDealingCardsDelaySeconds { get; set; } = 0.5f;
}

/// <summary>What one run of the event has for itself, in its entry of the schedule.</summary>
public sealed class SolitaireCustomData
{
    public bool ResetDeckForAd { get; set; } = true;

    /// <summary>From this level on, a gift waits at its start.</summary>
    public int LevelNumberForGiftAtStart { get; set; }

    public List<RewardData>? StartLevelRewards { get; set; }

    /// <summary>Another gift comes when so many levels are won.</summary>
    public int LevelNumberForGiftAtTutorialComplete { get; set; }

    public List<RewardData>? CompleteTutorialReward { get; set; }
}
