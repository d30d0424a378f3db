using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Has the player do one thing on the board, with a hand on it and a word about it.</summary>
public abstract class GuidedTutorialStage : BoardTutorialStage
{
    internal bool m_showFinger = true;
    [Wired] internal TutorialHandController m_tutorialHandWidget = null!;
    internal TutorialPopupWidget? m_popupWidget;
    internal UiRect? m_popupPoint;
    /// <summary>A term. Without one the popup, if there is one, says what its template has written.</summary>
    internal string m_popupMessage = "";
    internal List<string> m_messageParametres = [];

    internal override void Wire(TutorialWidgets widgets)
    {
        m_tutorialHandWidget ??= widgets.Hand;
        m_popupPoint ??= widgets.PopupPoint;
        if (m_popupMessage != "") m_popupWidget ??= widgets.Popup;
    }

    protected void ShowPopup()
    {
        if (m_popupMessage == "") m_popupWidget?.ShowAnimation();
        else m_popupWidget?.ShowAt(m_popupPoint, Terms.Translate(m_popupMessage, [.. m_messageParametres]), waitsForTap: false);
    }

    protected void Finish()
    {
        if (m_showFinger) m_tutorialHandWidget.Withdraw();
        m_popupWidget?.HideWidget();
        Complete();
    }
}

/// <summary>Waits until a cell is selected. The others stay closed to the player, also after it.</summary>
public abstract class GuidedCellTutorialStage : GuidedTutorialStage
{
    /// <summary>A player who is at the cell already is spared the step.</summary>
    protected virtual bool AcceptsSelectedCell => true;

    protected abstract CellController? FindTarget();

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
}

public sealed class SelectCellState : GuidedCellTutorialStage
{
    internal int m_targetSelectedCellIndex;

    protected override bool AcceptsSelectedCell => false;

    protected override CellController? FindTarget()
    {
        if (FieldController is null) Log.Error("[SelectCellState] m_fieldController not inited");
        else if (Cells.Count == 0) Log.Error("[SelectCellState] cellsControllers not inited");
        return FindCell(m_targetSelectedCellIndex);
    }
}

public sealed class SelectInCompletedCellTutorialStage : GuidedCellTutorialStage
{
    protected override CellController? FindTarget() => FreeCell;
}

/// <summary>Waits until a key is pressed, and leaves the player no other.</summary>
public abstract class GuidedKeyTutorialStage : GuidedTutorialStage
{
    internal float m_showFingerDelay = 0.3f;
    internal bool m_hideSelector;

    protected abstract string? Letter { get; }

    /// <summary>The answer of a cell, if the player would type it there: a lesson never forces a mistake.</summary>
    protected string? AnswerIfSelected(CellController? cell) => AnswerOf(cell) == AnswerOf(FieldController?.PrimarySelectedCell) ? AnswerOf(cell) : null;

    protected sealed override void Begin()
    {
        if (KeyboardController is not { } keyboard || FindKey(Letter) is not { KeyboardSymbolStatus: not EKeyStatus.Solved } key)
        {
            Complete();
            return;
        }
        keyboard.ShowWidget();
        SetKeysInteractable(false);
        key.SetInteractable(true);
        keyboard.EventClickedKeyboardSymbol += OnKey;
        OnLeave(() =>
        {
            keyboard.EventClickedKeyboardSymbol -= OnKey;
            SetKeysInteractable(true);
        });
        if (m_showFinger) After(m_showFingerDelay, Point);

        void Point()
        {
            m_tutorialHandWidget.PointAt(key.Node, shift: TutorialHandController.BelowLetter);
            ShowPopup();
        }

        void SetKeysInteractable(bool isInteractable)
        {
            keyboard.SetInteractableKeysSymbol(isInteractable);
            keyboard.SetArrowButtonsInteractable(isInteractable);
        }
    }

    void OnKey(string symbol)
    {
        if (m_hideSelector) FieldController?.HideSelector();
        Finish();
    }
}

public sealed class SelectKeyButtonState : GuidedKeyTutorialStage
{
    internal string m_targetKey = "";

    protected override string Letter => m_targetKey;
}

/// <summary>Has the player fill the selected cell.</summary>
public sealed class SelectButtonKeyState : GuidedKeyTutorialStage
{
    protected override string? Letter => AnswerOf(FieldController?.PrimarySelectedCell);
}
