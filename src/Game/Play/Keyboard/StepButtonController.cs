/*
 * Turns a press on an arrow into one step at once and further steps while it is held. Pointer
 * events lead to Press and Release, which can also be called directly. Press starts the Hold
 * routine, and m_isPressed keeps that routine going until Stop clears it. The two subclasses
 * differ in the controller event that Step raises, and without a controller a step does nothing.
 */
using System.Collections;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>An arrow of the keyboard. It steps when it is pressed, and goes on while it is held.</summary>
public abstract class StepButtonController : UiComponent, IPointerDownHandler, IPointerUpHandler
{
    const float FadedAlpha = 0.3f;

    internal float m_holdDuration = 0.15f, m_holdInterval = 0.15f, m_animationDuration = 0.11f;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Button m_button = null!;
    [Wired] internal Graphic m_iconImage = null!;
    internal Graphic? m_backImage;

    bool m_isPressed;
    Routine? m_holding;
    Sequence? m_animation;

    internal Button Button => m_button;

    protected IKeyboardController? KeyboardController { get; private set; }

    protected bool Interactable { get; private set; } = true;

    public void SetKeyboardController(IKeyboardController keyboardController) => KeyboardController = keyboardController;

    public void SetInteractable(bool isInteractable)
    {
        Interactable = m_canvasGroup.IsInteractable = m_button.IsInteractable = isInteractable;
        // Release returns early once the arrow is not interactable, so the hold has to end here or
        // it would go on stepping.
        if (!isInteractable) Stop();
    }

    public void SetFade(bool isFaded)
    {
        m_canvasGroup.Alpha = isFaded ? FadedAlpha : 1;
        // SetInteractable writes this flag too, so the later call decides it. The button's own
        // flag and Interactable stay as they are.
        m_canvasGroup.IsInteractable = !isFaded;
    }

    public void SetColors(Color icon, Color back)
    {
        m_iconImage.Color = icon;
        if (m_backImage is not null) m_backImage.Color = back;
    }

    public void OnPointerDown(PointerEventData data)
    {
        if (data.Button == PointerButton.Primary) Press();
    }

    public void OnPointerUp(PointerEventData data)
    {
        if (data.Button == PointerButton.Primary) Release();
    }

    internal void Press()
    {
        if (!Interactable || !m_button.CanInteract || m_isPressed) return;
        // Set before Step: if the step disables the arrow, Stop clears the flag again and the
        // routine started below ends at its first check.
        m_isPressed = true;
        Step();
        m_holding = StartRoutine(Hold());
    }

    internal void Release()
    {
        // A pointer that goes up without an accepted press gives no bounce.
        if (!Interactable || !m_isPressed) return;
        m_animation?.Kill();
        m_animation = TweenAnimations.BounceAnimation(Node, m_animationDuration);
        Stop();
    }

    protected abstract void Step();

    /// <summary>
    /// An arrow that is hidden while held may not see the pointer go up.
    /// </summary>
    protected override void OnDisabled() => Stop();

    protected override void OnDestroyed() => m_animation?.Kill();

    IEnumerator Hold()
    {
        // With the default times, an arrow held for half a second steps at about 0, 0.15, 0.3 and
        // 0.45 seconds: once from Press and three times from here.
        yield return m_holdDuration;
        while (m_isPressed)
        {
            Step();
            yield return m_holdInterval;
        }
    }

    void Stop()
    {
        m_isPressed = false;
        m_holding?.Stop();
    }
}

public sealed class PreviousCellButtonController : StepButtonController
{
    protected override void Step() => KeyboardController?.InvokeEventPreviousCellButtonClicked();
}

public sealed class NextCellButtonController : StepButtonController
{
    protected override void Step() => KeyboardController?.InvokeEventNextCellButtonClicked();
}
