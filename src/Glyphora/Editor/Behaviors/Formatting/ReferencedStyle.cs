namespace Halvane;

[TypeDescription("Apply a style on the component, by modifier")]
public sealed partial class ReferencedStyle : IFormatStyleSource, IModifierChangeSink
{
    /// <summary>Any modifier of the style's type. What it says besides, as a colour, has no effect: that is the <see cref="Parameter"/>.</summary>
    [StateProperty(nameof(ApplyModifierChange), Validator = nameof(ValidateModifier), Owned = true)] BaseModifier? modifier;

    /// <summary>As in the tag: "red" for &lt;color=red&gt;. Without one, the field's own style decides.</summary>
    [StateProperty(nameof(NotifyChanged))] string? parameter;

    Action? changed;

    public event Action? Changed
    {
        add => this.Listen(modifier, (changed += value) is not null);
        remove => this.Listen(modifier, (changed -= value) is not null);
    }

    public string? Label => modifier is null ? null : TextCommand.SentenceCase(modifier.GetType().Name, "Modifier");

    public bool CanToggle(GlyphoraEditable editable) => !editable.IsSecret && editable.TextComponent?.ResolveWrapRule(modifier) is not null;
    public bool IsActive(GlyphoraEditable editable) => editable.IsStyleActive(modifier);
    public bool Toggle(GlyphoraEditable editable) => editable.ToggleStyle(modifier, parameter);

    public bool Matches(IFormatStyleSource? other) =>
        other is ReferencedStyle style && style.modifier?.GetType() == modifier?.GetType() && (style.parameter ?? "") == (parameter ?? "");

    void IModifierChangeSink.MarkModifierChanged(BaseModifier _, GlyphoraDirty flags, IStateMemberReplay? source, StateMember member, bool structural) =>
        NotifyChanged();

    static void ValidateModifier(BaseModifier? candidate) => OwnedModifier.Validate(candidate);

    void ApplyModifierChange(BaseModifier? previous, BaseModifier? current)
    {
        this.Listen(previous, false);
        this.Listen(current, changed is not null);
        NotifyChanged();
    }

    void NotifyChanged() => changed?.Invoke();
}
