/*
 * Draws a background behind text ranges. A build reads the range's parameters in one pass: the
 * paint is resolved first, then HighlightPresentation.Resolve takes the rest from the same reader,
 * and the resulting style goes to a HighlightDecorationBuilder that writes the mesh. The look
 * lives in the presentation object, to which the public properties forward. Its Changed event
 * reports edits while the decoration is enabled, and replacing the object moves the subscription
 * along. The builder is made on the first build and reused until destruction.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Paints the ground of its ranges, as a marker pen does.</summary>
[GenerateParameters]
public sealed partial class HighlightModifier : BaseRangeDecorationModifier, IHasPaintProvider
{
    [StateProperty(nameof(ApplyPresentationChange), Validator = nameof(ValidatePresentation)), StateLink(nameof(OnPresentationStateChanged))]
    [ParameterContainer(Invalidate = nameof(InvalidateDecorationOutput))]
    HighlightPresentation presentation = new();

    HighlightDecorationBuilder? builder;

    public IPaintProvider? Provider { get => presentation.Provider; set => presentation.Provider = value; }
    public PaintRef Paint { get => presentation.Paint; set => presentation.Paint = value; }
    public GeometryMapping GeometryMapping { get => presentation.GeometryMapping; set => presentation.GeometryMapping = value; }
    public RangePaintMapping PaintMapping { get => presentation.PaintMapping; set => presentation.PaintMapping = value; }
    public PaintProjectionKind Shape { get => presentation.Shape; set => presentation.Shape = value; }
    public PaintFit Fit { get => presentation.Fit; set => presentation.Fit = value; }
    public float Angle { get => presentation.Angle; set => presentation.Angle = value; }
    public float Scale { get => presentation.Scale; set => presentation.Scale = value; }
    public Vector2 PaintOffset { get => presentation.PaintOffset; set => presentation.PaintOffset = value; }
    public RangeHeight Height { get => presentation.Height; set => presentation.Height = value; }
    public UnitVector2 Padding { get => presentation.Padding; set => presentation.Padding = value; }
    public UnitValue CornerRadius { get => presentation.CornerRadius; set => presentation.CornerRadius = value; }
    public UnitValue MergeThreshold { get => presentation.MergeThreshold; set => presentation.MergeThreshold = value; }
    public RangeDecorationOrder Order { get => presentation.Order; set => presentation.Order = value; }

    /// <summary>Multiplies the <see cref="Paint"/>, which is blue until another is set: <c>PaintRef.Solid(yellow)</c> is a yellow marker.</summary>
    public Color32 Tint { get => presentation.Tint; set => presentation.Tint = value; }
    public LayerBlend Blend { get => presentation.Blend; set => presentation.Blend = value; }

    IPaintProvider? IHasPaintProvider.PaintProvider => Provider;
    protected override IPaintProvider? DecorationPaintProvider => Provider;
    protected override bool RequiresExactVisualGlyphs => false;

    /// <summary>
    /// Shifts a place by what PassLeading reports for the leading parameter under the current
    /// provider: true keeps it, false lowers it by one, so 3 stays 3 or becomes 2.
    /// </summary>
    internal override int PlaceOfToken(int place, in ModifierParameters parameters)
    {
        var reader = parameters.GetReader();
        return PaintResolver.PassLeading(ref reader, Provider) ? place : place - 1;
    }

    protected override void OnDecorationEnable() => presentation.Changed += OnPresentationChanged;
    /// <summary>
    /// Detaches from the presentation held now, which is the subscribed one because
    /// ApplyPresentationChange moves the handler on a replacement.
    /// </summary>
    protected override void OnDecorationDisable() => presentation.Changed -= OnPresentationChanged;

    protected override void OnDecorationDestroy()
    {
        // Null when no build ever ran. Clearing the field lets a later build make a new builder
        // instead of using a disposed one.
        builder?.Dispose();
        builder = null;
    }

    protected override void OnBuildDecoration(in RangeDecorationContext context, ref RangeMeshWriter writer)
    {
        var reader = context.Parameters.GetReader();
        // Has to run before Resolve, which goes on from where this call leaves the reader.
        var (paint, rampRow) = ResolveDecorationPaintSource(ref reader, Paint, HighlightPresentation.DefaultColor);
        var (size, range) = (Owner!.CurrentFontSize, context.Segment.Range);
        var style = presentation.Resolve(ref reader, paint, size, this, context.Identity, context.Segment.Id);
        (builder ??= new()).Build(context.Geometry, range.start, range.End, size, style, rampRow, ref writer);
    }

    /// <summary>
    /// Null is refused because the forwarding properties and the event hooks use presentation
    /// without a check.
    /// </summary>
    static void ValidatePresentation(HighlightPresentation current) => ArgumentNullException.ThrowIfNull(current);

    void ApplyPresentationChange(HighlightPresentation previous, HighlightPresentation current)
    {
        if (IsInitialized)
        {
            // Without this, edits to the replaced object would still mark this modifier as
            // changed.
            previous.Changed -= OnPresentationChanged;
            current.Changed += OnPresentationChanged;
        }
        DecorationPresentationChanged();
    }

    void OnPresentationChanged(IStateChangeSource source, in StateChange change) => DecorationPresentationChanged();
    void OnPresentationStateChanged(IStateChangeSource source, in StateChange change) =>
        MarkNestedStateChanged(GlyphoraDirty.Mesh, source, change);
}
