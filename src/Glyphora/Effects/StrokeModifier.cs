using Zarnock.Engine;

namespace Halvane;

[GenerateParameters]
[TypeGroup("Appearance", 2), TypeDescription("Draws a real outline (rim) around the glyph.")]
public partial class StrokeModifier : PaintLayerModifier
{
    /// <summary>Colour or named swatch of the outline; Default is black.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter(Descriptor = false), Essential]
    [Variant("Default|Color=color:#000000FF|Swatch=enum:@paints", Discriminator = nameof(PaintRef.kind))] PaintRef paint;

    /// <summary>Thickness of the outline band.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em"), Essential] UnitValue width = UnitValue.Em(0.12f);

    /// <summary>−1 = inside, 0 = centered, +1 = outside</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter(Parser = nameof(ParseAlign))] float align = 1;

    /// <summary>Softness of the outline edges; 0 keeps them crisp. 1em is half of the font size.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Unit("px|em")] UnitValue softness = UnitValue.Em(0);

    public override bool RendersBehindFill => align > 0;

    protected override PaintRef PaintField => paint;
    protected override Color32 DefaultPaintColor => new(0, 0, 0);
    protected override CoverageMode CoverageModeValue => CoverageMode.Stroke;

    /// <summary>"inside", "center", "outside" or a number.</summary>
    public static bool ParseAlign(ReadOnlySpan<char> token, out float value)
    {
        value = token.Equals("inside", StringComparison.OrdinalIgnoreCase) ? -1 : token.Equals("outside", StringComparison.OrdinalIgnoreCase) ? 1 : 0;
        return value != 0 || token.Equals("center", StringComparison.OrdinalIgnoreCase) || ParameterReader.ParseFloat(token, out value);
    }

    protected override LayerGeometry ParseExtra(ref ParameterReader reader, in RangeApplyContext context)
    {
        // Half the width is wanted, in halves of an em: a width in em is that number already.
        var band = Param.Width.ResolveNext(ref reader, this, context);
        if (band.unit == UnitKind.Absolute) band.value /= 2;
        band.value = Math.Max(band.value, 0); // its sign tells the shader what lies behind the fill
        var side = Math.Clamp(Param.Align.ResolveNext(ref reader, this, context), -1, 1);
        return new(band, UnitValue.Em(side), Param.Softness.ResolveNext(ref reader, this, context));
    }
}
