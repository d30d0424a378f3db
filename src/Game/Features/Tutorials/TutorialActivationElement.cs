/*
 * Signals that lessons may start when the game panel is activated, and keeps ShowElement
 * unfinished while there are lessons to show. Until a lesson's panel has arrived, touches are
 * blocked through the task of "arrived", which the panel's signal or the end of the method
 * completes.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Gives the lessons their turn when a level begins, and holds back what follows until they are over.</summary>
public sealed class TutorialActivationElement(
    IGamePanelActivationElementsContainer container,
    SignalBus signalBus,
    TutorialProgressProvider progressProvider,
    TutorialManager tutorialManager,
    IRaycastBlockerService raycastBlockerService) : GamePanelActivationElement(container)
{
    readonly CompositeDisposable m_subscriptions = [];

    public override int ActivationOrder => 40;

    public override bool CanShow(GamePanelActivationData data) => data.ShowTrigger != ELevelPreviewTrigger.ChangeFieldSize;

    public override async Task ShowElement(GamePanelActivationData data)
    {
        var arrived = new TaskCompletionSource();
        // Has to listen before the start signal is fired, or a panel that shows at once would be
        // missed.
        signalBus.Listen<TutorialPanelShowedSignal>(m_subscriptions, OnArrived);
        // A lesson that is given already must stay within reach.
        if (!tutorialManager.IsTutorialActive && tutorialManager.IsAnyTutorialReadyForStart()) raycastBlockerService.BlockDuring(arrived.Task).Forget();
        try
        {
            signalBus.TryFire(new TutorialNeedStartSignal());
            // Gives the signal a frame to take effect before the progress is asked for.
            await Wait.NextFrame();
            if (progressProvider.IsAnyTutorialActive()) await Wait.Until(() => !tutorialManager.HasTutorialsToShow);
        }
        finally
        {
            // Runs after a failure too; otherwise the blocking would wait for a panel that never
            // comes.
            m_subscriptions.Clear();
            OnArrived();
        }

        // May be called twice, by the signal and at the end, where SetResult would throw.
        void OnArrived() => arrived.TrySetResult();
    }
}
