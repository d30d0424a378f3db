/*
 * Slides a keyboard in and out by moving MoveRoot between fixed positions, and relays presses as
 * events. ShowWidget and HideWidget both go through Slide, which keeps a single running sequence,
 * and IsArriving reads that sequence together with the last direction. Presses come in through the
 * Invoke methods, which raise the events for whoever has subscribed. Derived classes supply the
 * keys, their setup and their status.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>Comes and goes, and passes on what is pressed. What there is to press is the business of those derived from it.</summary>
public abstract class AbstractKeyboardController : UiComponent, IKeyboardController
{
    /// <summary>
    /// Anchored positions: y 0 is in place, and negative values lie below it. The start at -1200 is
    /// nearer than the hidden place at -1500.
    /// </summary>
    static readonly Vector2 s_shown = Vector2.Zero, s_hidden = new(0, -1500), s_atFirst = new(0, -1200);

    [Wired] internal UiRect m_moveRoot = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal float m_showDuration = 0.25f, m_hideDuration = 0.25f;
    internal TweenEase m_showEase = TweenEase.Linear, m_hideEase = TweenEase.Linear;
    /// <summary>Leaves the screen when the level is won.</summary>
    [Wired] internal UiRect m_completeLevelMovementRoot = null!;
    internal TweenAnchorMoveParameters m_completeLevelAnimationParameters =
        new TweenAnchorMoveParameters { TargetPosition = s_hidden }.Lasting(0.5f, TweenEase.InQuad);

    Sequence? m_visibleAnimationSequence;
    bool m_isShown;

    public event Action<string>? EventClickedKeyboardSymbol;
    public event Action? EventPreviousCellButtonClicked;
    public event Action? EventNextCellButtonClicked;

    /// <summary>It can be seen, and soon be pressed.</summary>
    public bool IsArriving => m_visibleAnimationSequence is { IsOver: false } && m_isShown;

    public abstract Vector2 KeyboardOffsetMin { get; }
    public abstract Vector2 KeyboardOffsetMax { get; }
    public virtual UiRect MoveRoot => m_moveRoot;
    public virtual CanvasGroup CanvasGroup => m_canvasGroup;

    public abstract void Init(BaseLevelData levelData, SaveLevelData saveLevelData);
    public abstract void Deinit();
    public abstract void UpdateKeyboardButtons(bool forceUpdate);
    public abstract void SetInteractableKeysSymbol(bool isActive);
    public abstract void PlayLetterCompleted(string value, Action? endCallback = null);

    public virtual void ShowWidget() => Slide(s_shown, m_showDuration, m_showEase);

    public virtual void ShowWidgetImmediate()
    {
        // A slide still running would go on moving the root away from the place set next.
        m_visibleAnimationSequence?.Kill();
        MoveRoot.AnchoredPosition = s_shown;
    }

    public virtual void HideWidget() => Slide(s_hidden, m_hideDuration, m_hideEase);

    /// <summary>
    /// The id lets OnDestroyed stop this tween through Tweens.Kill, as no field holds it.
    /// </summary>
    public virtual void PlayCompleteLevelAnimation() => m_completeLevelMovementRoot.DOAnchorPos(m_completeLevelAnimationParameters).SetId(this);

    public virtual void InvokeEventClickedKeyboard(string symbol) => EventClickedKeyboardSymbol?.Invoke(symbol);

    public virtual void InvokeEventPreviousCellButtonClicked() => EventPreviousCellButtonClicked?.Invoke();

    public virtual void InvokeEventNextCellButtonClicked() => EventNextCellButtonClicked?.Invoke();

    protected override void OnAwake() => MoveRoot.AnchoredPosition = s_atFirst;

    protected override void OnDestroyed()
    {
        // The slide is given no id, so it is killed through its field, and the tweens that carry
        // one by the next call.
        m_visibleAnimationSequence?.Kill();
        Tweens.Kill(this);
    }

    void Slide(Vector2 position, float duration, TweenEase ease)
    {
        // Only one slide may drive the root: hiding halfway through a show starts from where the
        // keys are by then.
        m_visibleAnimationSequence?.Kill();
        // Holds the direction and not the arrival, so that IsArriving is false during a slide out.
        m_isShown = position == s_shown;
        m_visibleAnimationSequence = new Sequence().Append(MoveRoot.MoveTo(position, duration).SetEase(ease));
    }
}
