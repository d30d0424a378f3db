/*
 * Decides through KeyResolver whether Enter, on the main keys or the keypad, submits or begins a
 * new line, and can give up the focus after a submit. Both subscriptions last only while the
 * behavior is enabled.
 */
namespace Halvane;

public enum SubmitKey
{
    /// <summary>With Shift it begins a new line.</summary>
    Enter,

    /// <summary>With Ctrl or Cmd; by itself it begins a new line.</summary>
    ModifierEnter,
}

[TypeGroup("Keys", 3), TypeDescription("Bind Enter / Ctrl+Enter to submit instead of newline")]
public sealed partial class SubmitKeyBehavior : InputBehavior
{
    [StateProperty(nameof(NotifyChanged))] SubmitKey submit;
    [StateProperty(nameof(NotifyChanged))] bool keepFocusOnSubmit = true;

    protected override void OnEnable()
    {
        Editable.KeyResolver.Subscribe(Resolve);
        Editable.Submitted += OnSubmit;
    }

    protected override void OnDisable()
    {
        Editable.KeyResolver.Unsubscribe(Resolve);
        Editable.Submitted -= OnSubmit;
    }

    void Resolve(ref KeyResolve press)
    {
        // A press that an earlier resolver has given an action is left as it is.
        if (press is not { IsEnter: true, action: EditAction.None }) return;
        // With Enter, only Shift prevents submitting, so Ctrl+Enter submits too. With
        // ModifierEnter, Ctrl or Cmd is enough, and Shift changes nothing.
        var submits = submit is SubmitKey.Enter
            ? !press.modifiers.HasFlag(NativeModifiers.Shift)
            : (press.modifiers & (NativeModifiers.Ctrl | NativeModifiers.Cmd)) != 0;
        press.action = submits ? EditAction.Submit : EditAction.InsertNewline;
    }

    void OnSubmit(string text)
    {
        // Runs for each submit the editor raises, whichever way it was caused.
        if (!keepFocusOnSubmit) Owner?.RequestDefocusAfterSubmit();
    }
}
