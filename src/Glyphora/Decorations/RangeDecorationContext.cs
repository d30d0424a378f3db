using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// A range that is to be decorated, and where it is seen, in the text's own space. Each answer holds until the next question.
/// </summary>
public readonly struct RangeDecorationContext
{
    readonly RangeApplyMemo range;

    internal RangeDecorationContext(RangeGeometryIndex geometry, in RangeApplyMemo range) => (Geometry, this.range) = (geometry, range);

    internal RangeGeometryIndex Geometry { get; }

    public RangeIdentity Identity => range.Identity;
    public RangeSegment Segment => range.Segment;
    public RangeChannel? Channel => range.Channel;
    public RangePayloadView Payload => range.Payload;
    public RangeSource Source => range.Source;
    public TextRevision Revision => range.Revision;
    public ModifierParameters Parameters => range.Parameters;

    public ReadOnlySpan<RangeVisualFragment> LineFragments(RangeHeight height) =>
        Geometry.GetLineFragments(Segment.Range.start, Segment.Range.End, height, componentLocal: true);

    public ReadOnlySpan<RangeVisualFragment> GlyphFragments(RangeHeight height) =>
        Geometry.GetGlyphFragments(Segment.Range.start, Segment.Range.End, height, componentLocal: true);

    /// <summary>Only for modifiers that require exact glyphs.</summary>
    public ReadOnlySpan<RangeVisualGlyph> VisualGlyphs() => Geometry.GetVisualGlyphs(Segment.Range.start, Segment.Range.End);

    public Rect TextBlockBounds(RangeHeight height) => Geometry.GetTextBlockBounds(height);
}
