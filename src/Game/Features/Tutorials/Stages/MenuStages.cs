/*
 * Makes a lesson wait for events in the menu: the end of the unlock animation, then the opening or
 * closing of the daily task popup. Each stage subscribes in Handle and completes from its
 * callback.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

// Steps of lessons about what the menu offers.

/// <summary>Waits until the lock on the daily tasks has opened, if it is opening.</summary>
public sealed class WaitAnimationPlayedStage : TutorialStage
{
    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        var isPlaying = container.Resolve<DailyTaskProvider>().IsUnlockAnimationPlayInProgress;
        // The subscription passes over true and completes on false; leaving the stage disposes it.
        // When nothing is playing, the step is done without subscribing.
        if (isPlaying.Value) OnLeave(isPlaying.Where(static value => !value).Subscribe(_ => Complete()).Dispose);
        else Complete();
    }
}

public sealed class OpenDailyTaskPopupPanelStage : TutorialStage
{
    public override void Handle(Container container, TutorialManager tutorialManager) => Listen<ShowPanelSignal>(container, signal =>
    {
        // Other panels are passed over, and the waiting goes on.
        if (signal.Panel is DailyTaskInfoPopupPanel) Complete();
    });
}

public sealed class CloseDailyTaskPopupPanelStage : TutorialStage
{
    public override void Handle(Container container, TutorialManager tutorialManager) => Listen<HidePanelSignal>(container, signal =>
    {
        // Only the hiding of this popup counts, not that of a panel over or under it.
        if (signal.Panel is DailyTaskInfoPopupPanel) Complete();
    });
}
