namespace Halvane;

/// <summary>
/// All that a modifier may want to know about the range it is applied to. Lives only as long as the call: <see cref="Retain"/> makes what can be
/// kept.
/// </summary>
public readonly ref struct RangeApplyContext
{
    internal RangeApplyContext(scoped in RangeAttribution attribution, RangeSegment segment, ModifierParameters parameters)
    {
        if (!attribution.IsValid) throw new ArgumentException("Range attribution is invalid.", nameof(attribution));
        Memo = new(
            attribution.identity, segment, attribution.channel, new(attribution.payload), attribution.source!, attribution.revision, parameters,
            parameters.PrimaryValue);
    }

    internal RangeApplyContext(scoped in RangeApplyMemo memo) => Memo = memo;

    RangeApplyMemo Memo { get; }

    public RangeIdentity Identity => Memo.Identity;

    /// <summary>In code points of the text without markup.</summary>
    public RangeSegment Segment => Memo.Segment;

    /// <summary>
    /// The range for who looks at lines. A style of the whole text has a say in the empty line at its end, too: the caret that stands there would jump at the
    /// first letter.
    /// </summary>
    internal TextRange LineRange => Source is WholeTextRangeSource or FixedRangeSource { IsWholeText: true } ? new(0, int.MaxValue) : Segment.Range;

    public RangeChannel? Channel => Memo.Channel;
    public RangePayloadView Payload => Memo.Payload;
    public RangeSource Source => Memo.Source;
    public TextRevision Revision => Memo.Revision;
    public ModifierParameters Parameters => Memo.Parameters;

    /// <summary>A value that counts as a whole, as a link's address; null when the parameters are a list.</summary>
    public string? PrimaryValue => Memo.PrimaryValue;

    /// <summary>The same range with other parameters. The primary value stays.</summary>
    public RangeApplyContext WithParameters(ModifierParameters parameters) => new(Memo with { Parameters = parameters });

    public RangeApplyMemo Retain() => Memo;
}
