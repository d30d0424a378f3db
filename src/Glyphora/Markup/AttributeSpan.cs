namespace Halvane;

/// <summary>A part of the text with the modifier that applies to it. Once a text is parsed, the ends are places of the text as it is shown.</summary>
struct AttributeSpan
{
    public int start;
    public int end;

    /// <summary>Where it lies in a long text, also when it begins before the part that was parsed. Where markup's content ends is not known.</summary>
    public TextRange? place;
    public readonly BaseModifier? modifier;
    public readonly ModifierParameters parameters;
    public readonly RangeSource source;
    public readonly RangeChannel? channel;
    public readonly object? payload;
    public string? matchKey;
    public readonly RangePointAffinity pointAffinity;
    public readonly RangeTracking tracking;
    public RangeSegmentId segmentId;
    RangeId rangeId;
    TextRevision revision;

    public AttributeSpan(int start, int end, BaseModifier? modifier, in ModifierParameters parameters, RangeSource source,
        RangeChannel? channel = null, object? payload = null, string? matchKey = null,
        RangePointAffinity pointAffinity = RangePointAffinity.After, RangeTracking tracking = default)
    {
        ArgumentNullException.ThrowIfNull(source);
        (this.start, this.end, this.modifier, this.parameters) = (start, end, modifier, parameters);
        (this.source, this.channel, this.payload, this.matchKey) = (source, channel, payload, matchKey);
        (this.pointAffinity, this.tracking) = (pointAffinity, tracking.OrDefault);
    }

    /// <summary>A span whose range is known already.</summary>
    public AttributeSpan(int start, int end, BaseModifier? modifier, in ModifierParameters parameters, in RangeAttribution attribution,
        RangeSegmentId segmentId, RangePointAffinity pointAffinity, RangeTracking tracking)
        : this(start, end, modifier, parameters, RequireValid(attribution, nameof(attribution)).source!, attribution.channel, attribution.payload,
            null, pointAffinity, tracking) => (rangeId, revision, this.segmentId) = (attribution.identity.Range, attribution.revision, segmentId);

    public readonly bool HasAttribution => rangeId.IsValid;

    public readonly RangeAttribution Attribution => RangeAttribution.Restore(source, new(source.RuntimeId, rangeId), channel, payload, revision);

    /// <summary>What the markup says, laid over the defaults.</summary>
    public readonly string? parameter => parameters.ResolvedValue;

    public void AssignAttribution(in RangeAttribution value, RangeSegmentId valueSegmentId)
    {
        RequireValid(value, nameof(value));
        if (value.source != source || value.channel != channel || value.payload != payload)
            throw new InvalidOperationException("Range attribution does not belong to this span.");
        (rangeId, revision, segmentId, matchKey) = (value.identity.Range, value.revision, valueSegmentId, null);
    }

    static RangeAttribution RequireValid(in RangeAttribution attribution, string name) =>
        attribution.IsValid ? attribution : throw new ArgumentException("Range attribution is invalid.", name);

    public override readonly string ToString() => $"[{start}-{end}] {modifier?.GetType().Name ?? "null"}";
}
