namespace Halvane;

/// <summary>What a modifier keeps of a <see cref="RangeApplyContext"/> beyond the call.</summary>
public readonly record struct RangeApplyMemo(
    RangeIdentity Identity, RangeSegment Segment, RangeChannel? Channel, RangePayloadView Payload, RangeSource Source, TextRevision Revision,
    ModifierParameters Parameters, string? PrimaryValue)
{
    public RangeApplyContext ToContext() => new(in this);
}
