using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

// Fades over quads. They are kept apart until the end: only then it is known whether the shader can paint them or the vertices must do.
partial class QuadMesh
{
    /// <summary>The gradient from nothing to opaque white, as a paint.</summary>
    static class OpacityRampRow
    {
        public static readonly int Value = GradientRampAtlas.Instance.Acquire(
            new Gradient([new(0, Color.White with { A = 0 }), new(1, Color.White)], GradientInterpolation.Smooth));
    }

    /// <param name="baseIdx">The quad.</param>
    /// <param name="coordinate">The opacity at each corner, in the order of the vertices.</param>
    public void SetOpacityRamp(int baseIdx, Vector4 coordinate) => SlotOf(ref opacityRamps, baseIdx) = new(coordinate, active: true);

    public bool TryGetOpacityRamp(int baseIdx, out Vector4 coordinate)
    {
        var ramp = Stored(opacityRamps, baseIdx);
        coordinate = ramp.coordinate;
        return ramp.active;
    }

    /// <summary>The opacity inside a quad, from the left (0) to the right and from the bottom to the top.</summary>
    public float OpacityRampAt(int baseIdx, float along, float across) =>
        TryGetOpacityRamp(baseIdx, out var ramp) ? Math.Clamp(Interpolate(ramp, along, across), 0, 1) : 1;

    static float Interpolate(Vector4 ramp, float along, float across) => ramp.X + (ramp.W - ramp.X) * along + (ramp.Y - ramp.X) * across;

    /// <summary>Fades another face as a quad does.</summary>
    public void ApplyOpacityRamp(Span<Color32> colors, int destBase, int sourceBase)
    {
        if (!TryGetOpacityRamp(sourceBase, out var ramp)) return;
        for (var i = 0; i < 4; i++) ScaleAlpha(ref colors[destBase + i], ramp[i]);
    }

    static void ScaleAlpha(ref Color32 color, float share) => color.A = (byte)(Math.Clamp(share, 0, 1) * color.A + 0.5f);

    /// <summary>Carries the fade of one face on over another one, as if both lay under it.</summary>
    public void ReprojectOpacityRamp(int sourceBase, int destBase)
    {
        if (TryGetOpacityRamp(sourceBase, out var ramp)) ReprojectOpacityRamp(destBase, GlyphFace.Read(vertices.data, sourceBase), ramp);
    }

    void ReprojectOpacityRamp(int baseIdx, in GlyphFace before, Vector4 ramp)
    {
        var (along, across) = (before.bottomRight - before.bottomLeft, before.topLeft - before.bottomLeft);
        var area = along.X * across.Y - along.Y * across.X;
        if (area == 0) return;
        var values = Vector4.Zero;
        for (var i = 0; i < 4; i++)
        {
            var d = GlyphFace.ToVector2(vertices[baseIdx + i]) - before.bottomLeft;
            values[i] = Interpolate(ramp, (across.Y * d.X - across.X * d.Y) / area, (along.X * d.Y - along.Y * d.X) / area);
        }
        SetOpacityRamp(baseIdx, values);
    }

    protected void ResolveOpacityRamps()
    {
        if (opacityRamps.data is null) return;
        for (var b = 0; b < vertexCount; b += 4)
        {
            if (!TryGetOpacityRamp(b, out var ramp)) continue;
            // Colour glyphs take no paint, and a face takes one at most.
            if (uvs1[b].W >= ColorUv1wBias || uvs3.data is not null && uvs3[b].W != 0)
            {
                ApplyOpacityRamp(colors.data, b, b);
                continue;
            }
            EnsureUvBuffer(3);
            for (var i = 0; i < 4; i++) uvs3[b + i] = new(ramp[i], 0, OpacityRampRow.Value, PaintSpread.Clamp.Pack(PaintKind.Linear));
        }
    }
}
