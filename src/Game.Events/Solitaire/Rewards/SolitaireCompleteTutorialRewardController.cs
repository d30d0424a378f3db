/*
 * Offers the gift for the first levels and books it when it is opened. Initialize may be called
 * again and again, as it returns when the gift is claimed, not configured or not yet reached. A
 * gift left unopened stays unclaimed and comes again at the next call.
 */
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The gift for the first levels, once in each run of the event.</summary>
public sealed class SolitaireCompleteTutorialRewardController(
    UIManager uiManager, SolitaireEventStorageModel storage, SolitaireSettingsProvider settings, GetItemAnalyticsService analytics)
{
    /// <summary>Shows it if it is due.</summary>
    public void Initialize()
    {
        if (storage.Data.IsTutorialCompleteRewardClaimed || settings.GetSolitaireCustomData() is not { CompleteTutorialReward: [_, ..] rewards } custom) return;
        // With a threshold of 3, index 2 returns and index 3 goes on.
        if (storage.Books.Current.CurrentLevelIndex.Value < custom.LevelNumberForGiftAtTutorialComplete) return;
        uiManager.ShowPanel<SolitaireTutorialCompleteRewardPanel>(new SolitaireGiftPanelData(rewards, () =>
        {
            analytics.SendGetItemAnalyticsEvent(rewards, "free", "deck_tutorial_reward", "");
            storage.Data.IsTutorialCompleteRewardClaimed = true;
            storage.Save();
        }));
    }
}
