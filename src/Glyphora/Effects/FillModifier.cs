namespace Halvane;

/// <summary>
/// Where glyphs have a fill, all their layers lie in the order of the styles: a shadow that is to be under the glyphs comes before it.
/// </summary>
[GenerateParameters]
[TypeGroup("Appearance", 1), TypeDescription("Fills the glyph interior with a colour, gradient, or texture.")]
public sealed partial class FillModifier : PaintLayerModifier
{
    /// <summary>Colour or named swatch of the fill; Default paints white.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter(Descriptor = false), Essential]
    [Variant("Default|Color=color:#FFFFFFFF|Swatch=enum:@paints", Discriminator = nameof(PaintRef.kind))] PaintRef paint;

    /// <summary>Softness of the fill edge; 0 keeps it crisp. 1em is half of the font size.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em")] UnitValue softness = UnitValue.Em(0);

    /// <summary>How far the fill grows outward past the glyph outline; a negative length makes it thinner. 1em is half of the font size.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em"), Essential] UnitValue dilate = UnitValue.Em(0);

    public override bool ClaimsFill => true;

    protected override PaintRef PaintField => paint;
    protected override CoverageMode CoverageModeValue => CoverageMode.Fill;
    protected override bool ClaimsBase => true;

    protected override LayerGeometry ParseExtra(ref ParameterReader reader, in RangeApplyContext context) =>
        new(Softness: Param.Softness.ResolveNext(ref reader, this, context), P0: Param.Dilate.ResolveNext(ref reader, this, context));
}
