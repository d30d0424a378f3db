namespace Halvane;

/// <summary>
/// One of the field's styles, by its type. With a <see cref="Parameter"/> or a <see cref="Tag"/> it is one of several, as a colour or a heading: it is on only
/// where the text has just that one, and takes the place of another. A button for it stays grey where the style's markup can't be put around words, as
/// that of a <see cref="CodeSpanRule"/>: see <see cref="ParseRule.CanWrap"/>.
/// </summary>
[TypeDescription("Apply a style on the component, by modifier")]
public sealed partial class ReferencedStyle : IFormatStyleSource, IModifierChangeSink
{
    /// <summary>Any modifier of the style's type. What it says besides, as a colour, has no effect: that is the <see cref="Parameter"/> or the <see cref="Tag"/>.</summary>
    [StateProperty(nameof(ApplyModifierChange), Validator = nameof(ValidateModifier), Owned = true)] BaseModifier? modifier;

    /// <summary>As in the tag: "red" for &lt;color=red&gt;. Of a link, just the address. Without one, the field's own style decides.</summary>
    [StateProperty(nameof(NotifyChanged))] string? parameter;

    /// <summary>Which style of the field is meant, where its headings have a tag each: "h2" for &lt;h2&gt;. Then there need be no <see cref="Modifier"/>.</summary>
    [StateProperty(nameof(NotifyChanged))] string? tag;

    Action? changed;

    public event Action? Changed
    {
        add => this.Listen(modifier, (changed += value) is not null);
        remove => this.Listen(modifier, (changed -= value) is not null);
    }

    public string? Label => modifier is null ? tag : TextCommand.SentenceCase(modifier.GetType().Name, "Modifier");

    bool IsOneOfSeveral => !string.IsNullOrEmpty(parameter) || !string.IsNullOrEmpty(tag) || modifier.IsHeading();

    public bool CanToggle(GlyphoraEditable editable) => !editable.IsSecret && Find(editable).Rule is not null;

    public bool IsActive(GlyphoraEditable editable)
    {
        var (exemplar, rule) = Find(editable);
        return IsOneOfSeveral ? editable.IsOneStyleActive(exemplar, rule, parameter) : editable.IsStyleActive(exemplar);
    }

    public bool Toggle(GlyphoraEditable editable)
    {
        var (exemplar, rule) = Find(editable);
        return IsOneOfSeveral ? editable.ToggleOneStyle(exemplar, rule, parameter) : editable.ToggleStyle(exemplar);
    }

    public bool Matches(IFormatStyleSource? other) => other is ReferencedStyle style && style.modifier?.GetType() == modifier?.GetType()
        && (style.parameter ?? "") == (parameter ?? "") && (style.tag ?? "") == (tag ?? "");

    (BaseModifier? Exemplar, ParseRule? Rule) Find(GlyphoraEditable editable)
    {
        if (string.IsNullOrEmpty(tag)) return (modifier, editable.TextComponent?.FindWrapRule(modifier));
        var named = editable.TextComponent?.GetStylesOfType<BaseModifier>().FirstOrDefault(style => style.Source is ParseRule { CanWrap: true } rule
            && tag.Equals(CompositeParseRule.FindLeaf<TagParseRule>(rule)?.TagName, StringComparison.OrdinalIgnoreCase));
        return (named?.Modifier, named?.Source as ParseRule);
    }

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
