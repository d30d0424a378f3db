/*
 * Works out what the parameter is worth on one range, in two steps. First comes the cascade value,
 * parsed from the token at the parameter's place or else taken from the modifier itself; then
 * ApplyOwned lays the shares over it. Resolve, TryResolve and DescribeOn look the token up by its
 * place, while ResolveNext relies on the reader standing right before it. Bind and CreateDrive
 * make the objects through which rules and drives put their shares in.
 */
namespace Halvane;

partial class ParameterDescriptor<TModifier, TValue>
{
    /// <summary>The value on the range that the modifier is being applied to.</summary>
    public TValue Resolve(TModifier modifier, in RangeApplyContext context) =>
        ApplyOwned(modifier, context.Identity, context.Segment.Id, ResolveCascade(modifier, in context));

    /// <summary>The same for a modifier that reads its tokens one after the other: takes the next one.</summary>
    public TValue ResolveNext(ref ParameterReader reader, TModifier modifier, in RangeApplyContext context)
    {
        // The result can be ignored, since a failed parse leaves the modifier's own value in
        // value.
        TryParseNext(ref reader, ReadRoot(modifier), out var value);
        return ApplyOwned(modifier, context.Identity, context.Segment.Id, value);
    }

    /// <summary>Gets the value either way, and says whether anything sets it for this range.</summary>
    public bool TryResolve(TModifier modifier, in RangeApplyContext context, out TValue value)
    {
        var isSet = TryParseAt(modifier, context.Parameters, ReadRoot(modifier), out var parsed);
        value = ApplyOwned(modifier, context.Identity, context.Segment.Id, parsed);
        // A token that can't be parsed doesn't count as set, but a share on this segment does,
        // even without a token.
        return isSet || GlyphoraRanges.HasOwned(modifier.Owner, modifier, this, context.Identity, context.Segment.Id);
    }

    /// <summary>The value without the shares in it.</summary>
    public TValue ResolveCascade(TModifier modifier, in RangeApplyContext context) => CascadeFrom(modifier, context.Parameters);

    public TValue CascadeFrom(TModifier modifier, in ModifierParameters parameters)
    {
        TryParseAt(modifier, in parameters, getRoot(modifier), out var value);
        return value;
    }

    /// <summary>Puts the shares in the parameter on top of a value.</summary>
    public TValue ApplyOwned(TModifier modifier, RangeIdentity entity, RangeSegmentId segment, TValue cascade)
    {
        var value = GlyphoraRanges.ResolveFor(modifier.Owner, modifier, this, entity, segment, cascade);
        // Checked after the shares are in, so that a unit brought by a share is noticed too.
        if (units is not null) modifier.CheckUnit(Id, units, value switch { UnitValue number => number.unit, UnitVector2 vector => vector.unit, _ => default });
        return value;
    }

    /// <summary>
    /// Only a token that parses can match. The default! is a mere filler, so expecting 0 is false
    /// on a range without a token, and expecting null is always false.
    /// </summary>
    public override bool TokenMatches(BaseModifier? modifier, in ModifierParameters parameters, object? expected) =>
        expected is TValue wanted && TryParseAt(modifier, in parameters, default!, out var value) && ValueEquality<TValue>.Same(value, wanted);

    public override string? DescribeOn(in ModifierRange range) =>
        range.Modifier is TModifier modifier
            ? ApplyOwned(modifier, range.Identity, range.Segment, CascadeFrom(modifier, range.Parameters))?.ToString() ?? "null"
            : null;

    internal override IRangeRuleOutput Bind(GlyphoraRanges runtime, RangeRuleInstance instance, BaseModifier modifier, ParameterChange definition) =>
        new ParameterChangeOutput<TModifier, TValue>(runtime, instance, (TModifier)modifier, this, definition, Values.Read(definition.TargetValue));

    internal override IParameterDrive CreateDrive(
        in RangeQuery query, PropertyValue? from, PropertyValue? to, ParameterComposition composition, int priority)
    {
        var (start, end) = (Values.Read(from), Values.Read(to));
        return new ParameterDrive<TModifier, TValue>(query.Own(this, composition, priority), this, start, end);
    }

    bool TryParseAt(BaseModifier? modifier, in ModifierParameters parameters, TValue fallback, out TValue value)
    {
        value = fallback;
        var position = PlaceOn(modifier, parameters);
        if (position < 0) return false;
        var reader = parameters.GetReader();
        // Places count from 0: for position 2, two tokens are read and dropped and the third is
        // parsed. When the text ends before that, value keeps the fallback.
        for (var i = 0; i < position; i++)
            if (!reader.Next(out _)) return false;
        return TryParseNext(ref reader, fallback, out value);
    }

    internal bool TryParseNext(ref ParameterReader reader, TValue fallback, out TValue value)
    {
        if (tokenParser is null) return ops.TryParse(ref reader, fallback, out value);
        // An empty token never reaches the parser. The fallback is written again below because a
        // parser that fails has still assigned value.
        if (reader.Next(out var token) && !token.IsEmpty && tokenParser(token, out value)) return true;
        value = fallback;
        return false;
    }
}
