/*
 * Finds the cells whose blocker has the wanted number of locks, lights them, and shows the dialog
 * of its base class over them. Handle takes the UIManager and lets the base wait for the board,
 * which then calls Show. The close button leads to OnStageCompleted, which closes the holes and
 * completes. Meanwhile two routines wait to hide the settings and the tutorial cards.
 */
using System.Collections;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The same about all locks of one kind, which are lit meanwhile.</summary>
public sealed class ShowBlockerStartDialogState : ShowCustomDialogState
{
    const string FadeId = "blocker";
    const float FocusDelay = 0.1f;

    /// <summary>Single locks; otherwise double ones.</summary>
    internal bool isOnceLocker;
    /// <summary>
    /// May stay null: then no cell is lit or focused, but the dialog still comes.
    /// </summary>
    internal TutorialFadeWidget? tutorialFadeWidget;
    internal Sprite? m_fadeSprite;
    /// <summary>Where the holes end, if not with the board.</summary>
    internal UiRect? m_rectMask;

    UIManager m_uiManager = null!;

    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        // Taken before the base starts its search, because the routines that Show starts read it.
        m_uiManager = container.Resolve<UIManager>();
        base.Handle(container, tutorialManager);
    }

    internal override void Wire(TutorialWidgets widgets) => tutorialFadeWidget ??= widgets.Fade;

    protected override void Show(BaseFieldController field)
    {
        // A cell without a blocker gives null, which equals neither 1 nor 2, and so drops out.
        // With isOnceLocker true, a cell with two locks drops out as well.
        var targets = field.GetCellControllers().FindAll(cell => cell.CellLockerController.Blocker?.LockCount == (isOnceLocker ? 1 : 2));
        // With no such lock on the board the step completes and no dialog is shown.
        if (targets.Count == 0)
        {
            Complete();
            return;
        }
        if (tutorialFadeWidget is { } fade)
        {
            // Set before the holes are added, since they are clipped: a hole over a cell scrolled
            // out of view must not show beyond the board.
            fade.SetRectMask(m_rectMask ?? field.ViewPortRoot);
            foreach (var cell in targets)
            {
                cell.SetActiveTutorialLocker(ECellLockerType.Lock, true);
                // Registered for each cell, so the marks also go when the stage is left without
                // the close button.
                OnLeave(() => cell.SetActiveTutorialLocker(ECellLockerType.Lock, false));
                fade.AddHole(FadeId, cell.TutorialBarTransform, cell.TutorialBarTransform.Size, m_fadeSprite, isClipped: true);
            }
            fade.Show();
            // The board moves to the first target only, a moment after the darkness has come.
            After(FocusDelay, () => field.FocusOnCell(targets[0]));
        }
        base.Show(field);
        Run(HideOnce<SettingsPanel>());
        Run(HideOnce<TutorialCardsPanel>());
    }

    protected override void OnStageCompleted()
    {
        // The holes are closed before the base completes the step, so the next one does not begin
        // with them.
        tutorialFadeWidget?.Close(FadeId);
        base.OnStageCompleted();
    }

    /// <summary>The player may have opened it in the moment before the lesson came.</summary>
    IEnumerator HideOnce<T>() where T : AbstractUiPanel
    {
        while (!m_uiManager.IsShow<T>()) yield return null;
        // Hides the panel once and ends; if it is opened again later, it stays.
        m_uiManager.HidePanel<T>();
    }
}
