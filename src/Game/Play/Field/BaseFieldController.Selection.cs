using R3;
using Zarnock.Game.Board;
using Zarnock.Game.Services;

namespace Zarnock.Game.Play;

// Which cell takes the next letter. A solved cell is never selected: the next free one is, in its place.
public partial class BaseFieldController
{
    public CellController? PrimarySelectedCell { get; private set; }

    /// <summary>Executed on every selection, also of the same cell.</summary>
    public ReactiveCommand<CellController> EventCellSelected { get; } = new();

    public void SelectCell(CellController? cell, bool withFireEvent, bool focusOnCell)
    {
        if (cell is null || cell.IsCompleted())
        {
            SelectNextEmptyCellSinceIndex(cell?.Data.Index ?? 0, inclusive: false);
            return;
        }
        var isAgain = cell == PrimarySelectedCell;
        foreach (var other in m_cellControllers)
            other.SetSelected(other != cell ? CellSelectionStatus.Unselected : isAgain ? CellSelectionStatus.SecondarySelected : CellSelectionStatus.PrimarySelected);
        PrimarySelectedCell = cell;
        EventCellSelected.Execute(cell);
        cell.SetHighlighting(false);
        if (focusOnCell) FocusOnCell(cell);
        if (withFireEvent) m_signalBus.TryFire<ActiveCellChangedSignal>();
    }

    /// <summary>Selects where the player left off, or the next free cell; −1 stands for the first one.</summary>
    public virtual void SelectCellByIndex(int index)
    {
        if (m_tutorialProvider.SelectCellAtStart()) SelectNextEmptyCellSinceIndex(Math.Max(index, 0), inclusive: true);
    }

    public void SelectNextEmptyCell() => SelectNextEmptyCell(PrimarySelectedCell?.Data.Index ?? 0);

    /// <summary>Goes on after a letter, or to the cell that it opened behind itself.</summary>
    public void SelectNextCell(CellController? openedCell)
    {
        if (openedCell?.IsSelectable() == true) SelectCell(openedCell, withFireEvent: true, focusOnCell: true);
        else SelectNextEmptyCell();
    }

    public void SelectNextEmptyCell(int startIndex) => SelectNextEmptyCellSinceIndex(startIndex, inclusive: false);

    public void SelectNextEmptyCellSinceIndex(int index, bool inclusive)
    {
        if (FindEmptyCell(index, inclusive) is { } cell) SelectCell(cell, withFireEvent: true, focusOnCell: true);
    }

    /// <summary>Looks on from the start when it has come to the end. Exclusive of its index, it tries that cell last.</summary>
    CellController? FindEmptyCell(int index, bool inclusive)
    {
        var count = m_cellControllers.Count;
        for (var i = inclusive ? 0 : 1; i <= count && count > 0; i++)
        {
            var cell = m_cellControllers[(index + i) % count];
            if (cell.IsSelectable() && !(i == count && cell == PrimarySelectedCell)) return cell;
        }
        return null;
    }

    public void HideSelector()
    {
        if (PrimarySelectedCell is null) return;
        DeselectCells();
        m_signalBus.TryFire<ActiveCellChangedSignal>();
    }

    public void DeselectCells()
    {
        PrimarySelectedCell?.SetSelected(CellSelectionStatus.Unselected);
        PrimarySelectedCell = null;
    }

    /// <summary>The player has seen where they are: the next letter is meant.</summary>
    public void ForgetTyping()
    {
        m_mistakenTypingEnd = 0;
        m_places.Clear();
        m_passed.Clear();
        m_doubtful.Clear();
    }

    protected virtual void OnEventNextCellButtonClicked()
    {
        ForgetTyping();
        SelectNextEmptyCell();
        m_vibrationController.PlayVibration(VibrationTrigger.ManualCellSwitch);
    }

    /// <summary>Selects the nearest free cell of the next row above or below that has one.</summary>
    public void SelectInNextRow(bool isUp)
    {
        if (PrimarySelectedCell is not { } selected || FindInNextRow(selected, isUp, static cell => cell.IsSelectable()) is not { } cell) return;
        ForgetTyping();
        SelectCell(cell, withFireEvent: true, focusOnCell: true);
        m_vibrationController.PlayVibration(VibrationTrigger.ManualCellSwitch);
    }

    /// <summary>Selects the first free cell of the board or its last. Who goes to the first may repeat all that stands before it.</summary>
    public void SelectOutermostCell(bool isLast)
    {
        if ((isLast ? m_cellControllers.FindLast(static cell => cell.IsSelectable()) : FindEmptyCell(0, inclusive: true)) is not { } cell) return;
        ForgetTyping();
        if (!isLast) m_places.Add(0);
        SelectCell(cell, withFireEvent: true, focusOnCell: true);
        m_vibrationController.PlayVibration(VibrationTrigger.ManualCellSwitch);
    }

    public CellController? FindInNextRow(CellController from, bool isUp, Predicate<CellController> isWanted)
    {
        var rowHeight = from.Transform.Height / 2;
        var ahead = m_cellControllers.FindAll(cell => isWanted(cell) && DistanceTo(cell) > rowHeight);
        if (ahead.Count == 0) return null;
        var next = ahead.Min(DistanceTo) + rowHeight;
        return ahead.FindAll(cell => DistanceTo(cell) < next).MinBy(cell => Math.Abs(cell.Node.Position.X - from.Node.Position.X));

        float DistanceTo(CellController cell) => (cell.Node.Position.Y - from.Node.Position.Y) * (isUp ? 1 : -1);
    }

    void OnEventPreviousCellButtonClicked()
    {
        m_vibrationController.PlayVibration(VibrationTrigger.ManualCellSwitch);
        ForgetTyping();
        if (PrimarySelectedCell is not { } selected) return;
        // A wrong letter is forgotten already, but still seen: stepping back takes it away.
        if (selected.TryEndMistake()) return;
        if (selected.Data.Value.Length > 0)
        {
            TryToSetValueToSelectedCell("", LetterSource.Eraser, selectNextCell: true);
            return;
        }
        var count = m_cellControllers.Count;
        for (var i = 1; i <= count; i++)
        {
            var cell = m_cellControllers[(selected.Data.Index - i + count) % count];
            if (cell.IsCompleted() || cell.HasLockerOnCell()) continue;
            SelectCell(cell, withFireEvent: true, focusOnCell: true);
            return;
        }
    }
}
