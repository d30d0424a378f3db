/*
 * Shows a tutorial board by playing its cells in one after another, and lets a button skip the
 * wait. Init awaits InitField, whose task ends when the show sequence completes or the button is
 * clicked; only then are keyboard events subscribed. Both ways end in OnShowAnimationCompleted,
 * which takes the button away and calls the stored callback. Apart from that, the viewport can be
 * resized to make room for the keyboard.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A board that writes itself, cell by cell. Only letters that are missing somewhere get a line and a number.</summary>
public sealed class GameplayTutorialFieldController : BaseFieldController
{
    [Wired] internal UIButtonWidget m_skipAnimationButton = null!;

    /// <summary>Grows upwards, and lifts the board, while the keyboard is there.</summary>
    [Wired] internal UiRect m_viewportRoot = null!;
    internal TweenSizeDeltaParameters m_showViewportParameters = new(), m_hideViewportParameters = new();

    [Inject] readonly GameplayTutorialProvider m_provider = null!;

    Action? m_showComplete;

    /// <summary>In the order of the board.</summary>
    public IEnumerable<CellController> EmptyCells => m_cellControllers.Where(static cell => !cell.IsCompleted());

    /// <summary>What belongs into the empty cells, in their order.</summary>
    public List<string> GetTargetLetters() => [.. EmptyCells.Select(static cell => cell.Data.SymbolData.ResultValue)];

    public override async Task Init(BaseLevelData levelData)
    {
        await InitField(levelData);
        SubscribeKeyboardEvents();
    }

    public void PlayShowScrollAnimation() => Resize(m_showViewportParameters);

    public void PLayHideScrollAnimation() => Resize(m_hideViewportParameters);

    /// <summary>Nothing here is worth hiding a word for.</summary>
    public override void InitializeLongWords() { }

    protected override Task InitField(BaseLevelData levelData)
    {
        Tweens.Kill(ContentRoot);
        SetFieldController();
        UpdateFieldScroll();
        FinishFieldGeneration();
        var shown = new TaskCompletionSource();
        PlayShowAnimation(shown.SetResult);
        return shown.Task;
    }

    void PlayShowAnimation(Action onComplete)
    {
        m_showComplete = onComplete;
        m_skipAnimationButton.AddListener(OnSkipFieldAnimationButtonClicked);
        m_skipAnimationButton.Node.ActiveSelf = true;

        // Taken once, before any cell plays. If the empty cells need A, B and A, every cell with
        // an A or a B gets its number, also one already filled in, and a cell with a C gets none.
        var letters = GetTargetLetters();
        var sequence = new Sequence(this).AppendPause(m_provider.GetShowFiledDelay());
        foreach (var cell in m_cellControllers)
        {
            // All cells are hidden now, while the appended calls run later. With a delay of 1 and
            // an interval of 0.1 the third cell starts at 1.2 seconds.
            cell.HideCellBeforeTutorialAnimation();
            sequence.Append(() => PlayShowCellAnimation(cell, letters, instant: false)).AppendPause(m_provider.GetLocalData().ShowCellInterval);
        }
        sequence.OnComplete(OnShowAnimationCompleted);
        // Now that each cell hides by itself.
        SetFade(isShow: true, immediate: true, isStageCompleted: false);
    }

    void PlayShowCellAnimation(CellController cell, List<string> targetLetters, bool instant)
    {
        cell.PlayTutorialShowAnimation(onComplete: null, instant);
        var letter = cell.Data.SymbolData.ResultValue;
        if (!targetLetters.Contains(letter)) return;
        cell.PlayShowCipherAnimation(instant);
        // An empty list has already returned above, so index 0 exists here.
        if (letter == targetLetters[0] && cell.CanHighlight() && m_provider.NeedHighlightCells()) cell.EnableHighlightingByAnimation(instant);
    }

    void OnSkipFieldAnimationButtonClicked()
    {
        // The sequence was made with this object as its target, so this stops it before all cells
        // are shown at once.
        Tweens.Kill(this);
        var letters = GetTargetLetters();
        foreach (var cell in m_cellControllers) PlayShowCellAnimation(cell, letters, instant: true);
        OnShowAnimationCompleted();
    }

    /// <summary>
    /// The field is emptied before the call, so a second arrival finds null; SetResult would throw
    /// if it were called twice.
    /// </summary>
    void OnShowAnimationCompleted()
    {
        m_skipAnimationButton.RemoveListener(OnSkipFieldAnimationButtonClicked);
        m_skipAnimationButton.Node.ActiveSelf = false;
        (var complete, m_showComplete) = (m_showComplete, null);
        complete?.Invoke();
    }

    void Resize(TweenSizeDeltaParameters parameters)
    {
        // Ends a resize still under way, so that showing and hiding don't both drive the size.
        Tweens.Kill(m_viewportRoot);
        m_viewportRoot.DOSizeDelta(parameters);
    }
}
