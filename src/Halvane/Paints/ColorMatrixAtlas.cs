using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>The colour matrices that shaders can use, three texels each.</summary>
public sealed class ColorMatrixAtlas : InternedRowTable<ColorMatrix>
{
    public const int RowTexels = 3;

    ColorMatrixAtlas() : base(new("Color Matrix Atlas", RowTexels, TextureFormat.Rgba32F, true, TextureFilter.Point, Shader.Id("_HalvaneColorMatrixAtlas"),
        Shader.Id("_HalvaneColorMatrixRows")), 8)
    { }

    public static ColorMatrixAtlas Instance { get; } = new();

    /// <summary>The row of a matrix, to be released. One that changes nothing has none.</summary>
    public int Acquire(in ColorMatrix matrix) => matrix.IsIdentity ? InvalidRow : AcquireRow(matrix);

    protected override void Bake(in ColorMatrix matrix, Span<byte> texels) => MemoryMarshal.Write(texels, matrix);
}
