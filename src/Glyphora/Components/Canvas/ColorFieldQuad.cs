using System.Numerics;

namespace Halvane;

/// <summary>The quad with which effects draw the silhouette of a coloured glyph.</summary>
static class ColorFieldQuad
{
    const float Margin = 0.02f;

    /// <param name="source">Vertices with the quad of the glyph's picture.</param>
    /// <param name="cluster">The code point that the glyph stands for.</param>
    /// <param name="vertices">Gets the four corners; so do the uvs.</param>
    /// <param name="uvs0">Get places in the glyph, in heights of it.</param>
    /// <param name="uvs1">Get what glyphs of distance fields have there.</param>
    /// <param name="sourceIndex">The first corner in the source.</param>
    /// <param name="index">The first corner to write.</param>
    /// <param name="field">The glyph's distance field.</param>
    public static void Write(
        Vector3[] source, float cluster, Vector3[] vertices, Vector4[] uvs0, Vector4[] uvs1, int sourceIndex, int index,
        in ColorFaceField field)
    {
        var corner = source[sourceIndex];
        var right = Flat(source[sourceIndex + 3] - corner);
        var up = Flat(source[sourceIndex + 1] - corner);
        var origin = corner + right * field.padFracX + up * field.padFracY;
        var (width, height) = (right * (1 - 2 * field.padFracX), up * (1 - 2 * field.padFracY));

        // A square around the glyph and a little more.
        var aspect = field.aspect;
        var side = Math.Max(aspect, 1);
        var (x, y) = ((side - aspect) / 2 + Margin, (side - 1) / 2 + Margin);
        var (across, along) = (width * ((aspect + 2 * x) / aspect), height * (2 * y + 1));
        var first = origin - width * (x / aspect) - height * y;
        (vertices[index], vertices[index + 1], vertices[index + 2], vertices[index + 3]) = (first, first + along, first + along + across, first + across);
        for (var i = 0; i < 4; i++)
        {
            var (isRight, isTop) = (i >= 2, i is 1 or 2);
            vertices[index + i].Z = corner.Z;
            uvs0[index + i] = new(isRight ? aspect + x : -x, isTop ? 1 + y : -y, field.handle, field.glyphH);
            uvs1[index + i] = new(aspect, 0, cluster, isRight ? 1 : 0);
        }

        static Vector3 Flat(Vector3 vector) => vector with { Z = 0 };
    }
}
