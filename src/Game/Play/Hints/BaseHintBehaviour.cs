using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Play.Hints;

/// <summary>
/// One kind of hint with its button. Pressed, it lets the player choose a cell, and opens what this kind opens; without hints left it asks for
/// new ones.
/// </summary>
public abstract class BaseHintBehaviour : UiComponent
{
    const string FadeId = "fadeWord";
    const float ExtraRwDelay = 0.65f;

    [Wired] internal HintCounterWidget m_hintCounterWidget = null!;
    [Wired] internal UIButtonWidget m_openButton = null!, m_closeButton = null!;
    [Wired] internal UiRect m_root = null!;
    /// <summary>The two looks: as a button for hints, and as the way back while a cell is chosen.</summary>
    [Wired] internal Node m_openRoot = null!, m_closeRoot = null!;
    [Wired] internal Graphic m_iconImage = null!;
    internal ParticleSystem? m_addHintVfx;
    internal string m_hintMessage = "hint_choose_cell", m_analyticsPlacement = "inside_level";

    readonly CompositeDisposable m_subscriptions = [];

    // A booster makes videos worth more hints.
    internal bool m_changeExtraRwBoosterVisual = true;
    [Wired] internal Graphic m_defaultBackgroundImage = null!, m_extraRwWaveImage = null!;
    [Wired] internal CanvasGroup m_extraRWBoosterBackground = null!;
    [Wired] internal Node m_extraRwScaleRoot = null!;
    internal TweenFadeParameters m_extraRwBackgroundFadeParams = new TweenFadeParameters { Alpha = 1 }.Lasting(0.3f);
    internal TweenScaleParameters m_extraRwScaleInParameters = HintMotion.ScaleIn(), m_extraRwScaleOutParameters = HintMotion.ScaleOut();
    internal TweenScaleParameters m_extraRwWaveScaleParameters = HintMotion.WaveScale();
    internal TweenFadeParameters m_extraRwWaveFadeParameters = HintMotion.WaveFade();

    /// <summary>The shapes of the lit places: the board, and the button that leads back.</summary>
    internal Sprite? m_fadeSprite, m_closeButtonSprite;
    [Wired] internal UiRect m_fadeReferenceRect = null!, m_buttonFadeRectZone = null!;
    internal float m_sideOffset = 8, m_bottomOffset = 67;
    internal string m_fadePanelGuid = UIPanelsGuidUtils.GetGuidByPanelType<HintFadePanel>();

    /// <summary>Those among which the player chooses.</summary>
    readonly HashSet<CellController> m_offeredCells = [];
    List<HintRectElement> m_hintRectElements = [];
    CellController? m_lastCellController, m_markedCell;

    /// <summary>Up to this frame an Enter was for something else: the button, or what has come up over the choice.</summary>
    int m_lastDeafFrame;

    public event Action? OnHintActivatedEvent, OnHintDeactivatedEvent, OnHintUsedEvent;

    public abstract EHintType HintType { get; }
    public UiRect GetIconTransform => m_iconImage.Rect;

    /// <summary>The player has yet to say which cell the hint is for.</summary>
    public bool IsChoosing { get; private set; }

    [Inject] protected ILevelBoosterCore LevelBoosterCore { get; private set; } = null!;
    [Inject] GetItemAnalyticsService GetItemAnalyticsService { get; set; } = null!;
    [Inject] HintConfig HintConfig { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] HintsRefillFactory RefillFactory { get; set; } = null!;

    protected HintController HintController { get; private set; } = null!;
    protected BaseFieldController FieldController => HintController.FieldController;

    public virtual void Initialize(HintController hintController)
    {
        HintController = hintController;
        SignalBus.Listen<LevelEndSignal>(m_subscriptions, OnLevelEnd);
        m_openButton.AddListener(OnEventClickedHintButton);
        m_closeButton.AddListener(OnClickCloseButton);
        ChangeMode(isSelect: false);
        m_hintRectElements = Scene.FindAll<HintRectElement>(inactive: true);
        Node.ActiveSelf = true;
    }

