/*
 * Puts the start gift among the presentations before a level. CanShow decides from the trigger,
 * the claim, the configured rewards and the level number, and ShowElement asks it once more before
 * it opens the panel. Opening the box stores the claim and then ends the presentation.
 */
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The gift that waits at the start of a level, once in each run of the event.</summary>
public sealed class SolitaireRewardPreviewElement(
    IGamePanelActivationElementsContainer container, UIManager uiManager, SolitaireEventStorageModel storage, SolitaireSettingsProvider settings,
    GetItemAnalyticsService analytics) : GamePanelActivationElement(container)
{
    /// <summary>
    /// Set on disposal and not cleared again, so a late ShowElement does nothing.
    /// </summary>
    bool m_isGone;

    public override int ActivationOrder => 70;

    /// <summary>
    /// The level is a lower bound: with a threshold of 5, a player at level 7 still gets the gift.
    /// </summary>
    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger != ELevelPreviewTrigger.ChangeFieldSize && !storage.Data.IsLevelStartRewardClaimed
        && settings.GetSolitaireCustomData() is { StartLevelRewards.Count: > 0 } custom
        && storage.Books.Current.CurrentLevelNumber >= custom.LevelNumberForGiftAtStart;

    public override Task ShowElement(GamePanelActivationData data)
    {
        // The player may have left while the presentations before this one played.
        if (m_isGone || !CanShow(data)) return Task.CompletedTask;
        // CanShow has just found this list to be there and not empty.
        var rewards = settings.GetSolitaireCustomData().StartLevelRewards!;
        return ShowPanel<SolitaireStartLevelRewardPanel>(uiManager, end => new SolitaireGiftPanelData(rewards, () =>
        {
            analytics.SendGetItemAnalyticsEvent(rewards, "free", "deck_free_reward", "");
            storage.Data.IsLevelStartRewardClaimed = true;
            storage.Save();
            // Comes last, when the claim is saved, and while the box is still opening.
            end();
        }));
    }

    public override void LateDispose()
    {
        m_isGone = true;
        base.LateDispose();
    }
}
