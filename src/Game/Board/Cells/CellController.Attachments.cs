/*
 * Lets other mechanics put things on a cell and take them off: locks, stickers, bombs, cipher
 * blockers, fog and event currency, together with the hint selector and the steps of the tutorial.
 * A lock shrinks the letter, number and line and makes them transparent; LockerDestroyed brings
 * them back, at once or by animation. For a hint the cell swaps its own button for the selector,
 * waits for one click and reports it through EventOnCellClick. ForgetAttachments returns the cell
 * to a state without lock, sticker, currency or hint.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Board;

// What others put on a cell, and the special steps through which they lead the player.
public partial class CellController
{
    [Wired] internal Graphic m_tutorialBar = null!;
    [Wired] internal CellLockerController m_cellLockerController = null!;
    [Wired] internal UiRect m_cellItemsContainer = null!;
    [Wired] internal UiRect m_visibleBounds = null!;
    [Wired] internal CellHintSelectorController m_hintSelectorController = null!;
    /// <summary>
    /// While the list is empty, IsCellFullyVisibleOnCell answers true.
    /// </summary>
    internal List<UiRect> m_fullVisibleBoundsElements = [];

    // How a cell comes back from under a lock.
    internal float m_scaleInUnlock = 0.5f, m_durationScaleInUnlock = 0.25f, m_unlockFadeDuration = 0.3f, m_delayUnlockStart = 0.1f;
    internal TweenEase m_scaleInUnlockEase = TweenEase.Linear;

    bool m_isWaitingForHintClick;

    /// <summary>The player chose this cell for a hint.</summary>
    public event Action<CellController>? EventOnCellClick;

    public CellLockerController CellLockerController => m_cellLockerController;
    public UiRect TutorialBarTransform => m_tutorialBar.Rect;
    public StickerController? StickerController
    {
        get;
        set
        {
            field = value;
            // Only ever raises the flag: null leaves it as it was, until ForgetAttachments clears
            // it.
            HadSticker |= value is not null;
        }
    }

    /// <summary>Also once the sticker has come off.</summary>
    public bool HadSticker { get; private set; }
    public BombView? BombView { get; private set; }
    public DynamicCipherBlockerController? DynamicCipherBlockerController { get; set; }
    public bool HasDynamicCipherBlocker => DynamicCipherBlockerController is not null;
    public CellFogWidget? FogWidget { get; set; }
    public CellEventCurrencyWidget? EventCurrency { get; private set; }

    /// <summary>The cell itself is locked, or all of its word.</summary>
    public bool HasLockerOnCell() => m_cellLockerController.HasLocker || Word.HasLocker();

    public bool HasLockerNearby()
    {
        // At the ends of a word an index falls outside, -1 before the first cell, and
        // ElementAtOrDefault gives null, which counts as not locked. A lock on the whole word
        // makes every neighbour locked.
        var index = Word.Cells.IndexOf(this);
        return IsLocked(index - 1) || IsLocked(index + 1);

        bool IsLocked(int i) => Word.Cells.ElementAtOrDefault(i)?.HasLockerOnCell() ?? false;
    }

    /// <summary>
    /// Fog counts here even when completed, unlike in CanHighlight; event currency does not count.
    /// </summary>
    public bool HasMechanicsOnCell() =>
        HasLockerOnCell() || HasDynamicCipherBlocker || StickerController is not null || BombView is not null || FogWidget is not null;

    /// <summary>Nothing covers its number, by which it is compared.</summary>
    public bool CanHighlight() =>
        !IsHideCellIndex && !HasLockerOnCell() && !HasDynamicCipherBlocker && StickerController is null && FogWidget is not { IsCompleted: false } && !IsLongWordCell;

    public void SetInteractable(bool isInteractable) => m_button.IsInteractable = isInteractable;

    public void EmulationClick() => m_button.Click();

    /// <summary>Offers the cell to a hint, which the player then gives it by a click.</summary>
    public void SetActiveHintRoot(bool isEnable)
    {
        if (isEnable && !m_isWaitingForHintClick) ListenToHintClick(true);
        m_hintSelectorController.SetSelected(isEnable);
        // The two take turns: while the cell is offered, the click is for the hint selector and
        // not for the cell's own button.
        m_button.Node.ActiveSelf = !isEnable;
        if (isEnable) BombView?.Node.MoveLast();
        // The frame around the cell leaves no room for theirs.
        var hasRoom = !isEnable && m_cellSelectionStatus == CellSelectionStatus.Unselected;
        BombView?.SetActiveFrame(hasRoom);
        EventCurrency?.SetBackActive(hasRoom);
        // When the offer ends, the fog returns to what the cell's selection asks of it.
        if (isEnable) FogWidget?.SetActiveHint(true);
        else FogWidget?.SetSelectedState(m_cellSelectionStatus != CellSelectionStatus.Unselected);
    }

    public void SetHintMark(bool isMarked) => m_hintSelectorController.SetMarked(isMarked);

    public virtual void InitLocker(ICellLocker blocker)
    {
        // An unlocking that still runs would scale and fade the content back in under the new
        // lock.
        m_blockerDestroyAnimation?.Kill();
        // The unlock animation later starts from this scale, 0.5, and goes to 1.
        ScaleContent(m_scaleInUnlock);
        m_line.Color = m_line.Color.WithAlpha(0);
        m_value.Color = m_value.Color.WithAlpha(0);
        m_cipherController.SetColorAlpha(0);
        m_cellLockerController.AddLocker(blocker);
        blocker.InitCellIndex(Data.Index);
    }

    /// <param name="isHint">A hint opened the letter, and the lock with it.</param>
    public virtual void LockerDestroyed(bool isHint)
    {
        m_blockerDestroyAnimation?.Kill();
        if (isHint)
        {
            m_cellLockerController.Unlock();
            ScaleContent(1);
            // The line goes back to its own starting alpha, not to 1.
            m_line.Color = m_line.Color.WithAlpha(m_lineStartAlpha);
            m_value.Color = m_value.Color.WithAlpha(1);
            ShowCipher();
            return;
        }
        // The lock goes first; after a pause of 0.1 the content grows for 0.25 and fades in for
        // 0.3, all joined, so 0.4 from start to end. The field keeps the sequence, by which the
        // next lock can stop it.
        m_cellLockerController.DeInit();
        m_blockerDestroyAnimation = new Sequence().AppendPause(m_delayUnlockStart)
            .Append(m_line.Node.ScaleTo(1, m_durationScaleInUnlock).SetEase(m_scaleInUnlockEase))
            .Join(IndexTransform.Node.ScaleTo(1, m_durationScaleInUnlock).SetEase(m_scaleInUnlockEase))
            .Join(SymbolTransform.Node.ScaleTo(1, m_durationScaleInUnlock).SetEase(m_scaleInUnlockEase))
            .Join(m_cipherController.CanvasGroup.FadeTo(1, m_unlockFadeDuration).SetEase(TweenEase.Linear))
            .Join(m_value.FadeTo(1, m_unlockFadeDuration))
            .Join(m_line.FadeTo(m_lineStartAlpha, m_unlockFadeDuration));
    }

    public void SetBombView(BombView? bombView) => BombView = bombView;

    public void InitEventCurrency(CellEventCurrencyWidget eventCurrency)
    {
        EventCurrency = eventCurrency;
        // Takes its placement from the container instead of keeping its place in the world.
        eventCurrency.Node.SetParent(m_cellItemsContainer.Node, keepWorldPlacement: false);
        eventCurrency.SetBackActive(m_cellSelectionStatus == CellSelectionStatus.Unselected);
    }

    /// <summary>The player has it.</summary>
    public void ClaimEventCurrency() => EventCurrency = null;

    public bool IsCellVisibleOnField() => m_visibleBounds.IsRectCoveredAnotherRect(m_fieldController.VisibleBounds);

    public bool IsCellFullyVisibleOnCell() => m_fullVisibleBoundsElements.TrueForAll(rect => rect.IsRectCoveredAnotherRect(m_fieldController.VisibleBounds));

    public void HideCellBeforeTutorialAnimation()
    {
        // Only the alpha is taken away; PlayTutorialShowAnimation brings back the letter,
        // PlayShowCipherAnimation the number and the line.
        m_value.Color = m_value.Color.WithAlpha(0);
        m_line.Color = m_line.Color.WithAlpha(0);
        m_cipherController.SetColorAlpha(0);
    }

    /// <param name="onComplete">Not called for what appears instantly.</param>
    public void PlayTutorialShowAnimation(Action? onComplete, bool instant)
    {
        if (!instant)
        {
            m_animationController.PlayAnimation(CellAnimationType.TutorialShow, onComplete: onComplete);
            return;
        }
        // A tween still running would overwrite the final state set below. The controller is the
        // id of all its tweens.
        Tweens.Kill(m_animationController);
        // Without a symbols config the letter goes to 0, 0.
        SymbolTransform.AnchoredPosition = m_symbolsConfig?.SymbolPosition ?? default;
        m_value.Color = m_value.Color.WithAlpha(1);
    }

    public void PlayShowCipherAnimation(bool instant)
    {
        if (!instant)
        {
            m_cipherController.PlayShowAnimation();
            m_animationController.PlayAnimation(CellAnimationType.LineShow);
            return;
        }
        Tweens.Kill(m_animationController);
        m_cipherController.SetColorAlpha(1);
        m_line.Color = m_line.Color.WithAlpha(m_lineStartAlpha);
    }

    public void SetActiveTutorialBar(bool isActive) => m_tutorialBar.Enabled = isActive;

    public void SetActiveTutorialLocker(ECellLockerType lockerType, bool isActive)
    {
        SetActiveTutorialBar(isActive);
        m_cellLockerController.SetActiveTutorial(lockerType, isActive);
    }

    /// <summary>Bombs, blots and fog are taken off by those who put them there.</summary>
    void ForgetAttachments()
    {
        (StickerController, HadSticker, EventCurrency) = (null, false, null);
        m_cellLockerController.DeInit();
        ListenToHintClick(false);
        m_hintSelectorController.DeInitialize();
        // SetActiveHintRoot may have left it hidden.
        m_button.Node.ActiveSelf = true;
        SetInteractable(true);
        SetActiveTutorialBar(false);
        // Drops all listeners, so the cell's next use does not report to those of the last.
        EventOnCellClick = null;
    }

    void ScaleContent(float scale) =>
        m_line.Node.LocalScale = IndexTransform.Node.LocalScale = SymbolTransform.Node.LocalScale = new Vector3(scale);

    void ListenToHintClick(bool isListening)
    {
        // Taking off a handler that is not there does nothing, so any number of calls leaves one
        // handler at most.
        m_hintSelectorController.OnClicked -= OnHintButtonClicked;
        if (isListening) m_hintSelectorController.OnClicked += OnHintButtonClicked;
        m_isWaitingForHintClick = isListening;
    }

    void OnHintButtonClicked()
    {
        // Stops listening before it tells anyone: one click gives one report, and a listener that
        // offers the cell again in its answer is not undone by this.
        ListenToHintClick(false);
        EventOnCellClick?.Invoke(this);
    }
}
