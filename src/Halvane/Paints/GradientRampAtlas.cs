using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>The gradients that shaders can use, each as a row of 256 colours with its filter applied.</summary>
public sealed class GradientRampAtlas : InternedRowTable<GradientRampAtlas.RampKey>
{
    public const int RampWidth = 256;

    /// <summary>By row, the caller's own stops that it was made from.</summary>
    readonly Dictionary<int, ReadOnlyArray<GradientStop>> rowSource = [];

    GradientRampAtlas() : base(new("Gradient Ramp Atlas", RampWidth, TextureFormat.Rgba8, false, TextureFilter.Bilinear, Shader.Id("_HalvaneGradientRamp"),
        Shader.Id("_HalvaneGradientRampRows")), 64)
    { }

    public readonly record struct RampKey(Gradient gradient, ColorMatrix filter);

    public static GradientRampAtlas Instance { get; } = new();

    public int Acquire(in Gradient gradient) => Acquire(gradient, ColorMatrix.Identity);

    /// <summary>The row of a gradient, to be released. One without stops has none.</summary>
    public int Acquire(in Gradient gradient, in ColorMatrix filter)
    {
        if (!gradient.IsValid) return InvalidRow;
        lock (Sync)
        {
            var row = AcquireRow(new(gradient, filter));
            rowSource[row] = gradient.Stops;
            return row;
        }
    }

    protected override RampKey Keep(in RampKey key) => key with { gradient = key.gradient.Clone() };

    /// <summary>Stops that were changed where they are, as an animation does, take their old row again.</summary>
    protected override int FindReusableRow(in RampKey key)
    {
        foreach (var (row, source) in rowSource)
            if (source == key.gradient.Stops && !IsReferenced(row)) return row;
        return InvalidRow;
    }

    protected override void OnForgotten(int row) => rowSource.Remove(row);

    protected override void Bake(in RampKey key, Span<byte> texels)
    {
        var ramp = MemoryMarshal.Cast<byte, Color32>(texels);
        for (var i = 0; i < RampWidth; i++)
        {
            var color = key.gradient.Evaluate(i / (RampWidth - 1f));
            ramp[i] = (Color32)(key.filter.IsIdentity ? color : key.filter.Transform(color));
        }
    }
}
