using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Play.Timer;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Play;

/// <summary>
/// The board of the running level. It knows the one selected cell and takes every letter that reaches the board, whoever sends it. The same
/// object serves level after level.
/// </summary>
public abstract partial class BaseFieldController : UiComponent, IFieldController
{
    const float ForcedScrollDuration = 0.1f;
    const int MinLongWordLength = 4;

    /// <summary>Layouts of a higher order belong to the board.</summary>
    const int ScreenLayoutsOrder = 9;

    [Wired] internal ManualLineLayoutGroup m_layoutGroup = null!;
    [Wired] internal UiRect m_fieldBounds = null!, m_visibleBounds = null!, m_scrollRoot = null!, m_viewPort = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal ScrollRect m_scrollRect = null!;
    internal InLevelInterstitialShowController? m_inLevelInterstitialShowController;

    /// <summary>Seconds to the last cell that is still to be solved, and to any other.</summary>
    internal float m_defaultAutorScrollSpeed = 0.15f, m_toUpAutorScrollSpeed = 0.5f;
    internal TweenFadeParameters m_showAnimation = new TweenFadeParameters { Alpha = 1 }.Lasting(0.3f, TweenEase.OutQuad);
    internal TweenFadeParameters m_hideAnimation = new TweenFadeParameters().Lasting(0.25f, TweenEase.InQuad);

    readonly Dictionary<object, float> m_topPaddings = [], m_bottomPaddings = [];
    (float Bottom, float Top)? m_scrollOffsets;

    protected List<CellController> m_cellControllers = [];
    protected List<WordController> m_words = [];
    protected List<FieldRowItem> m_rowsList = [];
    protected SymbolsConfig? m_symbolsConfig;
    protected FieldAnimationParameters m_animationParameters = new();
    protected IGameplayFactory? m_gameplayFactory;
    bool m_scrollLocked;

    [Inject] readonly FieldParametersProvider m_fieldParametersProvider = null!;
    [Inject] readonly GameplayFactoryProvider m_gameplayFactoryProvider = null!;
    [Inject] readonly IKeyboardController m_keyboardController = null!;
    [Inject] readonly BaseEndMoveProcessor m_endMoveProcessor = null!;
    [Inject] readonly GameController m_gameController = null!;
    [Inject] readonly AnalyticsProvider m_analyticsProvider = null!;
    [Inject] readonly ITutorialProvider m_tutorialProvider = null!;
    [Inject] readonly VibrationController m_vibrationController = null!;
    [Inject] readonly FieldCounterController m_fieldCounterController = null!;
    [Inject] readonly EndGameProcessorsContainer m_endGameProcessors = null!;
    [Inject] readonly SignalBus m_signalBus = null!;
    [Inject] readonly ILevelTimerController m_levelTimerController = null!;
    [Inject] readonly ILevelBoosterCore m_levelBoosterCore = null!;
    [Inject] readonly IManualLayoutsContainer m_layoutsContainer = null!;

    public BaseLevelData? LevelData { get; private set; }
    public string LevelId => LevelData?.GetLevelId() ?? "";
    public UiRect ScrollRoot => m_scrollRoot;
    public UiRect ViewPortRoot => m_viewPort;
    public UiRect VisibleBounds => m_visibleBounds;
    public virtual UiRect FieldBounds => m_fieldBounds;
    public virtual UiRect ContentRoot => m_scrollRect.Content!;
    public ScrollRect ScrollRect => m_scrollRect;
    public CanvasGroup CanvasGroup => m_canvasGroup;

    public virtual List<CellController> GetCellControllers() => m_cellControllers;
    public virtual List<WordController> GetWordsControllers() => m_words;
    public SymbolsConfig? GetSymbolsConfig() => m_symbolsConfig;
    public EFieldCounterType GetCurrentCounter() => m_fieldCounterController.CounterType;

    public virtual void SetLevelData(BaseLevelData levelData) => LevelData = levelData;

    public virtual void Initialize(List<CellController> cells, List<WordController> words, List<FieldRowItem> rows)
    {
        (m_cellControllers, m_words, m_rowsList) = (cells, words, rows);
        // Already now: a board that is never finished must find its way back too.
        InitGameplayFactory();
        foreach (var cell in cells) cell.Bind(this);
        foreach (var word in words) word.Bind(this);
    }

    public virtual void UpdateFieldSize(SymbolsConfig symbolsConfig)
    {
        m_symbolsConfig = symbolsConfig;
        m_viewPort.AnchoredPosition = m_viewPort.AnchoredPosition with { Y = 0 };
    }

