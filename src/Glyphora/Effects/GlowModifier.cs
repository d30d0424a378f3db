namespace Halvane;

[GenerateParameters]
[TypeGroup("Appearance", 4), TypeDescription("Adds a soft glow halo around the glyph.")]
public partial class GlowModifier : PaintLayerModifier
{
    /// <summary>Colour or named swatch of the glow; Default is white.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter(Descriptor = false), Essential]
    [Variant("Default|Color=color:#FFFFFFFF|Swatch=enum:@paints", Discriminator = nameof(PaintRef.kind))] PaintRef paint;

    /// <summary>How far the glow halo extends and fades beyond the glyph outline. 1em is half of the font size.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em"), Essential] UnitValue radius = UnitValue.Em(0.3f);

    public override bool RendersBehindFill => true;

    protected override PaintRef PaintField => paint;
    protected override CoverageMode CoverageModeValue => CoverageMode.Shadow;
    protected override ColorGlyphPolicy DefaultColorGlyphPolicy => ColorGlyphPolicy.Apply;

    protected override LayerGeometry ParseExtra(ref ParameterReader reader, in RangeApplyContext context)
    {
        var reach = Param.Radius.ResolveNext(ref reader, this, context);
        return new(P0: reach, Softness: reach);
    }
}
