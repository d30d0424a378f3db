/*
 * Hosts the event's levels and holds their previews back until the rules have been shown. The
 * analytics object comes from the template, which must have built the panel before previews are
 * asked for.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The screen of the event's levels. Before the very first, the cards are explained.</summary>
public sealed class SolitaireGameplayPanel : BookGamePanel<SolitaireEventController>
{
    const int InfoStepNumber = 50;
    const string InfoStepName = "tutorial_in_level";

    [Wired] internal TutorialStepEventAnalytics m_tutorialAnalytics = null!;

    [Inject] SolitaireEventStorageModel Storage { get; set; } = null!;
    [Inject] SolitaireInfoPanelController InfoPanel { get; set; } = null!;

    protected override async Task ShowLevelPreviews(BaseLevelData levelData, ELevelPreviewTrigger trigger)
    {
        // SolitaireInfoPanel sets this flag, so later levels go straight to the previews.
        if (!Storage.Data.IsInfoPanelShown)
        {
            m_tutorialAnalytics.SendStartStepAnalytics(InfoStepNumber, InfoStepName);
            var closed = new TaskCompletionSource();
            InfoPanel.ShowTutorial(forceShow: false, closed.SetResult);
            // If this screen is destroyed first, the wait is cancelled, and neither the end of the
            // step nor the previews follow.
            await closed.Task.WaitAsync(DestroyToken);
            m_tutorialAnalytics.SendEndStepAnalytics(InfoStepNumber, InfoStepName);
        }
        await base.ShowLevelPreviews(levelData, trigger);
    }
}
