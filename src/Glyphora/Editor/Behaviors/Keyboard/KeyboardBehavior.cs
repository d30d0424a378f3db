/*
 * Turns the focus events of the editor and the shared native keyboard event into hooks for derived
 * behaviors. Gaining the focus subscribes to keyboard events and frame ticks; losing it drops the
 * keyboard events at once, while ticks go on for as long as IsAnimating holds. The routing flag is
 * true between the two and keeps a repeated focus event from subscribing twice. Disabling while
 * focused or animating runs the same path as losing the focus, then stops the ticks in any case.
 */
namespace Halvane;

/// <summary>Hears what a keyboard on the screen does while its editor has the focus.</summary>
public abstract class KeyboardBehavior : InputBehavior
{
    bool routing;

    /// <summary>It is being disabled: there is no time left for an animation.</summary>
    protected bool IsTearingDown { get; private set; }

    /// <summary>While this holds, updates go on also without the focus.</summary>
    protected virtual bool IsAnimating => false;

    protected virtual void OnFocusGained() { }
    protected virtual void OnFocusLost() { }
    protected virtual void OnKeyboardWillShow(in KeyboardEvent report) { }
    protected virtual void OnKeyboardAnimationProgress(in KeyboardEvent report) { }
    protected virtual void OnKeyboardDidShow(in KeyboardEvent report) { }
    protected virtual void OnKeyboardWillHide(in KeyboardEvent report) { }
    protected virtual void OnKeyboardDidHide(in KeyboardEvent report) { }
    protected virtual void OnKeyboardWillChangeFrame(in KeyboardEvent report) { }
    protected virtual void OnKeyboardUpdate(float deltaTime) { }

    protected override void OnEnable()
    {
        Editable.Focused += HandleFocusGained;
        Editable.Defocused += HandleEditingEnded;
        // An editor that already has the focus raised its event before this subscription, so
        // routing starts here.
        if (Editable.IsActive) HandleFocusGained();
    }

    protected override void OnDisable()
    {
        // Has to be set before HandleFocusLost, so that OnFocusLost can jump to its end state
        // instead of starting an animation.
        IsTearingDown = true;
        Editable.Focused -= HandleFocusGained;
        Editable.Defocused -= HandleEditingEnded;
        // What is still on its way back from the last focus has to arrive now.
        if (routing || IsAnimating) HandleFocusLost();
        SetTicking(false);
        IsTearingDown = false;
    }

    void HandleFocusGained()
    {
        if (routing || !IsEnabled) return;
        routing = true;
        GlyphoraNativeInput.KeyboardChanged += OnKeyboardEvent;
        SetTicking(true);
        OnFocusGained();
        // For a keyboard that is already up, a report is made from its present area. Only phase
        // and area are set, so it brings no timing of its own.
        if (GlyphoraNativeInput.IsKeyboardVisible)
            OnKeyboardWillChangeFrame(new() { phase = KeyboardEventPhase.WillChangeFrame, area = GlyphoraNativeInput.KeyboardArea });
    }

    void HandleEditingEnded(EditingEndReason reason)
    {
        if (routing) HandleFocusLost();
    }

    void HandleFocusLost()
    {
        routing = false;
        GlyphoraNativeInput.KeyboardChanged -= OnKeyboardEvent;
        OnFocusLost();
        // Asked after OnFocusLost, which may have just started an animation back; Tick then
        // unsubscribes once that ends.
        SetTicking(IsAnimating);
    }

    void SetTicking(bool ticks)
    {
        // Removing first keeps Tick subscribed at most once, however often ticking is turned on.
        Editable.FrameTicked -= Tick;
        if (ticks) Editable.FrameTicked += Tick;
    }

    void Tick(float deltaTime)
    {
        OnKeyboardUpdate(deltaTime);
        if (!routing && !IsAnimating) SetTicking(false);
    }

    void OnKeyboardEvent(KeyboardEvent report)
    {
        switch (report.phase)
        {
            case KeyboardEventPhase.WillShow: OnKeyboardWillShow(report); break;
            case KeyboardEventPhase.AnimationProgress: OnKeyboardAnimationProgress(report); break;
            case KeyboardEventPhase.DidShow: OnKeyboardDidShow(report); break;
            case KeyboardEventPhase.WillHide: OnKeyboardWillHide(report); break;
            case KeyboardEventPhase.DidHide: OnKeyboardDidHide(report); break;
            case KeyboardEventPhase.WillChangeFrame: OnKeyboardWillChangeFrame(report); break;
        }
    }
}
