/*
 * Stores one node of a laid-out formula in 48 bytes, with type telling how to read the overlapping
 * fields from offset 24 on. The factory methods set type together with the matching fields and
 * leave shift at zero. Containers refer to their children, and assembled delimiters to their
 * parts, by index into a MathBoxBuffer, so such a box means nothing without the buffer it was made
 * for.
 */
using System.Runtime.InteropServices;

namespace Halvane;

enum MathBoxType : byte { Glyph, HBox, VBox, Kern, Rule, Delimiter }

/// <summary>A box of a formula, in pixels. Its height lies above its baseline and its depth below; a shift moves it down.</summary>
[StructLayout(LayoutKind.Explicit)]
struct MathBox
{
    /// <summary>
    /// One byte, with three unused after it so that the floats start on a multiple of four.
    /// </summary>
    [FieldOffset(0)] public MathBoxType type;

    /// <summary>For a kern its amount, also between boxes that lie on each other.</summary>
    [FieldOffset(4)] public float width;
    [FieldOffset(8)] public float height;
    [FieldOffset(12)] public float depth;
    [FieldOffset(16)] public float shift;
    [FieldOffset(20)] public float italic;

    // A glyph.
    [FieldOffset(24)] public int glyphId;
    [FieldOffset(28)] public int fontId;
    [FieldOffset(32)] public float fontSize;
    [FieldOffset(36)] public float glyphOffsetX;
    [FieldOffset(40)] public float glyphOffsetY;

    // A container.
    [FieldOffset(24)] public int firstChild;
    [FieldOffset(28)] public int childCount;

    // A rule.
    [FieldOffset(24)] public float ruleThickness;

    // A delimiter: one glyph, or an assembly of several.
    [FieldOffset(24)] public int delimiterGlyphId;
    [FieldOffset(28)] public int delimiterFontId;
    [FieldOffset(32)] public float delimiterFontSize;
    /// <summary>
    /// An index into assemblyParts, or -1 for a single glyph; PartsOf tests the sign. Zero is a
    /// real index, so CreateDelimiterVariant has to write -1 explicitly.
    /// </summary>
    [FieldOffset(36)] public int assemblyIndex;
    [FieldOffset(40)] public int assemblyPartCount;
    [FieldOffset(44)] public bool assemblyIsHorizontal;
    [FieldOffset(44)] public float delimiterBaselineOffset;

    /// <summary>
    /// The type is tested first because offset 24 holds other data in other boxes: a container
    /// whose firstChild is 5 would otherwise pass as glyph 5.
    /// </summary>
    public readonly bool IsDelimiterGlyph => type == MathBoxType.Delimiter && delimiterGlyphId >= 0;

    public static MathBox CreateGlyph(
        int glyphId, int fontId, float fontSize, float width, float height, float depth, float italic, float offsetX = 0, float offsetY = 0) => new()
    {
        type = MathBoxType.Glyph, width = width, height = height, depth = depth, italic = italic,
        glyphId = glyphId, fontId = fontId, fontSize = fontSize, glyphOffsetX = offsetX, glyphOffsetY = offsetY,
    };

    public static MathBox CreateContainer(MathBoxType type, int firstChild, int childCount, float width, float height, float depth) =>
        new() { type = type, width = width, height = height, depth = depth, firstChild = firstChild, childCount = childCount };

    public static MathBox CreateKern(float amount) => new() { type = MathBoxType.Kern, width = amount };

    public static MathBox CreateRule(float width, float height, float depth, float thickness) =>
        new() { type = MathBoxType.Rule, width = width, height = height, depth = depth, ruleThickness = thickness };

    public static MathBox CreateDelimiterVariant(int glyphId, int fontId, float fontSize, float width, float height, float depth, float italic) => new()
    {
        type = MathBoxType.Delimiter, width = width, height = height, depth = depth, italic = italic,
        delimiterGlyphId = glyphId, delimiterFontId = fontId, delimiterFontSize = fontSize, assemblyIndex = -1,
    };

    /// <summary>
    /// Reuses the variant factory with glyph id -1, which makes IsDelimiterGlyph false, then
    /// replaces the -1 it left in assemblyIndex. The italic of an assembly is set to 0.
    /// </summary>
    public static MathBox CreateDelimiterAssembly(
        int fontId, float fontSize, float width, float height, float depth, int assemblyIndex, int assemblyPartCount, bool isHorizontal) =>
        CreateDelimiterVariant(-1, fontId, fontSize, width, height, depth, 0) with
        {
            assemblyIndex = assemblyIndex, assemblyPartCount = assemblyPartCount, assemblyIsHorizontal = isHorizontal,
        };
}

struct MathRulePlacement
{
    public float startX, endX, centerY, thickness;
    public int cluster;
}
