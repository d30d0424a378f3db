using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>What is done to a text and where: a modifier and a source of ranges. Without a source it is done to the whole text.</summary>
public sealed partial class Style : IModifierChangeSink, IRangeSourceChangeSink
{
    [StateProperty(nameof(ApplyModifierChange), Validator = nameof(ValidateModifier), Owned = true)] BaseModifier? modifier;
    [StateProperty(nameof(ApplySourceChange), Validator = nameof(ValidateSource), Owned = true)] RangeSource? source;

    /// <summary>The modifier's parameter for the whole text.</summary>
    [StateProperty(nameof(PublishValue))] string? defaultParameter;

    [StateField(nameof(PublishStructure))] bool disabled;

    WholeTextRangeSource? wholeTextSource;

    /// <summary>A disabled style keeps its settings but has no effect.</summary>
    public bool Enabled
    {
        get => !disabled;
        set => SetDisabledState(!value);
    }

    public IStyleChangeSink? ChangeSink { get; private set; }

    internal RangeSource EffectiveSource =>
        source ?? (wholeTextSource ??= new(FormattableString.Invariant($"whole:{RuntimeHelpers.GetHashCode(this):X8}")));

    /// <summary>The style does something: it has a modifier, or its markup has an effect of its own.</summary>
    public bool IsValid => modifier is not null || source is ParseRule { IsStandalone: true };

    public static Style WholeText(BaseModifier modifier, string? parameter = null)
    {
        ArgumentNullException.ThrowIfNull(modifier);
        return new() { Modifier = modifier, DefaultParameter = parameter };
    }

    /// <summary>For the code points of the text as it is shown, from one place up to another: see <see cref="GlyphoraBase.ToSnapshot"/>.</summary>
    public static Style Range(BaseModifier modifier, int start, int end, string? parameter = null)
    {
        ArgumentNullException.ThrowIfNull(modifier);
        return new() { Modifier = modifier, Source = new FixedRangeSource(start, end, parameter) };
    }

    /// <summary>
    /// For many places at once: a style for each would take a second for a thousand. They stay at their numbers when the text changes: those of a
    /// <see cref="MutableRangeSource"/> go along with their words.
    /// </summary>
    public static Style Ranges(BaseModifier modifier, IEnumerable<TextRange> places) => FromSource(new FixedRangeSource(places), modifier);

    public static Style FromSource(RangeSource source, BaseModifier modifier)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(modifier);
        return new() { Source = source, Modifier = modifier };
    }

    /// <summary>For what stands between a tag and its end. That of a <see cref="SpriteModifier"/> or an <see cref="ObjModifier"/> puts in a thing, and has no end.</summary>
    public static Style Tag(BaseModifier modifier, string tagName, string? defaultParameter = null)
    {
        ArgumentNullException.ThrowIfNull(modifier);
        if (string.IsNullOrEmpty(tagName)) throw new ArgumentException("tagName must be non-empty", nameof(tagName));
        var rule = modifier.IsSingleThing ? new InlineTagRule(tagName) : new TagRule(tagName);
        rule.DefaultParameter = defaultParameter;
        return new() { Modifier = modifier, Source = rule };
    }

    /// <summary>Tells another one of changes; without anybody to tell, the style doesn't listen to its parts.</summary>
    public void SetChangeSink(IStyleChangeSink? sink)
    {
        if (ChangeSink == sink) return;
        if (sink is not null)
        {
            ValidateModifier(modifier);
            ValidateSource(source);
        }
        modifier?.SetChangeSink(null);
        Unbind(source);
        ChangeSink = sink;
        if (sink is null) return;
        modifier?.SetChangeSink(this);
        source?.SetChangeSink(this);
    }

    public void MarkModifierChanged(BaseModifier modifier, GlyphoraDirty flags, IStateMemberReplay? source, StateMember member, bool structural) =>
        Publish(modifier, null, flags, source, member, structural);

    void IRangeSourceChangeSink.MarkRangeSourceChanged(RangeSource source) =>
        Publish(null, source, GlyphoraDirty.Text, null, default, structural: true);

    /// <summary>Checks styles that are to be used together: none may share a modifier or a source with another.</summary>
    public static void ValidateCollection(in StateListMutation<Style> styles)
    {
        var modifiers = new BaseModifier?[styles.Count];
        var sources = new RangeSource?[styles.Count];
        for (var i = 0; i < modifiers.Length; i++)
        {
            (modifiers[i], sources[i]) = (styles[i].modifier, styles[i].source);
            ValidateModifier(modifiers[i]);
        }
        ModifierGraphValidator.ThrowIfInvalidTopology(modifiers, ownedOnly: true);
        RangeSource.ValidateGraphs(sources);
    }

    public static void ValidateCollection(IReadOnlyList<Style> styles, string name)
    {
        StateListRules.ValidateReferences(styles, allowNullItems: false, allowDuplicateReferences: false, name);
        ValidateCollection(StateListMutation<Style>.CreateReplacement(styles));
    }

    static void ValidateModifier(BaseModifier? candidate) => ModifierGraphValidator.ThrowIfInvalidTopology(candidate);
    static void ValidateSource(RangeSource? candidate) => RangeSource.ValidateGraph(candidate);

    void ApplyModifierChange(StateMember member, BaseModifier? previous, BaseModifier? current)
    {
        if (previous?.ChangeSink == this) previous.SetChangeSink(null);
        current?.SetChangeSink(ChangeSink is null ? null : this);
        Publish(current, null, GlyphoraDirty.Text, this, member, structural: true);
    }

    void ApplySourceChange(StateMember member, RangeSource? previous, RangeSource? current)
    {
        Unbind(previous);
        if (ChangeSink is not null) current?.SetChangeSink(this);
        Publish(null, current, GlyphoraDirty.Text, this, member, structural: true);
    }

    void Unbind(RangeSource? left)
    {
        if (left?.ChangeSink == this) left.SetChangeSink(null);
    }

    void PublishValue(StateMember member) => Publish(null, null, GlyphoraDirty.Text, this, member, structural: false);
    void PublishStructure(StateMember member) => Publish(null, null, GlyphoraDirty.Text, this, member, structural: true);

    void Publish(BaseModifier? modifier, RangeSource? source, GlyphoraDirty flags, IStateMemberReplay? state, StateMember member, bool structural) =>
        ChangeSink?.MarkStyleChanged(new(StateChangeKind.Value, this, modifier, source, flags, state, member, structural));
}
