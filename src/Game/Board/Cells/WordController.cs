/*
 * Runs one word of the board, shown either as cells side by side or as a single text. Initialize
 * takes the text and the cells, and UpdateSize stores the size settings. Both, and Bind, must come
 * before MarkAsLongWord, which reads the settings at once and the field's width a frame later.
 * Reset switches back to cells, and DeInit calls it before letting go of them. The wave over a
 * solved word is a tween sequence tied to the word, so DeInit and destruction can stop it.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Board;

/// <summary>A word of the board: its cells side by side, or one text where the player has nothing to find in it.</summary>
public class WordController : UiComponent
{
    const float MinLongWordScale = 0.6f;

    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Graphic m_frameLongWord = null!;
    [Wired] internal HorizontalManualLayoutGroup m_layoutGroup = null!;
    [Wired] internal Graphic m_wordBackImage = null!;
    [Wired] internal Glyphora m_longWordText = null!;
    internal PellorPaletteBindersContainer? m_pellorPaletteBindersContainer;

    [Inject] readonly FieldParametersProvider m_fieldParametersProvider = null!;
    [Inject] readonly VibrationController m_vibrationController = null!;

    BaseFieldController m_fieldController = null!;
    SymbolsConfig m_symbolsConfig = null!;
    FieldAnimationParameters m_fieldAnimationParameters = new();
    string m_textWord = "";

    public List<CellController> Cells { get; private set; } = [];
    public CanvasGroup CanvasGroup => m_canvasGroup;
    public UiRect RectTransform => Rect;
    public Graphic FrameLongWord => m_frameLongWord;

    /// <summary>The row that holds the word.</summary>
    public UiRect? ParentTransform { get; private set; }
    public WordBlocker? WordBlocker { get; set; }
    public BaseWordCurtainWidget? CurtainWidget { get; set; }

    /// <summary>It is shown as one text instead of cells.</summary>
    public bool IsLongWordByFieldSize { get; private set; }

    public void Bind(BaseFieldController fieldController) => m_fieldController = fieldController;

    /// <param name="cellControllers">Kept as it is, not copied.</param>
    public virtual void Initialize(string textWord, List<CellController> cellControllers)
    {
        m_fieldAnimationParameters = m_fieldParametersProvider.GetAnimationParameters();
        m_textWord = textWord.ToLowerInvariant();
        m_longWordText.SetText(textWord.ToUpperInvariant());
        Cells = cellControllers;
        m_pellorPaletteBindersContainer?.Initialize();
    }

    /// <summary>Before the word goes back to its pool. Its cells have a pool of their own.</summary>
    public virtual void DeInit()
    {
        Tweens.Kill(this);
        WordBlocker?.Deinit();
        WordBlocker = null;
        // Must run while the list still holds the cells, as it turns their nodes back on and
        // clears their long-word status.
        Reset();
        // A new list rather than Clear: the old one belongs to the caller too, and
        // MarkAsLongWordAsync compares references to notice that the word has been given back.
        Cells = [];
    }

    /// <summary>Shows the cells again.</summary>
    public void Reset()
    {
        // Also makes a MarkAsLongWordAsync that is still waiting for its frame give up.
        IsLongWordByFieldSize = false;
        Node.LocalScale = Vector3.One;
        SetLongWordStatus(false);
        foreach (var cell in Cells) cell.Node.ActiveSelf = true;
        ShowAsText(false);
        SetPadding(default);
    }

    public virtual void UpdateSize(SymbolsConfig symbolsConfig)
    {
        m_symbolsConfig = symbolsConfig;
        SetSpacing(symbolsConfig.CellSpacing);
        Rect.SetLength(1, symbolsConfig.DefaultSize.Y);
    }

    public void SetSpacing(float spacing) => m_layoutGroup.Spacing = spacing;

    public void SetPadding(Edges padding) => m_layoutGroup.Padding = padding;

    public void RebuildLayout() => m_layoutGroup.Recalculate();

    public void SetParent(UiRect parentTransform, bool worldPositionStays)
    {
        ParentTransform = parentTransform;
        Node.SetParent(parentTransform.Node, worldPositionStays);
    }

    /// <summary>
    /// True for a word without cells as well, since no cell speaks against it.
    /// </summary>
    public bool IsCompleted() => Cells.TrueForAll(static cell => cell.IsCompleted());

    public int CountWithoutPunctuation() => Cells.Count(static cell => !cell.Data.IsPunctuation);

    /// <summary>Something keeps the player from the whole word.</summary>
    public bool HasLocker() => WordBlocker is { BlockCounter: > 0 } || CurtainWidget is { IsLocker: true };

    public bool CanGenerateEventCurrency() => CurtainWidget?.CanGenerateEventCurrency ?? true;

    public bool HasBomb() => Cells.Exists(static cell => cell.BombView is not null);

    public bool HasCell(int index, [NotNullWhen(true)] out CellController? cell) => (cell = Cells.Find(c => c.Data.Index == index)) is not null;

    /// <summary>In lower case.</summary>
    public string GetWordString() => m_textWord;

    /// <summary>The answers of all cells.</summary>
    public string GetDecryptedWordString() => string.Concat(Cells.Select(static cell => cell.Data.SymbolData.ResultValue));

    public void SetLongWordStatus(bool enable)
    {
        foreach (var cell in Cells) cell.SetLongWordStatus(enable);
    }

    public void SetViewCellsCipherIndex(bool enable)
    {
        foreach (var cell in Cells) cell.SetViewCipherIndex(enable);
    }

    /// <summary>A wave through the solved word.</summary>
    public void PlayResolveWordAnimation(float delay, Action? onComplete = null)
    {
        // A single cell plays an animation of its own and takes over the callback; the delay and
        // ResolveWordAnimationEnded are skipped.
        if (Cells is [var single])
        {
            single.PlayResolveWordWithSingleLetterAnimation(onComplete);
            return;
        }
        var letters = Cells.FindAll(static cell => AlphabetProvider.Contains(cell.Data.SymbolData.ResultValue));
        var animation = m_fieldAnimationParameters.ResolveFullWordAnimation;
        var interval = animation.AnimationInterval;
        var usualCount = animation.MaxCharactersCountForDefaultInterval;
        // Keeps the wave of a longer word from taking longer. With an interval of 0.1 s, a usual
        // count of 8 and 16 letters, the interval becomes 0.05 s, so the starts still spread over
        // less than 0.8 s. Without the cast, the integer division would give 0.
        if (letters.Count > usualCount) interval *= (float)usualCount / letters.Count;

        var sequence = new Sequence(this).AppendPause(delay);
        for (var i = 0; i < letters.Count; i++)
        {
            // Pauses lie between letters only, so the first one starts right after the delay.
            if (i > 0) sequence.AppendPause(interval);
            sequence.Append(letters[i].PlayStartResolveWordAnimation);
        }
        sequence.AppendPause(animation.FinishDelay).Append(() => ResolveWordAnimationEnded(letters, onComplete));
    }

    protected virtual void ResolveWordAnimationEnded(List<CellController> cellsToAnimate, Action? onComplete)
    {
        m_vibrationController.PlayVibration(VibrationTrigger.ResolveWordEnd);
        // With no letter to animate there is no cell to pass the callback to, so it is called
        // here.
        if (cellsToAnimate.Count == 0) onComplete?.Invoke();
        // One cell alone gets the callback, or it would run once for each letter.
        for (var i = 0; i < cellsToAnimate.Count; i++) cellsToAnimate[i].PlayEndResolveWordAnimation(i == 0 ? onComplete : null);
    }

    /// <summary>Shows the word as one text, smaller if the board is too narrow for it.</summary>
    public virtual void MarkAsLongWord() => MarkAsLongWordAsync().Forget();

    public void UpdateLongWordVisual() => m_pellorPaletteBindersContainer?.Initialize();

    /// <summary>For words that carry a picture.</summary>
    public virtual void MarkPictureState() { }

    protected override void OnDestroyed() => Tweens.Kill(this);

    async Task MarkAsLongWordAsync()
    {
        SetLongWordStatus(true);
        foreach (var cell in Cells) cell.Node.ActiveSelf = false;
        ShowAsText(true);
        m_longWordText.FontSize = m_symbolsConfig.LongWordSymbolFontSize;
        Rect.SetLength(1, m_symbolsConfig.LongWordHeight);
        UpdateLongWordVisual();
        IsLongWordByFieldSize = true;
        RebuildLayout();

        // The width of the text is known once the frame was laid out. Until then the word may have gone back.
        var cells = Cells;
        await Wait.NextFrame(DestroyToken);
        // Reset clears the flag, but a word reused and marked long again within the same frame has
        // it set once more; the changed cell list gives that case away.
        if (!IsLongWordByFieldSize || Cells != cells) return;
        RebuildLayout();
        var width = m_fieldController.FieldBounds.Width;
        // Shrinks only, never enlarges. A text 1000 wide on a board of 800 is scaled to 0.8; on a
        // board of 500 the ratio 0.5 is raised to 0.6, so it still takes 600 and sticks out.
        if (Rect.Width > width) Node.LocalScale = new Vector3(Math.Max(width / Rect.Width, MinLongWordScale));
    }

    void ShowAsText(bool isText)
    {
        m_frameLongWord.Node.ActiveSelf = m_longWordText.Node.ActiveSelf = m_longWordText.Enabled = isText;
        m_wordBackImage.Enabled = !isText;
    }
}
