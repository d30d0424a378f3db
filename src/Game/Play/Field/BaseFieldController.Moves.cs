using Zarnock.Engine.Loop;
using Zarnock.Game.Board;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Play;

// One move. The order in which the rest of the game hears of it is fixed: saves, counters and what lies on the board rely on it.
public partial class BaseFieldController
{
    /// <summary>Seconds. A player who notices a wrong letter pauses longer than this; one who types whole words sends the next letter sooner.</summary>
    const double PauseOfTyping = 0.35;

    double m_mistakenTypingEnd;

    /// <summary>The player has typed a letter, of which nothing is known yet.</summary>
    public event Action? EventLetterTyped;

    /// <summary>Something has run out, and the player is being asked whether the level goes on.</summary>
    bool IsLost => m_endGameProcessors.GetFinishedProcessorByPriority() is not null;

    protected virtual void OnEventClickedKeyboardSymbol(string symbol)
    {
        // The popup about a lost level takes some frames to cover the keys, and fingers are faster.
        if (IsLost) return;
        EventLetterTyped?.Invoke();
        m_covered.UnionWith(m_words.Where(static word => word.HasLocker()));
        if (PrimarySelectedCell is { } selected && selected.IsSelectable()) ReadFrom(selected);

        // What follows a slip belongs to the word in the player's mind, not to the cell that still waits for its letter. Where it suits that cell as
        // well, there was one letter too many, and the word goes on.
        var (now, meant) = (GameHost.Current.Time.UnscaledNow, FindMeant(symbol));
        var isTypingOn = now < m_mistakenTypingEnd;
        if (meant is not null)
        {
            ReadOn(symbol, meant);
            if (meant != PrimarySelectedCell) SelectCell(meant, withFireEvent: true, focusOnCell: true);
        }
        else if (!isTypingOn && TryReadAlong(symbol)) return;
        if (meant is null || isTypingOn) m_mistakenTypingEnd = now + PauseOfTyping;
        if (PrimarySelectedCell is not { } cell || cell.IsCompleted()) return;
        if (meant is null && (isTypingOn || cell.IsShowingMistake))
        {
            cell.RepeatMistake();
            return;
        }
        // The board may have been scrolled away from it, and a mistake that nobody sees is made again.
        if (meant is null) FocusOnCell(cell);
        TryToSetValueToSelectedCell(symbol, LetterSource.Player, selectNextCell: true);
        WriteNamed();
    }

    public virtual void TryToSetValueToSelectedCell(string value, LetterSource source, bool selectNextCell)
    {
        if (PrimarySelectedCell is { } cell) TryToSetValue(cell, value, source, selectNextCell);
    }

    /// <summary>Writes into any cell. Who is at another one stays there.</summary>
    public void TryToSetValue(CellController cell, string value, LetterSource source, bool selectNextCell)
    {
        if (cell.IsCompleted()) return;
        var isCorrect = IsAnswer(cell, value);
        if (!isCorrect && m_levelBoosterCore.IsBoosterActive(EGameBoosterType.ErrorRevealsLetter))
        {
            SolveWithAutoCorrection(cell, value, source, selectNextCell);
            return;
        }
        if (isCorrect) TryFireDecryptLetterEvent(cell, value, source);
        cell.SetValue(ChangeType.All, value, source.IsHint());
        var isSolvedEverywhere = CheckLetterOnFieldCompleted(value);
        if (isSolvedEverywhere) TryFireCompletedLetterEvent(value);
        ProcessEndMove(source, isCorrect, selectNextCell);
        ShowResult(cell, value, isCorrect, isSolvedEverywhere, source.IsHint());
    }

    /// <summary>A wrong letter costs its mistake, and then the right one takes its place.</summary>
    protected virtual void SolveWithAutoCorrection(CellController cell, string value, LetterSource source, bool selectNextCell)
    {
        cell.SetValue(ChangeType.All, value);
        ProcessEndMove(source, isLetterCorrect: false, selectNextCell: false);
        m_keyboardController.UpdateKeyboardButtons(forceUpdate: false);
        if (m_fieldCounterController.UsedCount >= m_fieldCounterController.MaxCount) return;

        var answer = cell.Data.SymbolData.ResultValue;
        TryFireDecryptLetterEvent(cell, answer, source);
        cell.SetValue(ChangeType.All, answer);
        var isSolvedEverywhere = CheckLetterOnFieldCompleted(answer);
        if (isSolvedEverywhere) TryFireCompletedLetterEvent(answer);
        ProcessEndMove(LetterSource.Correction, isLetterCorrect: true, selectNextCell, uncorrectedLetter: value);
        ShowResult(cell, answer, isCorrect: true, isSolvedEverywhere, source.IsHint());
    }

