/*
 * Holds the settings of a highlight and turns them into the values for one range. Resolve walks
 * the range's parameters in a fixed order, using the fields here as the fallbacks it hands to each
 * parse, and lets an owning modifier adjust each result. Lengths leave it in pixels, while
 * projection, blend and spread are applied to the paint that the caller resolved beforehand.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>How a highlight looks. Markup sets the parameters in this order.</summary>
[StateSource]
public sealed partial class HighlightPresentation : IHasPaintProvider
{
    /// <summary>
    /// The Color variant of the paint parameter writes the same value in hex, so keep the two in
    /// step: 33 is 51, 80 is 128, FF is 255 and 66 is 102, an alpha of 0.4.
    /// </summary>
    public static readonly Color32 DefaultColor = new(51, 128, 255, 102);

    [StateProperty, StateLink, TypeSelector] IPaintProvider? provider = new GlobalSettingsPaintProvider();
    /// <summary>
    /// Resolve doesn't read this one: the caller consumes the paint first and passes in the result.
    /// </summary>
    [StateProperty, Parameter(Descriptor = false), Essential]
    [Variant("Default|Color=color:#3380FF66|Swatch=enum:@paints", Discriminator = nameof(PaintRef.kind))] PaintRef paint = PaintRef.Solid(DefaultColor);
    [StateProperty, Parameter] GeometryMapping geometryMapping = GeometryMapping.Range;
    [StateProperty, Parameter] RangePaintMapping paintMapping;

    // How a gradient or a texture lies. Inherit and NaN use the swatch's value.
    [StateProperty, Parameter, Inheritable] PaintProjectionKind shape = PaintProjectionKind.Inherit;
    [StateProperty, Parameter, Inheritable] PaintFit fit = PaintFit.Inherit;
    [StateProperty, Parameter, Inheritable] float angle = float.NaN;
    [StateProperty, Parameter, Inheritable(1)] float scale = float.NaN;
    [StateProperty, Parameter, Inheritable] Vector2 paintOffset = new(float.NaN);

    [StateProperty, Parameter] RangeHeight height;
    [StateProperty, Parameter, Unit("px|em"), Essential] UnitVector2 padding = new(default, UnitKind.Em);
    [StateProperty, Parameter, Unit("px|em"), Essential] UnitValue cornerRadius = UnitValue.Em(0);

    /// <summary>Edges of neighbouring lines that are closer than this become one. Negative takes the corner radius.</summary>
    [StateProperty, Parameter, Unit("px|em")] UnitValue mergeThreshold = UnitValue.Em(0);

    [StateProperty, Parameter] RangeDecorationOrder order;
    [StateProperty, Parameter] Color32 tint = TextPaint.White;
    [StateProperty, Parameter, Inheritable] LayerBlend blend = LayerBlend.Inherit;
    [StateProperty, Parameter, Inheritable] PaintSpread spread = PaintSpread.Inherit;

    public IPaintProvider? PaintProvider => provider;

    /// <summary>
    /// The negative threshold makes Resolve use the corner radius, so edges merge by 0 until a
    /// radius is set, and then by that radius.
    /// </summary>
    public static HighlightPresentation SelectionDefault() => new() { mergeThreshold = UnitValue.Em(-1), height = RangeHeight.LineAdvance };

    /// <summary>The look on one range.</summary>
    /// <param name="reader">The range's parameters, after the paint.</param>
    /// <param name="resolvedPaint">That paint.</param>
    /// <param name="emSize">The text's font size.</param>
    /// <param name="owner">The modifier whose parameters rules may have shares in.</param>
    /// <param name="identity">The range, to those rules.</param>
    /// <param name="segment">Its piece.</param>
    public ResolvedHighlightPresentation Resolve(
        ref ParameterReader reader, TextPaint resolvedPaint, float emSize,
        HighlightModifier? owner = null, RangeIdentity identity = default, RangeSegmentId segment = default)
    {
        var geometry = Next(ref reader, HighlightModifier.Param.GeometryMapping, geometryMapping);
        // Arguments are evaluated from left to right, so their order here is the order in which
        // tokens are read. Swapping two of them would give each the other's token.
        resolvedPaint.ApplyProjection(
            ToPaintMapping(geometry, Next(ref reader, HighlightModifier.Param.PaintMapping, paintMapping)),
            Next(ref reader, HighlightModifier.Param.Shape, shape), Next(ref reader, HighlightModifier.Param.Fit, fit),
            Next(ref reader, HighlightModifier.Param.Angle, angle), Next(ref reader, HighlightModifier.Param.Scale, scale),
            Next(ref reader, HighlightModifier.Param.PaintOffset, paintOffset));
        var figureHeight = Next(ref reader, HighlightModifier.Param.Height, height);
        var room = Next(ref reader, HighlightModifier.Param.Padding, padding);
        // A negative radius becomes 0 here, before the merge threshold may fall back to it.
        var radius = Math.Max(Next(ref reader, HighlightModifier.Param.CornerRadius, cornerRadius).ResolvePx(emSize), 0);
        var merge = Next(ref reader, HighlightModifier.Param.MergeThreshold, mergeThreshold).ResolvePx(emSize);
        var side = Next(ref reader, HighlightModifier.Param.Order, order);
        var color = Next(ref reader, HighlightModifier.Param.Tint, tint);
        resolvedPaint.ApplyBlend(Next(ref reader, HighlightModifier.Param.Blend, blend));
        resolvedPaint.ApplySpread(Next(ref reader, HighlightModifier.Param.Spread, spread));
        // Both padding axes share one unit, so one factor scales them: (0.5, 0.25) em at size 20
        // gives (10, 5) pixels. With a radius of 5, a threshold of -20 becomes 5, while 0 stays 0.
        return new(resolvedPaint, geometry, figureHeight, room.value * UnitValue.ResolvePx(1, room.unit, emSize), radius, merge < 0 ? radius : merge, side, color);

        T Next<T>(ref ParameterReader reader, ParameterDescriptor<HighlightModifier, T> parameter, T own)
        {
            // The success flag is dropped, so value goes on whether or not a token was parsed.
            parameter.TryParseNext(ref reader, own, out var value);
            // Without an owner there are no rules to ask, and identity and segment go unused.
            return owner is null ? value : parameter.ApplyOwned(owner, identity, segment, value);
        }
    }

    /// <summary>
    /// An explicit mapping wins over the geometry, which counts only under InheritGeometry: Line
    /// with Glyph geometry gives Line, InheritGeometry with Glyph geometry gives Glyph. Pairs
    /// without an arm of their own end as Range.
    /// </summary>
    public static PaintMapping ToPaintMapping(GeometryMapping geometry, RangePaintMapping mapping) => (mapping, geometry) switch
    {
        (RangePaintMapping.TextBlock, _) => Halvane.PaintMapping.Block,
        (RangePaintMapping.Glyph, _) or (RangePaintMapping.InheritGeometry, GeometryMapping.Glyph) => Halvane.PaintMapping.Glyph,
        (RangePaintMapping.Line, _) or (RangePaintMapping.InheritGeometry, GeometryMapping.Line) => Halvane.PaintMapping.Line,
        _ => Halvane.PaintMapping.Range,
    };
}