    public virtual void DeInitialize()
    {
        m_subscriptions.Clear();
        m_openButton.RemoveListener(OnEventClickedHintButton);
        m_closeButton.RemoveListener(OnClickCloseButton);
        m_hintCounterWidget.DeInitialize();
        Node.ActiveSelf = false;
    }

    /// <summary>Ends the choice of a cell, if one is under way.</summary>
    /// <param name="withSelectCell">The player goes on where they were. Not on a board that may be gone.</param>
    public void CancelChoice(bool withSelectCell)
    {
        if (!IsChoosing) return;
        DisableSelectWordMode(withSelectCell);
        OnHintDeactivatedEvent?.Invoke();
    }

    /// <summary>Opens at once what the last hint has yet to reach. True if that solves the board.</summary>
    public virtual bool FinishOpening() => false;

    public virtual void UpdateHintCountView(int hintCount, bool fromInitialize)
    {
        m_hintCounterWidget.UpdateView(hintCount);
        if (hintCount < 1 && !fromInitialize && LevelBoosterCore.IsBoosterActive(EGameBoosterType.ExtraRwHint))
        {
            m_hintCounterWidget.SetAdsCounterActive(false);
            PlayExtraRwActivateAnimation(withDelay: false);
            return;
        }
        Tweens.Kill(this, complete: true);
        m_extraRWBoosterBackground.Alpha = 0;
        m_defaultBackgroundImage.Enabled = true;
        m_extraRwWaveImage.Enabled = false;
    }

    /// <summary>This kind has just come into use.</summary>
    public virtual void PlayActivation() { }

    public virtual void PlayExtraRwActivateAnimation(bool withDelay) => PlayExtraRw(withDelay).Forget();

    protected virtual void OnEventClickedHintButton()
    {
        if (HintController.GetCurrentHintCount() < 1) RefillHints();
        else EnableSelectMode();
    }

    protected virtual void OnHintRefillFinished(HintRefillResult refillResult)
    {
        if (!refillResult.Result) return;
        var count = GetHintsCountForRw();
        HintController.AddHintsCount(count);
        GetItemAnalyticsService.SendGetItemAnalyticsEvent("hint", HintsConstants.ClassicHintName, refillResult.CostType, count, m_analyticsPlacement, "");
        // It may have outlasted its level.
        if (IsDestroyed) return;
        m_addHintVfx?.Play();
        m_hintCounterWidget.PlayBounceAnimation();
    }

    protected virtual int GetHintsCountForRw() =>
        LevelBoosterCore.GetActiveBoosterCount(EGameBoosterType.ExtraRwHint) is > 0 and var count ? count : HintConfig.HintPerAds;

    protected virtual void EnableSelectMode()
    {
        (IsChoosing, m_lastDeafFrame) = (true, GameHost.Current.Time.Frame);
        m_lastCellController = FieldController.PrimarySelectedCell;
        ChangeMode(isSelect: true);
        OfferCells();
        PlaceLitZone();
        UIManager.ShowPanel(m_fadePanelGuid, new HintFadePanelData(
        [
            Lit(m_fadeReferenceRect, m_fadeSprite, alpha: 1, isTouchable: false),
            Lit(FieldController.ScrollRoot, null, alpha: 0, isTouchable: true),
            Lit(m_buttonFadeRectZone, m_closeButtonSprite, alpha: 1, isTouchable: true),
        ], FieldController.ScrollRoot, showMessage: true, m_hintMessage));
        OnHintActivatedEvent?.Invoke();
    }

    protected virtual void DisableSelectWordMode(bool withSelectCell)
    {
        IsChoosing = false;
        m_markedCell = null;
        if (withSelectCell && m_lastCellController is not null) FieldController.SelectCell(m_lastCellController, withFireEvent: true, focusOnCell: true);
        ChangeMode(isSelect: false);
        UIManager.HidePanel(m_fadePanelGuid);
        foreach (var cell in FieldController.GetCellControllers()) Withdraw(cell);
        m_offeredCells.Clear();
    }

