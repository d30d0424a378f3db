/*
 * Keeps dash and trim values in the rows of one shared RowTable, to which all calls are forwarded.
 * A caller gets a row from Acquire, fills it through Write and gives it back through Release.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>The dashes that shaders can use.</summary>
public sealed class ShapeDashTable
{
    public const int InvalidRow = -1;

    /// <summary>
    /// Eight floats fill two texels of four, in an order that readers of the texture depend on.
    /// </summary>
    readonly RowTable<ShapeDashParams> table = new(new("Dash Table", 2, TextureFormat.Rgba32F, true, TextureFilter.Point, Shader.Id("_HalvaneDashTable")),
        static (in ShapeDashParams v, Span<Vector4> texels) =>
            (texels[0], texels[1]) = (new(v.dash, v.gap, v.offset, v.cap), new(v.trimStart, v.trimEnd, v.exact, v.trimOffset)));

    ShapeDashTable() { }

    public static ShapeDashTable Instance { get; } = new();

    public int Acquire() => table.Acquire();
    public void Write(int row, in ShapeDashParams value) => table.Write(row, value);
    public void Release(int row) => table.Release(row);
    public void Sweep(int frame, int graceFrames) => table.Sweep(frame, graceFrames);
    public bool Flush() => table.Flush();
}
