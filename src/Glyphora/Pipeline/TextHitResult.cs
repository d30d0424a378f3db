using System.Numerics;

namespace Halvane;

/// <summary>The glyph at, or nearest to, a point. Its cluster is a code point of what is laid out: see <see cref="GlyphoraBase.ToDocument"/>.</summary>
public readonly struct TextHitResult(int glyphIndex, int cluster, Vector2 glyphPosition, float distance)
{
    public readonly bool hit = true;
    public readonly int glyphIndex = glyphIndex;
    public readonly int cluster = cluster;
    public readonly Vector2 glyphPosition = glyphPosition;
    public readonly float distance = distance;

    public static TextHitResult None => default;
}
