using Zarnock.Engine;

namespace Halvane;

[GenerateParameters]
[TypeGroup("Appearance", 3), TypeColor("#B496FF"), TypeDescription("Adds a drop shadow behind the glyph.")]
public partial class ShadowModifier : PaintLayerModifier
{
    /// <summary>Colour or named swatch of the shadow; Default is half-transparent black.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter(Descriptor = false), Essential]
    [Variant("Default|Color=color:#00000080|Swatch=enum:@paints", Discriminator = nameof(PaintRef.kind))] PaintRef paint;

    /// <summary>Displacement of the shadow from the glyph, horizontally and vertically.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em"), Essential] UnitVector2 offset = new(new(0.1f, -0.1f), UnitKind.Em);

    /// <summary>Blur radius of the shadow; 0 keeps its edge crisp. 1em is half of the font size.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em"), Essential] UnitValue blur = UnitValue.Em(0.1f);

    /// <summary>Outward growth of the shadow beyond the glyph outline; a negative one makes it thinner. 1em is half of the font size.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em")] UnitValue spread = UnitValue.Em(0.1f);

    public override bool RendersBehindFill => true;

    protected override PaintRef PaintField => paint;
    protected override Color32 DefaultPaintColor => new(0, 0, 0, 128);
    protected override CoverageMode CoverageModeValue => CoverageMode.Shadow;
    protected override ColorGlyphPolicy DefaultColorGlyphPolicy => ColorGlyphPolicy.Apply;

    protected override LayerGeometry ParseExtra(ref ParameterReader reader, in RangeApplyContext context) => new(
        Offset: Param.Offset.ResolveNext(ref reader, this, context),
        Softness: Param.Blur.ResolveNext(ref reader, this, context),
        P0: Param.Spread.ResolveNext(ref reader, this, context));
}