    public bool IsFieldCompleted() => m_cellControllers.TrueForAll(static cell => cell.Data.SymbolData.IsCompleted);

    /// <summary>How many hidden letters are found.</summary>
    public int GetOpenCharactersCount() => m_cellControllers.Count(static cell =>
        cell.Data is { IsPunctuation: false, EncryptedSymbolData.Encrypted: true } && cell.IsCompleted());

    /// <summary>Whether a letter stands in all cells where it belongs. What no cell wants is not solved.</summary>
    public bool CheckLetterOnFieldCompleted(string value)
    {
        var exists = false;
        foreach (var cell in m_cellControllers)
        {
            if (cell.Data.SymbolData.ResultValue != value) continue;
            if (cell.Data.Value != value) return false;
            exists = true;
        }
        return exists;
    }

    /// <summary>Hides all letters again.</summary>
    public virtual void EncryptCharacters()
    {
        foreach (var cell in m_cellControllers) cell.EncryptLetter();
        UpdateKeyboardButtons();
    }

    void ProcessEndMove(LetterSource source, bool isLetterCorrect, bool selectNextCell, string uncorrectedLetter = "")
    {
        m_endMoveProcessor.ProcessCompletedCells(this);
        if (!isLetterCorrect) FireMistakesEvent();
        var move = new EndMoveData
        {
            UseMove = source == LetterSource.Player,
            IsMistake = !isLetterCorrect,
            SelectNextCell = selectNextCell,
            IsHintUsed = source.IsHint(),
            IsAutoCorrection = source == LetterSource.Correction,
            UncorrectedLetter = uncorrectedLetter,
            CellsInvolvedInThisMove = m_cellControllers.FindAll(static cell => cell.Data.SymbolData.IsNeedToPlayAnimation),
        };
        m_signalBus.TryFire(new BeforeLevelEndMoveSignal(move));
        m_endMoveProcessor.ProcessEndMove(this, move);
        m_signalBus.TryFire(new AfterLevelEndMoveSignal(move));
    }

    void FireMistakesEvent()
    {
        if (PrimarySelectedCell is not { } cell) return;
        m_signalBus.TryFire(new LevelMistakeMadeSignal(
            LevelId,
            cell.Data.Index,
            GetOpenCharactersCount(),
            cell.Word.GetWordString(),
            m_fieldCounterController.UsedCount + 1,
            m_fieldCounterController.MaxCount));
    }

    void TryFireDecryptLetterEvent(CellController decrypted, string value, LetterSource source)
    {
        var isUnique = !m_cellControllers.Exists(cell => cell.Data.Value == value && cell.IsCompleted() && !cell.IsLongWordCell);
        m_signalBus.TryFire(new LetterDecryptSignal(
            LevelId, value, m_levelTimerController.CurrentLevelTimer.CurrentValue, isUnique, source, decrypted));
        if (isUnique) m_analyticsProvider.CustomEvent("game_decrypted_letter", parameters: null, trackDefaultParams: true);
    }

    void TryFireCompletedLetterEvent(string value) =>
        m_signalBus.TryFire(new LetterRepeatCompletedSignal(m_cellControllers.Count(cell => HoldsLetter(cell, value))));

    bool CheckWordCompleted(CellController cell)
    {
        if (!cell.Word.IsCompleted()) return false;
        m_signalBus.TryFire(new WordOpenSignal(cell.Word.GetWordString(), LevelId, cell.Word));
        return true;
    }

    static bool IsAnswer(CellController cell, string value) =>
        string.Equals(cell.Data.EncryptedSymbolData?.Symbol, value, StringComparison.InvariantCultureIgnoreCase);

    static bool HoldsLetter(CellController cell, string value) => string.Equals(cell.Data.Value, value, StringComparison.InvariantCultureIgnoreCase);
}