    protected virtual void ChangeMode(bool isSelect)
    {
        (m_openRoot.ActiveSelf, m_closeRoot.ActiveSelf) = (!isSelect, isSelect);
        if (isSelect) HintController.TutorialFingerWidget.StopFinger();
        else HintController.TutorialFingerWidget.StartFingerCounter();
    }

    /// <summary>Opens what the chosen cell brings.</summary>
    protected virtual void SolveSelect(CellController cell)
    {
        FieldController.SelectCell(cell, withFireEvent: false, focusOnCell: true);
        Open(cell, selectNextCell: true);
    }

    protected virtual void OnClickCell(CellController cell)
    {
        // A rocket may have brought its letter since the cells were last offered.
        if (!CanChoose(cell)) return;
        DisableSelectWordMode(withSelectCell: false);
        FieldController.ReadAnewFrom(cell);
        SolveSelect(cell);
        FireHintUsedEvent(cell);
        OnHintDeactivatedEvent?.Invoke();
    }

    protected virtual void FireHintUsedEvent(CellController cell)
    {
        SignalBus.TryFire(new BoosterUsedSignal(FieldController.LevelId, HintsConstants.ClassicHintName, cell, FieldController.GetOpenCharactersCount()));
        OnHintUsedEvent?.Invoke();
    }

    protected virtual void OnClickCloseButton() => CancelChoice(withSelectCell: true);

    protected virtual void RefillHints() => RefillFactory.CreateInLevelRefillAction().Refill(OnHintRefillFinished);

    /// <summary>Writes the right letter into a cell.</summary>
    private protected void Open(CellController cell, bool selectNextCell) =>
        FieldController.TryToSetValue(cell, cell.Data.SymbolData.ResultValue, LetterSource.Hint, selectNextCell);

