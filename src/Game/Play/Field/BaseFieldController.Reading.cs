using Zarnock.Game.Board;

namespace Zarnock.Game.Play;

// Who knows a word types it as it is read, also the letters that stand there already, and those that can't be filled yet.
public partial class BaseFieldController
{
    /// <summary>The cell that comes next for such a player; null before the first letter that follows a choice of theirs.</summary>
    int? m_nextReadIndex = 0;

    /// <summary>Its letter was typed, and waits for its lock.</summary>
    CellController? m_typedAtLock;

    /// <summary>Whether a letter that the selected cell doesn't want repeats one in front of it, where the player's reading has got to.</summary>
    bool TryReadAlong(CellController selected, string symbol)
    {
        if (FindRead(selected, symbol) is not { } read) return false;
        m_nextReadIndex = read.Data.Index + 1;
        if (read.IsCompleted()) read.PlayReadAnimation();
        else if (read.CellLockerController.HasLocker)
        {
            m_typedAtLock = read;
            read.CellLockerController.PlayCantUse();
        }
        return true;
    }

    /// <summary>The lock has opened: nobody has to come back for a letter that they have typed.</summary>
    void FillOpenedLock()
    {
        if (m_typedAtLock is not { } opened || !opened.IsSelectable()) return;
        m_typedAtLock = null;
        SelectCell(opened, withFireEvent: true, focusOnCell: false);
        TryToSetValueToSelectedCell(opened.Data.EncryptedSymbolData!.Symbol, LetterSource.Player, selectNextCell: true);
    }

    /// <summary>The letter was found. It may have been meant for a cell before, where the same one is given, or for one behind a lock that has just opened.</summary>
    void ReadOn(CellController found, string symbol)
    {
        if (m_nextReadIndex is { } next && next > found.Data.Index && m_cellControllers[next - 1].Word == found.Word)
            m_nextReadIndex = next < m_cellControllers.Count && HoldsLetter(m_cellControllers[next], symbol) ? next + 1 : next;
        else m_nextReadIndex = (FindRead(found, symbol) ?? found).Data.Index + 1;
    }

    /// <summary>A word may be typed while its curtain still goes up: the first letter that can only be meant for it ends that.</summary>
    void GoBehindOpeningCurtain(string symbol)
    {
        if (PrimarySelectedCell is { } selected && selected.IsSelectable()
            && (IsAnswer(selected, symbol) || FindRead(m_cellAhead ?? selected, symbol) is { Word.CurtainWidget: not { IsOpening: true } })) return;
        if (m_words.Find(word => word.CurtainWidget is { IsOpening: true } && IsBegunBy(word)) is not { } covered) return;
        covered.CurtainWidget!.FinishOpening();
        SelectCell(covered.Cells.Find(static cell => !cell.IsCompleted()), withFireEvent: true, focusOnCell: true);

        bool IsBegunBy(WordController word) => word.Cells.Find(static cell => !cell.Data.IsPunctuation) is { } first && (IsAnswer(first, symbol) || HoldsLetter(first, symbol))
            || word.Cells.Find(static cell => !cell.IsCompleted()) is { } empty && IsAnswer(empty, symbol);
    }

    CellController? FindRead(CellController selected, string symbol)
    {
        var wordStart = selected.Word.Cells[0].Data.Index;
        var next = m_nextReadIndex is { } index && index <= selected.Data.Index ? index : wordStart;
        return FindReadFrom(next, selected, symbol) ?? (next < wordStart ? FindReadFrom(wordStart, selected, symbol) : null);
    }

    CellController? FindReadFrom(int index, CellController selected, string symbol)
    {
        for (; index < selected.Data.Index; index++)
        {
            var cell = m_cellControllers[index];
            if (cell.Data.IsPunctuation) continue;
            if (!cell.IsCompleted()) return cell.HasLockerOnCell() && IsAnswer(cell, symbol) ? cell : null;
            if (HoldsLetter(cell, symbol)) return cell;
            // Only the keys of letters that are solved everywhere say nothing when they are pressed.
            if (!CheckLetterOnFieldCompleted(cell.Data.Value)) return null;
        }
        return null;
    }
}
