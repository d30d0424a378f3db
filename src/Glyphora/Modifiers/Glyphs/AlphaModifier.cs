/*
 * Stores a transparency byte for each range in an attribute, and lowers the alpha of the glyph's
 * vertices by it when the mesh is made. The byte counts from opaque, so 0 changes nothing.
 */
using System.Globalization;

namespace Halvane;

/// <summary>Makes text more transparent than it is.</summary>
[GenerateParameters]
public sealed partial class AlphaModifier : GlyphModifier<byte>
{
    [NumberStateProperty(nameof(MarkMeshDirty), Clamp01 = true), Parameter(Parser = nameof(ParseAlpha)), Essential] float alpha = 0.5f;

    protected override string AttributeKey => "alpha";
    private protected override int GlyphCallbackOrder => GlyphoraMeshGenerator.GlyphOpacityOrder;

    /// <summary>A number, a percentage, or a byte like "#80".</summary>
    public static bool ParseAlpha(ReadOnlySpan<char> token, out float value)
    {
        value = 0;
        if (token is ['#', .. var digits])
        {
            // Exactly two hex digits: "#80" is 128 / 255, about 0.502, while "#8" is refused.
            if (digits.Length != 2 || !byte.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var level)) return false;
            value = level / 255f;
            return true;
        }
        if (token is not [.. var percentage, '%']) return ParameterReader.ParseFloat(token, out value);
        var isNumber = ParameterReader.ParseFloat(percentage, out value);
        value /= 100;
        return isNumber;
    }

    /// <summary>What is written for an opacity: 0 stands for opaque, as for text without the modifier.</summary>
    internal static byte Transparency(float opacity) => (byte)(255 - MathF.Round(Math.Clamp(opacity, 0, 1) * 255));

    /// <summary>
    /// An opacity of 0.5 gives 127.5, rounded to 128, and is stored as 127.
    /// </summary>
    protected override void OnApply(in RangeApplyContext context) =>
        attribute!.FillRange(context.Segment.Range, Transparency(Param.Alpha.Resolve(this, context)));

    private protected override void OnGlyph(GlyphoraMeshGenerator generator, byte value)
    {
        // Multiplies the alpha already there, so earlier transparency is kept. Adding 127 rounds
        // to the nearest: 255 with a value of 127 gives 32767 / 255, which is 128.
        foreach (ref var color in generator.Colors.AsSpan(generator.faceBaseIdx, 4)) color.A = (byte)((color.A * (255 - value) + 127) / 255);
    }
}
