using Zarnock.Engine;

namespace Halvane;

/// <summary>Gives text another colour. Coloured glyphs keep their own.</summary>
[GenerateParameters]
public partial class ColorModifier : GlyphModifier<uint>
{
    const string Key = "color";

    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] Color32 color = new(255, 255, 255);

    protected override string AttributeKey => Key;
    private protected override int GlyphCallbackOrder => GlyphoraMeshGenerator.GlyphIntrinsicOrder;

    /// <summary>The colour that a character of a text has from modifiers.</summary>
    internal static bool TryGetColor(GlyphoraBuffers? buffers, int cluster, out Color32 color)
    {
        var packed = (buffers?.GetAttributeData<PooledArrayAttribute<uint>>(Key)?.buffer.data).GetValueOrDefault(cluster);
        color = UnpackColor(packed);
        return packed != 0;
    }

    /// <summary>Never 0, which stands for no colour: the most transparent one has a trace of alpha.</summary>
    internal static uint PackColor(Color32 color) => (uint)Math.Max(color.A, (byte)1) << 24 | (uint)color.R << 16 | (uint)color.G << 8 | color.B;

    internal static Color32 UnpackColor(uint packed) => new((byte)(packed >> 16), (byte)(packed >> 8), (byte)packed, (byte)(packed >> 24));

    protected override void OnApply(in RangeApplyContext context) =>
        attribute!.FillRange(context.Segment.Range, PackColor(Param.Color.Resolve(this, context)));

    private protected override void OnGlyph(GlyphoraMeshGenerator generator, uint value)
    {
        if (!generator.font!.IsColor) generator.Colors.AsSpan(generator.faceBaseIdx, 4).Fill(UnpackColor(value));
    }
}
