/*
 * Pairs a key with a command and tells the owning behavior when either changes. The command is
 * observed only while there is an owner. Key and shift are reported as single members, whereas a
 * new command, or a change inside the present one, is reported as structural.
 */
namespace Halvane;

/// <summary>A key that, with Ctrl or what the platform has for it, runs a command.</summary>
public sealed partial class TextShortcut
{
    [StateProperty(nameof(NotifyMemberChanged))] NativeKeyCode key = NativeKeyCode.None;
    [StateProperty(nameof(NotifyMemberChanged))] bool shift;
    [StateProperty(nameof(ApplyCommandChange), Owned = true)] TextCommand? command;

    public TextFormattingBehavior? Owner { get; private set; }

    /// <summary>With any further modifier held, it is another shortcut.</summary>
    public bool Matches(NativeKeyCode pressed, NativeModifiers modifiers) => key is not NativeKeyCode.None && key == pressed
        && modifiers == (PlatformKeySemantics.PrimaryModifier | (shift ? NativeModifiers.Shift : NativeModifiers.None));

    internal void SetOwner(TextFormattingBehavior? owner)
    {
        // Setting the same owner again must not subscribe to the command twice.
        if (owner == Owner) return;
        // Unsubscribing before the owner changes and subscribing after it leaves one subscription
        // when the shortcut goes from one owner straight to another.
        if (Owner is not null) Unobserve(command);
        Owner = owner;
        if (Owner is not null) Observe(command);
    }

    void Observe(TextCommand? observed)
    {
        observed?.Changed += OnCommandChanged;
        observed?.NestedChanged += NotifyStructureChanged;
    }

    void Unobserve(TextCommand? observed)
    {
        observed?.Changed -= OnCommandChanged;
        observed?.NestedChanged -= NotifyStructureChanged;
    }

    void ApplyCommandChange(TextCommand? previous, TextCommand? current)
    {
        // Without an owner nothing is observed; SetOwner later subscribes to whatever command is
        // there then.
        if (Owner is null) return;
        Unobserve(previous);
        Observe(current);
        NotifyStructureChanged();
    }

    void OnCommandChanged(IStateChangeSource source, in StateChange change) => NotifyStructureChanged();
    void NotifyStructureChanged() => Owner?.OnShortcutStructureChanged();
    void NotifyMemberChanged(StateMember member) => Owner?.OnShortcutChanged(this, member);
}
