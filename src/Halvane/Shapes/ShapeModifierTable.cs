/*
 * Gives each modifier a row of two texels in one shared table: Acquire yields the row that Write
 * fills and Release gives back.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>The modifiers of shapes that shaders can use.</summary>
public sealed class ShapeModifierTable
{
    public const int InvalidRow = -1;

    /// <summary>
    /// Vector a goes to the first texel and b to the second, an order that shaders reading the row
    /// depend on.
    /// </summary>
    readonly RowTable<ShapeModifierParams> table = new(
        new("Shape Modifier Table", 2, TextureFormat.Rgba32F, true, TextureFilter.Point, Shader.Id("_HalvaneShapeModifierTable")),
        static (in ShapeModifierParams value, Span<Vector4> texels) => (texels[0], texels[1]) = (value.a, value.b));

    ShapeModifierTable() { }

    public static ShapeModifierTable Instance { get; } = new();

    public int Acquire() => table.Acquire();
    public void Write(int row, in ShapeModifierParams value) => table.Write(row, value);
    public void Release(int row) => table.Release(row);
    public bool Flush() => table.Flush();
}
