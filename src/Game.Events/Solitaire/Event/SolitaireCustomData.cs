using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Solitaire;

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
