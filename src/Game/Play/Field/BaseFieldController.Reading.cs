using Zarnock.Game.Board;

namespace Zarnock.Game.Play;

// Who knows a saying types it as it is spoken: also the letters that stand there already, and those that nothing can be written into yet.
public partial class BaseFieldController
{
    /// <summary>
    /// The cells from which such a player goes on. There are several where the board has led them elsewhere: only what they type next tells
    /// whether they went along. Empty once they have chosen a cell themselves.
    /// </summary>
    List<int> m_places = [0];

    /// <summary>Named while something lay on them, and still to be written.</summary>
    readonly List<CellController> m_named = [];

    /// <summary>The same, but another cell that waited for this letter has taken it.</summary>
    readonly List<CellController> m_passed = [];

    /// <summary>The places behind them count only if the next letter goes there: a word that was left out wanted the same letter, and got it.</summary>
    List<CellController> m_doubtful = [];

    /// <summary>Words that something has lain on. Who types past them needn't see that it has gone a moment ago.</summary>
    readonly HashSet<WordController> m_covered = [];

    /// <summary>What has opened by itself: nobody has to come back for a word that they have typed.</summary>
    public void WriteNamed()
    {
        if (FindToBeWritten() is null) return;
        var selected = PrimarySelectedCell;
        while (FindToBeWritten() is { } cell)
        {
            m_named.Remove(cell);
            SelectCell(cell, withFireEvent: true, focusOnCell: false);
            TryToSetValueToSelectedCell(cell.Data.EncryptedSymbolData!.Symbol, LetterSource.Player, selectNextCell: true);
        }
        if (selected?.IsSelectable() == true && !IsFieldCompleted()) SelectCell(selected, withFireEvent: true, focusOnCell: true);
    }

    /// <summary>The free cell that a letter is meant for: the selected one, or the next in the text.</summary>
    CellController? FindMeant(string symbol) => PrimarySelectedCell is { } selected && selected.IsSelectable() && IsAnswer(selected, symbol)
        ? selected
        : m_places.SelectMany(StretchFrom).FirstOrDefault(cell => cell.IsSelectable() && IsAnswer(cell, symbol));

    /// <summary>Whether a letter that no free cell wants is one that stands, or will stand, where the player has got to.</summary>
    bool TryReadAlong(string symbol)
    {
        var read = m_places.SelectMany(StretchFrom).Where(cell => IsRead(cell, symbol)).ToList();
        if (read.Count == 0) return false;
        ReadOn(symbol, written: null);
        if ((read.Find(cell => !cell.IsCompleted() && !m_named.Contains(cell)) ?? m_passed.Find(cell => IsAnswer(cell, symbol))) is not { } waiting)
        {
            read.Find(static cell => cell.IsCompleted())?.PlayReadAnimation();
            return true;
        }
        m_passed.Remove(waiting);
        m_named.Add(waiting);
        // It may have been meant for this cell, and not for a letter that stands before it.
        if (!m_places.Contains(waiting.Data.Index + 1)) m_places.Add(waiting.Data.Index + 1);
        waiting.CellLockerController.PlayCantUse();
        // Nobody waits for a curtain that is going up anyway.
        if (waiting.Word.CurtainWidget is { IsOpening: true } curtain) curtain.FinishOpening();
        WriteNamed();
        return true;
    }

    /// <summary>Of a letter that stands, the accent may be typed by a key of its own, which by itself is no letter.</summary>
    static bool IsRead(CellController cell, string symbol) => IsAnswer(cell, symbol) || cell.IsCompleted()
        && "àáâãäçèéêëìíîïñòóôõöùúûüÿ".IndexOf(cell.Data.Value, StringComparison.OrdinalIgnoreCase) is >= 0 and var place
        && symbol == $"{"aaaaaceeeeiiiinooooouuuuy"[place]}";

    /// <summary>Goes on behind a letter, from the first place that it can have been meant for.</summary>
    void ReadOn(string symbol, CellController? written)
    {
        List<int> places = [];
        List<CellController> doubtful = [];
        foreach (var place in m_places)
        {
            var reads = StretchFrom(place).Where(cell => IsRead(cell, symbol)).ToList();
            if (reads is not [var read, ..]) continue;
            if (read == written && m_doubtful.Find(cell => cell.Data.Index == place - 1) is { } left) m_named.Add(left);
            // The first may stand there already: who types only what is missing meant the next.
            if (written is not null && reads.Find(cell => !cell.IsCompleted() && !cell.IsSelectable() && !m_named.Contains(cell)) is { } passed) m_passed.Add(passed);
            // Two free cells want this letter, and only one got it.
            places.Add(read.IsSelectable() && read != written ? place : read.Data.Index + 1);
            if (!m_covered.Contains(read.Word) || reads.Find(cell => cell.Word != read.Word) is not { } next) continue;
            places.Add(next.Data.Index + 1);
            if (next.IsSelectable() && next != written) doubtful.Add(next);
        }
        if (places.Count == 0 && written is not null) places.Add(written.Data.Index + 1);
        (m_places, m_doubtful) = ([.. places.Distinct()], doubtful);
    }

    /// <summary>The player has chosen a cell for a hint, and types on with what stands behind it.</summary>
    public void ReadAnewFrom(CellController chosen)
    {
        ForgetTyping();
        ReadFrom(chosen);
    }

    /// <summary>The player goes on from a cell, or repeats its word from the start.</summary>
    void ReadFrom(CellController selected)
    {
        var cells = selected.Word.Cells;
        // Who has just clicked into a word may mean all of it.
        if (m_places.Count == 0) m_places.Add(cells[0].Data.Index);
        var start = cells.FindLastIndex(cells.IndexOf(selected), static cell => cell.IsSelectable());
        var first = start <= 0 ? 0 : cells.FindLastIndex(start - 1, static cell => cell.IsSelectable()) + 1;
        if (!m_places.Contains(cells[first].Data.Index)) m_places.Add(cells[first].Data.Index);
    }

    /// <summary>What can be typed from a place on: up to the next free cell, which can't be passed over unless with all of a word that was covered.</summary>
    IEnumerable<CellController> StretchFrom(int place)
    {
        for (; place < m_cellControllers.Count; place++)
        {
            var cell = m_cellControllers[place];
            yield return cell;
            if (!cell.IsSelectable()) continue;
            if (!m_covered.Contains(cell.Word) || cell.Word.Cells.Exists(static other => other.Data.EncryptedSymbolData is { Encrypted: true } && other.IsCompleted())) yield break;
            place = cell.Word.Cells[^1].Data.Index;
        }
    }

    /// <summary>A level may be lost while a curtain goes up: what was named then waits for a revive.</summary>
    CellController? FindToBeWritten() => IsLost ? null : m_named.Find(IsToBeWritten);

    /// <summary>Not for a letter here and there: those may have been meant for other words.</summary>
    bool IsToBeWritten(CellController named) => named.IsSelectable()
        && (named.Word.Cells.TrueForAll(cell => cell.IsCompleted() || m_named.Contains(cell))
            || m_places.Exists(place => place > named.Word.Cells[0].Data.Index && place <= named.Word.Cells[^1].Data.Index));
}
