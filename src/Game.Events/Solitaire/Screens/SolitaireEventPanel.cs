/*
 * Adds the gifts of the card event to the shared book panel. It remembers the player's first run,
 * marks the start button when a gift waits in the next level, and offers the tutorial gift each
 * time its elements are set up.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventPanel : BookEventPanel<SolitaireEventController>
{
    /// <summary>Tells that a gift waits in the next level.</summary>
    [Wired] internal Node m_giftRoot = null!;

    [Inject] SolitaireEventStorageModel CardsStorage { get; set; } = null!;
    [Inject] SolitaireSettingsProvider Settings { get; set; } = null!;
    [Inject] SolitaireCompleteTutorialRewardController CompleteTutorialReward { get; set; } = null!;

    protected override void SetCurrentBundle()
    {
        // Written once and then kept through later runs, since the enter button compares its own
        // id with it.
        CardsStorage.Data.FirstEventId ??= EventId;
        base.SetCurrentBundle();
    }

    protected override void InitializePanelElements()
    {
        base.InitializePanelElements();
        m_tutorialStepEventAnalytics.SetTutorialDetails(SolitaireConstants.TutorialDetails);
        // The mark asks for the exact level, while the gift itself is given from that level on.
        m_giftRoot.ActiveSelf = !CardsStorage.Data.IsLevelStartRewardClaimed
            && Settings.GetSolitaireCustomData() is { StartLevelRewards.Count: > 0 } data
            && data.LevelNumberForGiftAtStart == CardsStorage.Books.Current.CurrentLevelNumber;
        CompleteTutorialReward.Initialize();
    }

    /// <summary>What the gift brings is only good for this run.</summary>
    protected override void HideRules()
    {
        base.HideRules();
        UIManager.HidePanel<SolitaireTutorialCompleteRewardPanel>();
    }
}