    /// <summary>Without a mouse, the arrows lead from cell to cell, and Enter chooses.</summary>
    protected override void OnUpdate()
    {
        if (!IsChoosing) return;
        OfferCells();
        if (m_markedCell is not { } cell) return;
        var frame = GameHost.Current.Time.Frame;
        // The key that closes a popup has done so by now.
        if (cell.FindPanelInFront()?.GetPanelOrder() >= Kit.PopupOrder) m_lastDeafFrame = frame + 1;
        if (frame <= m_lastDeafFrame) return;
        var input = InputState.Current;
        if (input.SubmitWentDown) OnClickCell(cell);
        else if (input.WentDown(Key.UpArrow) || input.WentDown(Key.DownArrow)) Mark(FieldController.FindInNextRow(cell, input.WentDown(Key.UpArrow), CanChoose));
        else if (input.WentDown(Key.LeftArrow) || input.WentDown(Key.RightArrow))
        {
            var cells = FieldController.GetCellControllers().FindAll(CanChoose);
            Mark(cells[(cells.IndexOf(cell) + (input.WentDown(Key.RightArrow) ? 1 : cells.Count - 1)) % cells.Count]);
        }
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    static bool CanChoose(CellController cell) => !cell.IsCompleted() && !cell.HasLockerOnCell();

    void Mark(CellController? cell)
    {
        if (cell is null) return;
        m_markedCell?.SetHintMark(false);
        m_markedCell = cell;
        cell.SetHintMark(true);
        FieldController.FocusOnCell(cell);
    }

    void Withdraw(CellController cell)
    {
        cell.EventOnCellClick -= OnClickCell;
        cell.SetActiveHintRoot(false);
    }

    void OnLevelEnd(LevelEndSignal signal) => OnClickCloseButton();

    /// <summary>
    /// While the player chooses, a rocket may arrive or a curtain go up: no hint is spent on a letter that stands there by now, and what has come
    /// free can be chosen as well. The rocket selects cells, too, and two marks would say nothing.
    /// </summary>
    void OfferCells()
    {
        FieldController.HideSelector();
        var cells = FieldController.GetCellControllers();
        foreach (var cell in cells)
        {
            if (!CanChoose(cell))
            {
                if (m_offeredCells.Remove(cell)) Withdraw(cell);
            }
            else if (m_offeredCells.Add(cell))
            {
                cell.EventOnCellClick += OnClickCell;
                cell.SetActiveHintRoot(true);
            }
        }
        if (m_markedCell is not null && m_offeredCells.Contains(m_markedCell)) return;
        m_markedCell = null;
        Mark(m_lastCellController is { } last && m_offeredCells.Contains(last) ? last : cells.Find(CanChoose));
    }

    /// <summary>Lights the board from limit to limit, and no further down than its last row.</summary>
    void PlaceLitZone()
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        Corners(EHintRectElementType.FadeUpLimiter, corners);
        var (right, top) = (corners[3].X - m_sideOffset, corners[3].Y);
        Corners(EHintRectElementType.FadeDownLimiter, corners);
        var (left, bottom) = (corners[1].X + m_sideOffset, corners[1].Y);
        if (FieldController.GetCellControllers() is { Count: > 0 } cells)
            bottom = Math.Max(bottom, cells.Select(static cell => cell.Transform).GetBoundsRectOfRects().YMin - m_bottomOffset);

        var parent = m_fadeReferenceRect.Node.Parent!;
        var (from, to) = (parent.InverseTransformPoint(new(left, bottom, 0)), parent.InverseTransformPoint(new(right, top, 0)));
        m_fadeReferenceRect.SizeDelta = new(to.X - from.X, to.Y - from.Y);
        m_fadeReferenceRect.Node.Position = new((left + right) / 2, (bottom + top) / 2, 0);
    }

    void Corners(EHintRectElementType type, Span<Vector3> corners)
    {
        var limiter = m_hintRectElements.Find(element => element.ElementType == type && Exists(element));
        (limiter?.RectTransform ?? FieldController.ScrollRoot).GetWorldCorners(corners);
        // Without a limiter the board's own edge is one.
        if (limiter is null) (corners[3], corners[1]) = type == EHintRectElementType.FadeUpLimiter ? (corners[2], corners[1]) : (corners[3], corners[0]);
    }

    static HintFadePanelData.FadeData Lit(UiRect rect, Sprite? sprite, float alpha, bool isTouchable)
    {
        var middle = rect.Node.TransformPoint(new(rect.Rect.Center, 0));
        return new(FadeId, new TutorialFadeWidgetData(BlockWithMask: false, sprite, middle, default, new(rect.Size, 0), alpha, IgnoreRaycast: !isTouchable));
    }

    async Task PlayExtraRw(bool withDelay)
    {
        if (withDelay) await Wait.Seconds(ExtraRwDelay, DestroyToken);
        if (m_changeExtraRwBoosterVisual)
        {
            m_extraRWBoosterBackground.Alpha = m_extraRwBackgroundFadeParams.DefaultAlpha;
            _ = m_extraRWBoosterBackground.DOFade(m_extraRwBackgroundFadeParams).SetId(this);
        }
        m_hintCounterWidget.PlayExtraRwActivateAnimation();
        m_extraRwWaveImage.Enabled = true;
        _ = new Sequence(this)
            .Append(m_extraRwScaleRoot.DOScale(m_extraRwScaleInParameters, reset: true))
            .Append(m_extraRwScaleRoot.DOScale(m_extraRwScaleOutParameters));
        _ = new Sequence(this)
            .Append(m_extraRwWaveImage.Node.DOScale(m_extraRwWaveScaleParameters, reset: true))
            .Join(m_extraRwWaveImage.DOFade(m_extraRwWaveFadeParameters, reset: true));
    }
}
