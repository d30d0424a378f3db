/*
 * Plays the outcome of a written letter and decides when an interstitial may follow. ShowResult
 * starts the letter wave, the word animation, both or neither; those that may lead to an ad are
 * counted in m_startedAnimationsCount. Their end callbacks lower the count and call
 * ShowInterstitial, which checks availability again and either requests the ad or goes straight to
 * EndInterstitial, where the keys are unlocked.
 */
using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Play;

// What a letter or a word does when it is solved, and the advertisement that may follow once that has played.
public partial class BaseFieldController
{
    /// <summary>A letter that is solved everywhere is shown on all its cells.</summary>
    internal bool m_checkRepeatedCharactersAnimation = true;

    /// <summary>How many animations play whose end offers an advertisement.</summary>
    int m_startedAnimationsCount;
    /// <summary>
    /// True from the request for an ad until EndInterstitial, so that a second animation ending
    /// meanwhile requests no other.
    /// </summary>
    bool m_adsShowFired;

    public void SetCheckCharactersRepeated(bool isChecked) => m_checkRepeatedCharactersAnimation = isChecked;

    void ShowResult(CellController cell, string value, bool isCorrect, bool isSolvedEverywhere, bool isHint)
    {
        // The check also fires WordOpenSignal, so it is made once and its result kept.
        var isWordCompleted = CheckWordCompleted(cell);
        if (isCorrect && isSolvedEverywhere)
        {
            SetLetterCompleted(value, cell, isHint);
        }
        else
        {
            m_keyboardController.UpdateKeyboardButtons(forceUpdate: false);
            // Nothing is playing that could offer the ad later, so it is offered now; a completed
            // word leaves that to the end of its own animation.
            if (isCorrect && m_startedAnimationsCount == 0 && !isWordCompleted) ShowInterstitial(isHint);
        }
        if (!isWordCompleted) return;
        var animation = m_animationParameters.ResolveFullWordAnimation;
        SetWordCompleted(cell.Word, isSolvedEverywhere ? animation.AnimationDelayWithChipper : animation.AnimationDelay, isHint);
    }

    void SetLetterCompleted(string value, CellController cell, bool isHint)
    {
        var isAdPossible = IsInterstitialAvailable(isHint);
        // Counted before the wave is started, because MarkCharactersCompleted may run the end
        // action at once.
        if (isAdPossible) m_startedAnimationsCount++;
        m_keyboardController.SetInteractableKeysSymbol(!isAdPossible);
        MarkCharactersCompleted(value, cell, immediately: false, isAdPossible ? OnEnded : null);
        m_keyboardController.PlayLetterCompleted(value);

        void OnEnded()
        {
            // Set to zero, not lowered by one: the end of the wave offers the ad even if a word
            // animation is still counted.
            m_startedAnimationsCount = 0;
            ShowInterstitial(isHint);
        }
    }

    void SetWordCompleted(WordController word, float delay, bool isHint)
    {
        var isAdPossible = IsInterstitialAvailable(isHint);
        if (isAdPossible) m_startedAnimationsCount++;
        word.PlayResolveWordAnimation(delay, isAdPossible ? OnEnded : null);

        void OnEnded()
        {
            // With letter and word both counted, 2 drops to 0 when the wave ends; the word then
            // gets Max(0 - 1, 0) = 0 and not a negative count.
            m_startedAnimationsCount = Math.Max(m_startedAnimationsCount - 1, 0);
            if (m_startedAnimationsCount == 0) ShowInterstitial(isHint);
        }
    }

    protected virtual bool IsInterstitialAvailable(bool isHint) =>
        !isHint && !IsFieldCompleted() && m_inLevelInterstitialShowController is { } ads && ads.IsEnabled() && ads.IsInterstitialAvailable();

    protected virtual void ShowInterstitial(bool isHint)
    {
        // Asked anew, since the answer may have changed while the animation played. If no ad can
        // follow, the keys that the wave locked must still be released.
        if (!IsInterstitialAvailable(isHint))
        {
            EndInterstitial();
        }
        else if (!m_adsShowFired)
        {
            // Flag and lock come before the request: if the callback ran at once, setting them
            // afterwards would leave the keys locked.
            m_adsShowFired = true;
            m_keyboardController.SetInteractableKeysSymbol(false);
            m_inLevelInterstitialShowController!.ShowInterstitial(EndInterstitial);
        }
    }

    void EndInterstitial()
    {
        m_adsShowFired = false;
        m_keyboardController.SetInteractableKeysSymbol(true);
    }

    /// <summary>Letters that are given, or were found before the level was left, have no secret any more.</summary>
    void InitCheckLetter()
    {
        foreach (var symbol in m_cellControllers.Select(static cell => cell.Data.SymbolData.ResultValue).Distinct().ToArray())
            if (AlphabetProvider.Contains(symbol) && CheckLetterOnFieldCompleted(symbol)) MarkCharactersCompleted(symbol, null, immediately: true);
    }

    /// <summary>Takes the numbers off all cells of a letter, in a wave from the chosen cell.</summary>
    void MarkCharactersCompleted(string value, CellController? selectedCell, bool immediately, Action? endAction = null)
    {
        if (!m_checkRepeatedCharactersAnimation)
        {
            // The end action runs on the early exits too, as the caller may have locked the keys
            // and counted on it.
            endAction?.Invoke();
            return;
        }
        if (immediately || selectedCell is null)
        {
            foreach (var cell in m_cellControllers)
                if (HoldsLetter(cell, value)) cell.DecryptLetter(immediately: true, selected: false);
            endAction?.Invoke();
            return;
        }
        var groups = GetCellsToWaveAnimation(value, selectedCell);
        // Happens when all cells of the letter are in words that the wave leaves out.
        if (groups.Count == 0)
        {
            endAction?.Invoke();
            return;
        }
        var animation = m_animationParameters.DecryptAnimation;
        var sequence = new Sequence(this).AppendPause(animation.AnimationDelay);
        // A position on the interval setting, not elapsed time: the pause after the third group is
        // read at 2 * IntervalAugment.
        var time = 0f;
        foreach (var group in groups)
        {
            foreach (var cell in group) sequence.Append(() => cell.DecryptLetter(immediately: false, cell == selectedCell));
            sequence.AppendPause(animation.AnimationInterval.Evaluate(time));
            time += animation.IntervalAugment;
        }
        if (endAction is not null) sequence.Append(endAction);
    }

    /// <summary>The cells of a letter in bands of equal width about the chosen cell, the nearest first.</summary>
    List<CellController[]> GetCellsToWaveAnimation(string value, CellController selectedCell)
    {
        var cells = m_cellControllers.FindAll(cell => HoldsLetter(cell, value) && !cell.Word.IsLongWordByFieldSize);
        if (cells.Count == 0) return [];
        // With the farthest cell at 300 and a count of 3, the width is 100: distances 40, 150 and
        // 300 fall into bands 0, 1 and 3. The farthest cell thus opens a band beyond the count.
        // Width is 0 when no cell lies away from the chosen one, and all then share band 0 without
        // a division by zero.
        var width = cells.Max(DistanceOf) / Math.Max(m_animationParameters.DecryptAnimation.WaveRangeCount, 1);
        return [.. cells.GroupBy(cell => width > 0 ? MathF.Floor(DistanceOf(cell) / width) : 0).OrderBy(group => group.Key).Select(group => group.ToArray())];

        float DistanceOf(CellController cell)
        {
            var way = cell.Node.Position - selectedCell.Node.Position;
            return new Vector2(way.X, way.Y).Length();
        }
    }
}
