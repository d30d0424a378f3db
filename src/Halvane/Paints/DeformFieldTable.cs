using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>The deformations that shaders can use, and the noise behind them.</summary>
public sealed class DeformFieldTable
{
    public const int InvalidRow = -1;
    const int RowLaneStep = 1024;

    /// <summary>After so many cells the noise begins again.</summary>
    internal const int NoisePeriod = 64;

    readonly RowTable<DeformParams> table = new(
        new("Deform Table", 1, TextureFormat.Rgba32F, true, TextureFilter.Point, Shader.Id("_HalvaneDeformTable")),
        static (in DeformParams value, Span<Vector4> texels) => texels[0] = new(value.amplitude, value.scale, value.offset.X, value.offset.Y));

    DeformFieldTable() => RowTable.OnMainThread(BindNoise);

    public static DeformFieldTable Instance { get; } = new();

    public int Acquire() => table.Acquire();
    public void Write(int row, in DeformParams value) => table.Write(row, value);
    public void Release(int row) => table.Release(row);
    public void Sweep(int frame, int graceFrames) => table.Sweep(frame, graceFrames);
    public bool Flush() => table.Flush();

    /// <summary>A row and a glyph's width over its height as one number.</summary>
    public static float PackRowLane(float aspect, int row) => row < 0 ? aspect : (row + 1) * RowLaneStep + aspect;

    public static float AspectOf(float lane) => lane % RowLaneStep;

    /// <summary>Two numbers from 0 to 1 that look random.</summary>
    internal static Vector2 Hash(int x, int y)
    {
        var p = new Vector3(Fraction(x * 0.1031f), Fraction(y * 0.103f), Fraction(x * 0.0973f));
        p += new Vector3(p.X * (p.Y + 33.33f) + p.Y * (p.Z + 33.33f) + p.Z * (p.X + 33.33f));
        return new Vector2(Fraction((p.X + p.Y) * p.Z), Fraction((p.X + p.Z) * p.Y));
    }

    static float Fraction(float value) => value - MathF.Floor(value);

    static void BindNoise()
    {
        var texels = new byte[2 * NoisePeriod * NoisePeriod];
        for (var i = 0; i < texels.Length; i += 2)
        {
            var noise = Hash(i / 2 % NoisePeriod, i / 2 / NoisePeriod) * 255;
            (texels[i], texels[i + 1]) = ((byte)MathF.Round(noise.X), (byte)MathF.Round(noise.Y));
        }
        // Readable, so that it comes back by itself when the graphics device was lost.
        var texture = new Texture(NoisePeriod, NoisePeriod, TextureFormat.Rg8, readable: true, name: "Halvane Deform Noise")
        {
            Wrap = TextureWrap.Repeat,
            HideFlags = HideFlags.HiddenAndNotSaved,
        };
        texture.Write<byte>(texels);
        Shader.Globals.SetTexture(Shader.Id("_HalvaneDeformNoise"), texture);
    }
}
