using System.Numerics;

namespace Halvane;

/// <summary>
/// Draws shapes into a picture, through transforms that come back and on layers that are combined in all the ways that colour fonts know.
/// Its colours are red, green, blue and alpha from 0 to 1, premultiplied; the top row comes first.
/// </summary>
sealed class Painter(int width, int height, Vector4[] picture)
{
    /// <summary>What to come back to. A layer has what lies below it, and the way it will be combined with that.</summary>
    readonly record struct State(Matrix3x2 Transform, Vector4[]? Below, uint Operator);

    readonly Stack<State> states = [];
    readonly byte[] coverage = new byte[width * height];
    Vector4[] pixels = picture;
    Vector4 color;
    PainterGradient? gradient;

    public Matrix3x2 Transform { get; set; } = Matrix3x2.Identity;

    /// <summary>One of <see cref="BL"/>'s operators.</summary>
    public uint Operator { get; set; }

    public void SetFill(Vector4 premultiplied) => (color, gradient) = (premultiplied, null);
    public void SetFill(PainterGradient gradient) => this.gradient = gradient;

    public void Save() => states.Push(new(Transform, null, 0));

    public void SaveLayer(uint compOp)
    {
        states.Push(new(Transform, pixels, compOp));
        pixels = new Vector4[pixels.Length];
    }

    public void Restore()
    {
        if (!states.TryPop(out var state)) return;
        Transform = state.Transform;
        if (state.Below is not { } below) return;
        for (var i = 0; i < below.Length; i++) below[i] = PainterOperators.Combine(state.Operator, pixels[i], below[i]);
        pixels = below;
    }

    public void FillAll()
    {
        Array.Fill(coverage, byte.MaxValue);
        FillCovered();
    }

    public void Fill(PainterPath path)
    {
        Array.Clear(coverage);
        if (path.Cover(coverage, width, height, Transform)) FillCovered();
    }

    void FillCovered()
    {
        var toGradient = Matrix3x2.Identity;
        if (gradient is not null && !Matrix3x2.Invert(gradient.Transform * Transform, out toGradient)) return;
        for (var i = 0; i < coverage.Length; i++)
        {
            if (coverage[i] == 0) continue;
            var source = gradient?.ColorAt(Vector2.Transform(new(i % width + 0.5f, i / width + 0.5f), toGradient)) ?? color;
            var combined = PainterOperators.Combine(Operator, source, pixels[i]);
            pixels[i] = coverage[i] == byte.MaxValue ? combined : Vector4.Lerp(pixels[i], combined, coverage[i] / 255f);
        }
    }
}
