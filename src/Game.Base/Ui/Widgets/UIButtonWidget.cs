/*
 * Turns pointer events and clicks of an engine button into states, callbacks and vibration.
 * Presses, releases, shows and hides go through SwitchState, which only stores the state here and
 * is overridden by widgets that react to it. Clicks come separately from m_targetButton, connected
 * in OnAwake and disconnected in OnDestroyed, and do not change the state.
 */
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Ui.Widgets;

public enum EUIButtonState
{
    None = -1,
    Idle = 0,
    PressDown = 1,
    PressUp = 2,
    Show = 3,
    Hide = 4,
}

/// <summary>What every button of the game does beyond being pressed: it clicks, tells its listeners, and can be shown and hidden.</summary>
public class UIButtonWidget : UiComponent, IPointerDownHandler, IPointerUpHandler
{
    [Wired] internal Button m_targetButton = null!;
    internal Glyphora? m_buttonText;
    internal CanvasGroup? m_canvasGroup;
    /// <summary>Laid out anew whenever the text changes.</summary>
    internal ManualLayoutItem? m_layoutGroup;
    /// <summary>
    /// The two show flags are independent: with both set, OnStart and OnEnabled each call
    /// ShowWidget.
    /// </summary>
    internal bool m_showAtStart = true, m_showAtEnable, m_needVibration = true, m_rebuildTransformsAtEnable;

    readonly Subject<Unit> m_eventButtonClick = new();
    Action? m_onClick;

    public event Action? PointerDown, PointerUp;

    /// <summary>Tells every click that was accepted.</summary>
    public Observable<Unit> EventButtonClick => m_eventButtonClick;

    public virtual bool Interactable { get => m_targetButton.IsInteractable; set => m_targetButton.IsInteractable = value; }

    /// <summary>
    /// Starts at None so that the first real state counts as a change for UIAnimatedButtonWidget,
    /// which ignores repeated ones.
    /// </summary>
    protected EUIButtonState CurrentState { get; private set; } = EUIButtonState.None;

    /// <summary>Ends with the widget.</summary>
    protected CompositeDisposable LifeTimeDisposables { get; } = [];

    /// <summary>Ends whenever the widget is disabled.</summary>
    protected CompositeDisposable EnabledLifeTimeDisposables { get; } = [];

    [Inject(Optional = true)] protected VibrationController? VibrationController { get; private set; }

    public void AddListener(Action action) => m_onClick += action;

    public void RemoveListener(Action action) => m_onClick -= action;

    public virtual void ShowWidget() => InternalShow();

    public virtual void HideWidget() => SwitchState(EUIButtonState.Hide);

    /// <summary>For one that has done its work, such as opening a chest.</summary>
    public void Retire()
    {
        // From here on Button_OnClick and OnPointerDown return early, however long the vanishing
        // takes.
        Interactable = false;
        Node.Vanish();
    }

    public virtual void SetText(string text)
    {
        // Without a text the layout is left alone too.
        if (m_buttonText is null) return;
        m_buttonText.SetText(text);
        RecalculateLayout();
    }

    public void SetFade(float alpha) => m_canvasGroup?.Alpha = alpha;

    public virtual void RecalculateLayout() => m_layoutGroup?.Recalculate();

    public void PlayTapVibrationFeedback() => VibrationController?.PlayVibration(VibrationTrigger.ButtonTap);

    public virtual void OnPointerDown(PointerEventData data)
    {
        if (data.Button != PointerButton.Primary || !Interactable) return;
        SwitchState(EUIButtonState.PressDown);
        PointerDown?.Invoke();
    }

    public virtual void OnPointerUp(PointerEventData data)
    {
        // One that was disabled while it was held comes up again, too.
        if (data.Button != PointerButton.Primary || !Interactable && CurrentState != EUIButtonState.PressDown) return;
        SwitchState(EUIButtonState.PressUp);
        // A button disabled while held gets this far and enters PressUp, but its listeners are not
        // told.
        if (Interactable) PointerUp?.Invoke();
    }

    protected virtual void Button_OnClick()
    {
        if (!Interactable) return;
        m_onClick?.Invoke();
        // Interactable is checked once at the top, so a click is still told here when one of the
        // listeners above has just disabled the button.
        m_eventButtonClick.OnNext(default);
        if (m_needVibration) PlayTapVibrationFeedback();
    }

    protected virtual void InternalShow()
    {
        // The layout is settled first, so that a show movement started by SwitchState begins from
        // the final arrangement.
        RecalculateLayout();
        SwitchState(EUIButtonState.Show);
    }

    /// <summary>
    /// Accepts a repeated state; a derived widget that wants to skip repeats must do so before
    /// calling this.
    /// </summary>
    protected virtual void SwitchState(EUIButtonState state) => CurrentState = state;

    protected override void OnAwake() => m_targetButton.Clicked += Button_OnClick;

    protected override void OnStart()
    {
        if (m_showAtStart) ShowWidget();
    }

    protected override void OnEnabled()
    {
        if (m_showAtEnable) ShowWidget();
        if (m_rebuildTransformsAtEnable) RebuildInNextFrame().Forget();
    }

    /// <summary>
    /// Clear ends what was collected but keeps the collection usable for the next enabling, whereas
    /// after Dispose anything added would end at once.
    /// </summary>
    protected override void OnDisabled() => EnabledLifeTimeDisposables.Clear();

    protected override void OnDestroyed()
    {
        m_targetButton.Clicked -= Button_OnClick;
        LifeTimeDisposables.Dispose();
        EnabledLifeTimeDisposables.Dispose();
        m_eventButtonClick.Dispose();
    }

    async Task RebuildInNextFrame()
    {
        // The wait is bound to the widget's destruction and not to its disabling.
        await Wait.NextFrame(DestroyToken);
        RecalculateLayout();
    }
}
