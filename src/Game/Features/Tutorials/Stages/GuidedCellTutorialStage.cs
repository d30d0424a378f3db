using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Waits until a cell is selected. The others stay closed to the player, also after it.</summary>
public abstract class GuidedCellTutorialStage : GuidedTutorialStage
{
    TutorialFadeWidget? m_fadeWidget;

    /// <summary>A player who is at the cell already is spared the step.</summary>
    protected virtual bool AcceptsSelectedCell => true;

    protected abstract CellController? FindTarget();

    internal override void Wire(TutorialWidgets widgets)
    {
        base.Wire(widgets);
        m_fadeWidget = widgets.Fade;
    }

    protected override void Begin()
    {
        // What is solved or locked could never be selected.
        if (FindTarget() is not { } target || !target.IsSelectable() || AcceptsSelectedCell && target == FieldController!.PrimarySelectedCell)
        {
            Complete();
            return;
        }
        foreach (var cell in Cells) cell.SetInteractable(cell == target);
        FieldController!.FocusOnCell(target);
        LetLightOn(target.TutorialBarTransform);
        if (m_showFinger) m_tutorialHandWidget.PointAt(target.SymbolTransform.Node, TutorialHandController.CellAngle);
        ShowPopup();
        PressByKeys(target.m_button);
        Listen<ActiveCellChangedSignal>(Container, _ =>
        {
            // A hint that was being chosen may have filled it instead.
            if (FieldController.PrimarySelectedCell == target || !target.IsSelectable()) Finish();
            // Typing or an arrow has chosen another, and the board has moved there.
            else FieldController.FocusOnCell(target);
        });
    }

    /// <summary>
    /// Opens the darkness over the cell, if nobody has. The last letter before the lesson may have moved what the lesson is about to another
    /// cell since the board was darkened, and that could not be pressed.
    /// </summary>
    void LetLightOn(UiRect cell)
    {
        if (m_fadeWidget is { IsShow: true } fade && !fade.HasHoleOver(cell)) fade.AddHole(TutorialHoles.Cell, cell, cell.Size + TutorialHoles.Margin);
    }
}

public sealed class SelectInCompletedCellTutorialStage : GuidedCellTutorialStage
{
    protected override CellController? FindTarget() => FreeCell;
}