    public void RebuildLayout()
    {
        if (m_symbolsConfig is not null)
        {
            // What lies below the board for a moment, such as an offer, moves no rows.
            var (padding, view) = (m_layoutGroup.Padding, m_viewPort.Height + m_bottomPaddings.Values.Sum());
            m_layoutGroup.Spacing = m_symbolsConfig.GetRowSpacing(m_rowsList.Count, view - padding.Top, padding.Bottom);
        }
        m_layoutGroup.Recalculate();
    }

    public virtual void Rebuild() => m_layoutsContainer.RebuildMoreThanOrder(ScreenLayoutsOrder);

    /// <summary>A longer word that is given whole needs no cells.</summary>
    public virtual void InitializeLongWords()
    {
        if (m_tutorialProvider.IsCurrentBundleTutorial()) return;
        foreach (var word in m_words)
            if (word.Cells.Count >= MinLongWordLength && !word.Cells.Exists(static cell => cell.Data.EncryptedSymbolData is { Encrypted: true }))
                word.MarkAsLongWord();
    }

    /// <summary>Starts the finished board.</summary>
    public abstract Task Init(BaseLevelData levelData);

    protected virtual Task InitField(BaseLevelData levelData)
    {
        Tweens.Kill(ContentRoot);
        SetFieldController();
        InitializeInterstitials(levelData);
        InitializeTutorial();
        UpdateFieldScroll();
        UpdateCellCiphersDisplay(levelData);
        FinishFieldGeneration();
        return Task.CompletedTask;
    }

    protected virtual void InitGameplayFactory() => m_gameplayFactory = m_gameplayFactoryProvider.GetGameplayFactory();

    protected virtual void SetFieldController() => m_gameController.SetFieldController(this);

    protected virtual void InitializeInterstitials(BaseLevelData levelData) => m_inLevelInterstitialShowController?.Initialize(levelData);

    protected virtual void InitializeTutorial() { }

    protected virtual void UpdateFieldScroll() => m_scrollRect.VerticalPosition = 1;

    protected virtual void UpdateCellCiphersDisplay(BaseLevelData levelData)
    {
        var useZeros = levelData.UseCipherZeros();
        foreach (var cell in m_cellControllers) cell.UpdateCipher(useZeros);
    }

    protected virtual void FinishFieldGeneration()
    {
        m_signalBus.TryFire(new LevelGeneratedSignal(LevelId));
        InitCheckLetter();
        m_animationParameters = m_fieldParametersProvider.GetAnimationParameters();
        foreach (var row in m_rowsList) row.Init(m_scrollRect);
    }

    /// <summary>Gives the board back. What still plays ends with it.</summary>
    public virtual void DeInit()
    {
        m_scrollLocked = false;
        ForgetTyping();
        m_places.Add(0);
        m_named.Clear();
        m_covered.Clear();
        Tweens.Kill(this);
        m_bottomPaddings.Remove(this);
        (m_startedAnimationsCount, m_adsShowFired) = (0, false);
        DeselectCells();
        DespawnResources();
        UnsubscribeKeyboardEvents();
    }

    /// <summary>A stage of the level is won, and its board about to go.</summary>
    public virtual void StageCompleted() { }

    protected virtual void DespawnResources()
    {
        foreach (var word in m_words)
        {
            word.DeInit();
            m_gameplayFactory?.DespawnWord(word);
        }
        foreach (var cell in m_cellControllers)
        {
            cell.DeInit();
            m_gameplayFactory?.DespawnCell(cell);
        }
        foreach (var row in m_rowsList) m_gameplayFactory?.DespawnRow(row);
        m_words.Clear();
        m_cellControllers.Clear();
        m_rowsList.Clear();
    }

    /// <summary>Scrolls until the cell's word is seen. While scrolling is locked the board stays where it is.</summary>
    public virtual void FocusOnCell(CellController cell, Action? endCallback = null, bool force = false)
    {
        if (m_scrollLocked || cell.Word.ParentTransform is not { } row)
        {
            endCallback?.Invoke();
            return;
        }
        var isLastUnsolved = m_cellControllers.FindIndex(cell.Data.Index + 1, static other => !other.IsCompleted()) < 0;
        var duration = force ? ForcedScrollDuration : isLastUnsolved ? m_defaultAutorScrollSpeed : m_toUpAutorScrollSpeed;
        var padding = m_layoutGroup.Padding;
        // The next row is read before it is written: no button may lie on it. Below that the board ends, between two rows.
        var below = m_rowsList[^1].Words.Contains(cell.Word) ? padding.Bottom : row.Height + 2 * m_layoutGroup.Spacing;
        m_scrollRect.EnsureManualVisibility(row, duration, padding.Top, below, endCallback);
    }

