using Zarnock.Engine;

namespace Halvane;

[GenerateParameters]
[TypeGroup("Appearance", 5), TypeDescription("Adds an inset shadow inside the glyph.")]
public partial class InnerShadowModifier : PaintLayerModifier
{
    /// <summary>Colour or named swatch of the inner shadow; Default is black.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter(Descriptor = false), Essential]
    [Variant("Default|Color=color:#000000FF|Swatch=enum:@paints", Discriminator = nameof(PaintRef.kind))] PaintRef paint;

    /// <summary>Displacement of the inner shadow inside the glyph, horizontally and vertically.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em"), Essential] UnitVector2 offset = new(new(0, -0.1f), UnitKind.Em);

    /// <summary>Blur radius of the inner shadow; 0 keeps its edge crisp. 1em is half of the font size.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em"), Essential] UnitValue blur = UnitValue.Em(0.1f);

    protected override PaintRef PaintField => paint;
    protected override Color32 DefaultPaintColor => new(0, 0, 0);
    protected override CoverageMode CoverageModeValue => CoverageMode.InnerShadow;

    /// <summary>The quad stays on the glyph: the shader moves the shadow.</summary>
    protected override LayerGeometry ParseExtra(ref ParameterReader reader, in RangeApplyContext context)
    {
        var shift = Param.Offset.ResolveNext(ref reader, this, context);
        return new(new(shift.value.X, shift.unit), new(shift.value.Y, shift.unit), Param.Blur.ResolveNext(ref reader, this, context));
    }
}
