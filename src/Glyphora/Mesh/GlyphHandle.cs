using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// The glyph that a mesh is being made of, or an effect's copy of it, for those who change how it looks. Pivots are fractions of its box as it stands, from its bottom left corner;
/// lengths are pixels with y upwards; angles are degrees against the clock.
/// </summary>
public readonly struct GlyphHandle
{
    readonly GlyphoraMeshGenerator generator;
    readonly int quad;

    internal GlyphHandle(GlyphoraMeshGenerator generator) : this(generator, generator.faceBaseIdx) { }
    internal GlyphHandle(GlyphoraMeshGenerator generator, int quad) => (this.generator, this.quad) = (generator, quad);

    internal GlyphoraMeshGenerator Generator => generator;

    /// <summary>The code point that the glyph stands for, or stands at.</summary>
    public int Cluster => generator.currentCluster;

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    Span<Vector3> Face => generator.Vertices.AsSpan(quad, 4);

    Span<Color32> Colors => generator.Colors.AsSpan(quad, 4);

    /// <summary>Where a pivot lies.</summary>
    public Vector2 At(Vector2 pivot)
    {
        var face = Face;
        return Vector3.Lerp(Vector3.Lerp(face[0], face[3], pivot.X), Vector3.Lerp(face[1], face[2], pivot.X), pivot.Y).AsVector2();
    }

    public void Move(float x, float y) => generator.OffsetQuad(quad, x, y);

    public void Scale(float x, float y, Vector2 pivot)
    {
        var point = At(pivot);
        Glyphora.Glyph.Scale(Face, 0, point.X, point.Y, x, y);
    }

    public void Turn(float degrees, Vector2 pivot)
    {
        var point = At(pivot);
        Glyphora.Glyph.Rotate(generator.Vertices, quad, point.X, point.Y, float.DegreesToRadians(degrees));
    }

    /// <summary>With a shear of 1 the glyph leans to the right by 45 degrees.</summary>
    public void Lean(float shear, Vector2 pivot)
    {
        var level = At(pivot).Y;
        foreach (ref var corner in Face) corner.X += (corner.Y - level) * shear;
    }

    /// <summary>Gives it a colour in place of its own.</summary>
    public void Paint(Color32 color) => Colors.Fill(color);

    public void Fade(float opacity)
    {
        foreach (ref var color in Colors) color.A = (byte)MathF.Round(Math.Clamp(opacity, 0, 1) * color.A);
    }

    /// <summary>Multiplies the colours by a tint, or with an amount below 1 by one that is so much nearer to white.</summary>
    public void Tint(Color32 tint, float amount = 1)
    {
        foreach (ref var color in Colors) color = new(Blend(color.R, tint.R), Blend(color.G, tint.G), Blend(color.B, tint.B), Blend(color.A, tint.A));

        byte Blend(byte channel, byte by) => (byte)(channel * (int)(255 + (by - 255) * Math.Clamp(amount, 0, 1)) / 255);
    }
}
