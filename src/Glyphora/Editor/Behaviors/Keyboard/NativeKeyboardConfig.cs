/*
 * Holds the keyboard settings of a field and tells one listener about each change. A changed
 * property runs NotifyChanged, which raises Version and then calls the callback with the member
 * concerned. Setting a property checks nothing here; Validate tests the settings together when
 * called and throws at the first bad one, in the order written.
 */
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>What a field asks of a keyboard on the screen. A platform passes over what it has no such thing for.</summary>
public sealed partial class NativeKeyboardConfig
{
    [StateProperty(nameof(NotifyChanged))] KeyboardType keyboardType;
    [StateProperty(nameof(NotifyChanged))] ReturnKeyType returnKeyType;
    [StateProperty(nameof(NotifyChanged))] AutoCapitalization autoCapitalization;
    [StateProperty(nameof(NotifyChanged))] AutoCorrection autoCorrection;
    [StateProperty(nameof(NotifyChanged))] SpellChecking spellChecking;
    [StateProperty(nameof(NotifyChanged))] AutofillHint autofillHint;

    // On iOS only.
    [StateProperty(nameof(NotifyChanged))] SmartFeatureMode smartQuotes;
    [StateProperty(nameof(NotifyChanged))] SmartFeatureMode smartDashes;
    [StateProperty(nameof(NotifyChanged))] SmartFeatureMode smartInsertDelete;
    [StateProperty(nameof(NotifyChanged))] bool enablesReturnKeyAutomatically;
    [StateProperty(nameof(NotifyChanged))] string? passwordRules;
    [StateProperty(nameof(NotifyChanged))] string? iOSKeyboardTypeOverride;
    [StateProperty(nameof(NotifyChanged))] string? iOSReturnKeyOverride;

    // On Android only.
    [StateProperty(nameof(NotifyChanged))] AndroidImeFlags imeFlags;

    /// <summary>
    /// One listener at most: setting another replaces it, and null disconnects it.
    /// </summary>
    NestedStateChangedHandler? changed;

    /// <summary>The number of changes so far.</summary>
    public int Version { get; private set; }

    public void SetChangeCallback(NestedStateChangedHandler? callback) => changed = callback;
    /// <summary>
    /// False for null even when no callback is set, so a true result means that this very listener
    /// is connected.
    /// </summary>
    public bool HasChangeCallback(NestedStateChangedHandler? callback) => changed is not null && changed == callback;

    /// <summary>Throws for the first setting that no platform would understand.</summary>
    public void Validate()
    {
        RequireDefined(keyboardType, "The keyboard type is undefined.");
        RequireDefined(returnKeyType, "The return-key type is undefined.");
        RequireDefined(autoCapitalization, "The capitalization mode is undefined.");
        RequireDefined(autoCorrection, "The autocorrection mode is undefined.");
        RequireDefined(spellChecking, "The spell-checking mode is undefined.");
        RequireDefined(autofillHint, "The autofill hint is undefined.");
        RequireDefined(smartQuotes, "The smart-quotes mode is undefined.");
        RequireDefined(smartDashes, "The smart-dashes mode is undefined.");
        RequireDefined(smartInsertDelete, "The smart insert-delete mode is undefined.");
        // Enum.IsDefined would refuse combined flags such as 3, so the bits are masked instead: 3
        // leaves 0 and passes, while 4 lies outside the mask, leaves 4 and throws.
        if ((imeFlags & ~(AndroidImeFlags.NoPersonalizedLearning | AndroidImeFlags.ForceAscii)) != 0)
            throw new ArgumentOutOfRangeException(nameof(imeFlags), imeFlags, "The Android IME flags contain undefined bits.");
        // These names must match one in the list, though upper and lower case don't matter;
        // "Twitter" passes as "twitter" does.
        RequireKnown(iOSKeyboardTypeOverride, ["namePhonePad", "twitter", "asciiCapableNumberPad"], "The iOS keyboard-type override is unknown.");
        RequireKnown(iOSReturnKeyOverride, ["google", "join", "route", "yahoo", "emergencyCall", "continue"], "The iOS return-key override is unknown.");
    }

    /// <summary>
    /// The compiler fills in name from the argument's expression, so the exception names the field,
    /// such as keyboardType, and not this method's parameter.
    /// </summary>
    static void RequireDefined<T>(T value, string message, [CallerArgumentExpression(nameof(value))] string name = "") where T : struct, Enum
    {
        if (!Enum.IsDefined(value)) throw new ArgumentOutOfRangeException(name, value, message);
    }

    /// <summary>
    /// Null or empty means no override and passes.
    /// </summary>
    static void RequireKnown(string? value, string[] known, string message, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (!string.IsNullOrEmpty(value) && !known.Contains(value, StringComparer.OrdinalIgnoreCase)) throw new ArgumentException(message, name);
    }

    void NotifyChanged(StateMember member)
    {
        // Counted before the callback runs, so a listener that reads Version sees the new number,
        // and the count goes up even with no listener.
        Version++;
        changed?.Invoke(this, member);
    }
}
