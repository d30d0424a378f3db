namespace Halvane;

/// <summary>One range that a modifier applies to, in code points of the text without markup.</summary>
public readonly struct ModifierRange(
    BaseModifier? modifier, RangeIdentity identity, RangeSegmentId segment, TextRange range, string? primaryValue, RangeChannel? channel,
    in ModifierParameters parameters)
{
    public BaseModifier? Modifier { get; } = modifier;
    public RangeIdentity Identity { get; } = identity;
    public RangeSegmentId Segment { get; } = segment;
    public TextRange Range { get; } = range;

    /// <summary>A value that counts as a whole, as a link's address.</summary>
    public string? PrimaryValue { get; } = primaryValue;
    public RangeChannel? Channel { get; } = channel;
    public ModifierParameters Parameters { get; } = parameters;

    public string? Label => Parameters.Label;
    public bool IsValid => Modifier is not null && Identity.IsValid && Segment.IsValid;

    /// <summary>The words, lines or other units of the range.</summary>
    public TextUnitSequence Units(TextUnit unit) => new(RequireOwner(), unit, Range);

    public int CountUnits(TextUnit unit) => Units(unit).Count;

    /// <summary>Takes a share of a parameter on this range.</summary>
    public OwnedParameter<TValue> Own<TModifier, TValue>(
        ParameterDescriptor<TModifier, TValue> parameter, ParameterComposition composition = ParameterComposition.Replace, int priority = 0)
        where TModifier : BaseModifier
    {
        var modifier = RequireModifier(parameter);
        return GlyphoraRanges.For(RequireOwner()).Own(modifier, parameter, Identity, Segment, composition, priority);
    }

    /// <summary>The value that a parameter has on this range.</summary>
    public TValue Resolve<TModifier, TValue>(ParameterDescriptor<TModifier, TValue> parameter) where TModifier : BaseModifier
    {
        var modifier = RequireModifier(parameter);
        return parameter.ApplyOwned(modifier, Identity, Segment, parameter.CascadeFrom(modifier, Parameters));
    }

    public override string ToString() => IsValid ? $"{Modifier!.GetType().Name} [{Range.start}..{Range.End})" : "Invalid";

    TModifier RequireModifier<TModifier, TValue>(ParameterDescriptor<TModifier, TValue> parameter) where TModifier : BaseModifier
    {
        ArgumentNullException.ThrowIfNull(parameter);
        if (!IsValid) throw new InvalidOperationException("The range is not valid.");
        return Modifier as TModifier
            ?? throw new ArgumentException($"The range belongs to {Modifier!.GetType().Name}, not {typeof(TModifier).Name}.", nameof(parameter));
    }

    GlyphoraBase RequireOwner() =>
        Modifier?.Owner ?? throw new InvalidOperationException("The range's modifier is not attached to a text component.");
}
