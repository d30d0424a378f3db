/*
 * Offers its keyboard configuration to the editor while enabled, by answering requests through
 * KeyboardResolver. Enabling, disabling and replacing or editing the configuration are each
 * reported, the last two through the change callback that this behavior keeps on the configuration
 * it holds.
 */
namespace Halvane;

/// <summary>Its keyboard goes before the one that a filter would like.</summary>
[TypeGroup("Native", 4), TypeDescription("Native soft-keyboard traits: layout, return key, autofill, smart features")]
public sealed partial class NativeKeyboardBehavior : InputBehavior
{
    [StateProperty(nameof(ApplyKeyboardChange), Owned = true)] NativeKeyboardConfig keyboard = new();

    public NativeKeyboardBehavior() => StateOwnership.Initialize(this);

    /// <summary>
    /// Applies a change made inside the authored behavior's configuration to this one's own; false
    /// if the source is some other object.
    /// </summary>
    protected internal override bool ReplayNestedStateMember(InputBehavior authoredBehavior, IStateMemberReplay source, StateMember member) =>
        authoredBehavior is NativeKeyboardBehavior authored && source == authored.keyboard
        && ((IStateMemberReplay)keyboard).ReplayStateMember(source, member);

    protected override void OnChangeSinkChanged(IInputBehaviorChangeSink? previous, IInputBehaviorChangeSink? current) => ListenToKeyboard();

    protected override void OnEnable()
    {
        Editable.KeyboardResolver.Subscribe(Resolve);
        InvalidateInputSessionConfiguration();
    }

    protected override void OnDisable()
    {
        Editable.KeyboardResolver.Unsubscribe(Resolve);
        InvalidateInputSessionConfiguration();
    }

    void Resolve(ref KeyboardRequest request) => request.config = keyboard;

    void ListenToKeyboard() => keyboard.SetChangeCallback(HasChangeSink ? NotifyNestedChanged : null);

    void ApplyKeyboardChange(NativeKeyboardConfig? previous, ref NativeKeyboardConfig current)
    {
        // A null assignment becomes a fresh configuration, so Resolve and ListenToKeyboard need no
        // null check.
        current ??= new();
        // Clears the callback only if it is still this behavior's, and does so before
        // ListenToKeyboard, which sets it again should both be the same object.
        if (previous?.HasChangeCallback(NotifyNestedChanged) == true) previous.SetChangeCallback(null);
        ListenToKeyboard();
        NotifyStructureChanged(Members.Keyboard);
    }
}