    public void SetScrollLock(bool isLocked) => m_scrollLocked = isLocked;

    /// <summary>How far down the board the cell's row is: 0 is the first one, 1 the last. −1 for a cell that is in no row.</summary>
    public float GetCellScrollPosition(CellController cell)
    {
        var index = m_rowsList.FindIndex(row => row.Words.Contains(cell.Word));
        if (index < 0)
        {
            Log.Error("No target row for selected cell");
            return -1;
        }
        return m_rowsList.Count < 2 ? 1 : (float)index / (m_rowsList.Count - 1);
    }

    public virtual void SetFade(bool isShow, bool immediate, bool isStageCompleted)
    {
        Tweens.Kill(m_canvasGroup);
        if (immediate) m_canvasGroup.Alpha = isShow ? 1 : 0;
        else m_canvasGroup.DOFade(isShow ? m_showAnimation : m_hideAnimation);
    }

    /// <summary>Ends the board above the keyboard.</summary>
    public void UpdateRootOffsets() => ApplyScrollOffsets();

    /// <summary>Makes room above the board, in place of what the same owner had; 0 gives it back.</summary>
    public void SetTopPadding(object owner, float height)
    {
        SetPadding(m_topPaddings, owner, height);
        RebuildLayout();
    }

    /// <summary>The same below the board.</summary>
    public void SetBottomPadding(object owner, float height) => SetPadding(m_bottomPaddings, owner, height);

    /// <summary>Shows a solved board whole, down to where the keys were. Its rows, which have no numbers any more, can stand closer.</summary>
    public void ShowWhole()
    {
        SetBottomPadding(this, -FieldTemplate.ButtonsHeight);
        var beyond = ContentRoot.Height - m_viewPort.Height;
        if (beyond <= 0) return;
        Tween.FromTo(m_layoutGroup.Spacing, m_layoutGroup.Spacing - beyond / (m_rowsList.Count - 1), 0.4f, spacing =>
        {
            m_layoutGroup.Spacing = spacing;
            m_layoutGroup.Recalculate();
        }).SetEase(TweenEase.InOutQuad).SetId(this);
    }

    public void UpdateKeyboardButtons() => m_keyboardController.UpdateKeyboardButtons(forceUpdate: true);

    public void DebugCompleteLevel(bool skipStages) => m_endMoveProcessor.DebugCompleteLevel(this, skipStages);

    protected void SubscribeKeyboardEvents()
    {
        UnsubscribeKeyboardEvents();
        m_keyboardController.EventClickedKeyboardSymbol += OnEventClickedKeyboardSymbol;
        m_keyboardController.EventPreviousCellButtonClicked += OnEventPreviousCellButtonClicked;
        m_keyboardController.EventNextCellButtonClicked += OnEventNextCellButtonClicked;
    }

    protected void UnsubscribeKeyboardEvents()
    {
        m_keyboardController.EventClickedKeyboardSymbol -= OnEventClickedKeyboardSymbol;
        m_keyboardController.EventPreviousCellButtonClicked -= OnEventPreviousCellButtonClicked;
        m_keyboardController.EventNextCellButtonClicked -= OnEventNextCellButtonClicked;
    }

    protected override void OnDestroyed()
    {
        Tweens.Kill(ContentRoot);
        Tweens.Kill(this);
    }

    void SetPadding(Dictionary<object, float> paddings, object owner, float height)
    {
        if (height == 0) paddings.Remove(owner);
        else paddings[owner] = height;
        ApplyScrollOffsets();
    }

    /// <summary>Always from the template's own offsets, so that it can be done again and again.</summary>
    void ApplyScrollOffsets()
    {
        m_scrollOffsets ??= (m_scrollRoot.OffsetMin.Y, m_scrollRoot.OffsetMax.Y);
        var (bottom, top) = m_scrollOffsets.Value;
        m_scrollRoot.OffsetMin = m_scrollRoot.OffsetMin with { Y = bottom + m_keyboardController.KeyboardOffsetMax.Y + m_bottomPaddings.Values.Sum() };
        m_scrollRoot.OffsetMax = m_scrollRoot.OffsetMax with { Y = top - m_topPaddings.Values.Sum() };
    }
}
