/*
 * Pairs a source's id with the id of a range inside it, so two identities are equal only when both
 * halves match.
 */
namespace Halvane;

/// <summary>Names a range in the whole program, through edits and new parses.</summary>
public readonly record struct RangeIdentity
{
    public RangeIdentity(RangeSourceId source, RangeId range)
    {
        if (!source.IsValid) throw new ArgumentException("Source identity is invalid.", nameof(source));
        if (!range.IsValid) throw new ArgumentException("Range identity is invalid.", nameof(range));
        Source = source;
        Range = range;
    }

    public RangeSourceId Source { get; }
    public RangeId Range { get; }

    /// <summary>
    /// A default value never ran the constructor's checks, so both halves are tested here.
    /// </summary>
    public bool IsValid => Source.IsValid && Range.IsValid;

    public override string ToString() => IsValid ? $"{Source}:{Range}" : "Invalid";
}
