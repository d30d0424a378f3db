/*
 * Gathers steps that need no answer from the player. Most derive from InstantTutorialStage, whose
 * Begin calls Apply and then completes, so a subclass only states its change. The changes stay
 * after the step; where there is a flag, a second stage with the opposite value reverses them.
 * NullStage and ActiveHighlightingTutorialStage stand apart and complete by themselves, one after
 * a delay and one at once.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Changes one thing, and is done.</summary>
public abstract class InstantTutorialStage : BoardTutorialStage
{
    protected abstract void Apply();

    /// <summary>
    /// Sealed, so that a subclass cannot leave out Complete or call it before its change is made.
    /// An Apply that returns early still completes the step.
    /// </summary>
    protected sealed override void Begin()
    {
        Apply();
        Complete();
    }
}

/// <summary>A pause. What follows it comes unasked, as the lesson itself did.</summary>
public sealed class NullStage : TutorialStage
{
    internal float m_delay = 0.5f;

    public override void Handle(Container container, TutorialManager tutorialManager) => After(m_delay, () =>
    {
        // The guard is laid over the panel before Complete, so it is in place when the next step
        // begins. A stage that is not under a TutorialPanel goes on without it.
        if (Node.FindAbove<TutorialPanel>() is { } lesson) ArrivalGuard.PutOver(lesson.Node);
        Complete();
    });
}

/// <summary>Marks the place in a lesson from which equal numbers light up. The board does that by itself.</summary>
public sealed class ActiveHighlightingTutorialStage : TutorialStage
{
    public override void Handle(Container container, TutorialManager tutorialManager) => Complete();
}

/// <summary>
/// Closes the settings if they are open, and otherwise leaves the panels alone.
/// </summary>
public sealed class HideSettingsTutorialStage : InstantTutorialStage
{
    protected override void Apply()
    {
        var uiManager = Container.Resolve<UIManager>();
        if (uiManager.IsShow<SettingsPanel>()) uiManager.HidePanel<SettingsPanel>();
    }
}

/// <summary>
/// Turns vertical scrolling of the board off, since m_isEnable starts as false; with true it turns
/// it on again. Without a board nothing happens.
/// </summary>
public sealed class DisableFieldScrollTutorialStage : InstantTutorialStage
{
    internal bool m_isEnable;

    protected override void Apply() => FieldController?.ScrollRect.IsVertical = m_isEnable;
}

/// <summary>
/// Closes all cells to the player by default, or opens them when m_isInteract is true.
/// </summary>
public sealed class SetFieldInteractableStage : InstantTutorialStage
{
    internal bool m_isInteract;

    protected override void Apply() => SetCellsInteractable(m_isInteract);
}

/// <summary>
/// Turns the tutorial bar of one cell on or off. An index without a cell is passed over, and the
/// lesson goes on.
/// </summary>
public sealed class HighlightCellTutorialStage : InstantTutorialStage
{
    internal bool m_isShow = true;
    internal int m_targetSelectedCellIndex;

    protected override void Apply() => FindCell(m_targetSelectedCellIndex)?.SetActiveTutorialBar(m_isShow);
}

/// <summary>
/// Takes the selector off the board, if there is a board.
/// </summary>
public sealed class HideSelectorTutorialStage : InstantTutorialStage
{
    protected override void Apply() => FieldController?.HideSelector();
}

/// <summary>Selects the first cell that can take a letter.</summary>
public sealed class ShowSelectorTutorialStage : InstantTutorialStage
{
    protected override void Apply() => FieldController?.SelectNextEmptyCell(-1);
}

/// <summary>Gives the board back to the player, with a cell selected.</summary>
public sealed class SaveState : InstantTutorialStage
{
    protected override void Apply()
    {
        // A cell is selected first, and only then are the cells opened to the player.
        FieldController?.SelectNextEmptyCell(0);
        SetCellsInteractable(true);
    }
}

/// <summary>
/// Hides the numbers of the cells by default. With m_isShow true they return, except on
/// punctuation.
/// </summary>
public sealed class TutorialHideIndexesStage : InstantTutorialStage
{
    internal bool m_isShow;

    protected override void Apply()
    {
        // Signs have no number to show.
        foreach (var cell in Cells) cell.CipherController.SetActive(m_isShow && !cell.Data.IsPunctuation);
    }
}

/// <summary>
/// Writes the shared flag that tells whether a tutorial is in progress. It keeps the value after
/// the step, so a lesson that sets it true needs another stage to set it false.
/// </summary>
public sealed class TutorialProgressStatusChangeStage : InstantTutorialStage
{
    internal bool m_inProgress;

    protected override void Apply() => Container.Resolve<TutorialProgressProvider>().TutorialIsProgress.Value = m_inProgress;
}

/// <summary>
/// Announces by signal whether the settings button is enabled, and does not touch the button
/// itself.
/// </summary>
public sealed class TutorialSettingsButtonEnabledStage : InstantTutorialStage
{
    internal bool m_enabledSettingsButton;

    protected override void Apply() => Container.Signals.TryFire(new SettingsButtonEnabledStatusSignal(m_enabledSettingsButton));
}
