/*
 * Pairs a selector with a style and reports changes of either, or of the parameter, to a single
 * callback. SetChangeCallback turns the listening to both parts on or off, and a part set later
 * follows that state.
 */
namespace Halvane;

/// <summary>A style for the markup that an editor shows.</summary>
public sealed partial class ChromeRule : IModifierChangeSink
{
    [StateProperty(nameof(ApplySelectorChange), Owned = true)] IMarkupSelector? selector;
    [StateProperty(nameof(ApplyStyleChange), Validator = nameof(ValidateStyle), Owned = true)] BaseModifier? style;
    [StateProperty(nameof(NotifyChanged))] string? parameter;

    Action? changed;

    /// <summary>Who holds the rule hears of its changes, and of those of its parts.</summary>
    public void SetChangeCallback(Action? callback)
    {
        // A null callback never counts as the one held, so clearing runs through.
        if (HasChangeCallback(callback)) return;
        // Comes before anything changes, so an exception here leaves the old callback and
        // subscriptions in place.
        if (callback is not null) ValidateStyle(style);
        // Removed even when one callback replaces another, or NotifyChanged would be subscribed
        // twice.
        selector?.Changed -= NotifyChanged;
        changed = callback;
        if (changed is not null) selector?.Changed += NotifyChanged;
        this.Listen(style, changed is not null);
    }

    public bool HasChangeCallback(Action? callback) => changed is not null && changed == callback;

    void IModifierChangeSink.MarkModifierChanged(BaseModifier _, GlyphoraDirty flags, IStateMemberReplay? source, StateMember member, bool structural) =>
        NotifyChanged();

    static void ValidateStyle(BaseModifier? candidate) => OwnedModifier.Validate(candidate);

    void ApplySelectorChange(IMarkupSelector? previous, IMarkupSelector? current)
    {
        previous?.Changed -= NotifyChanged;
        // Without a callback the new selector isn't subscribed to until SetChangeCallback does it.
        if (changed is not null) current?.Changed += NotifyChanged;
        NotifyChanged();
    }

    void ApplyStyleChange(BaseModifier? previous, BaseModifier? current)
    {
        this.Listen(previous, false);
        this.Listen(current, changed is not null);
        NotifyChanged();
    }

    void NotifyChanged() => changed?.Invoke();
}
