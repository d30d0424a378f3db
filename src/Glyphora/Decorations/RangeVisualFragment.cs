using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>A piece of a range, on one line and of one direction.</summary>
/// <param name="Bounds">Where the piece is seen.</param>
/// <param name="LineIndex">The line it stands on.</param>
/// <param name="IsRightToLeft">The direction of its text.</param>
/// <param name="ClusterStart">The first code point.</param>
/// <param name="ClusterEnd">The code point behind the last one.</param>
public readonly record struct RangeVisualFragment(Rect Bounds, int LineIndex, bool IsRightToLeft, int ClusterStart, int ClusterEnd)
{
    /// <summary>Where layout put the piece, before modifiers moved its glyphs.</summary>
    public Rect LayoutBounds { get; init; } = Bounds;

    public RangeVisualTransformKind TransformKind { get; init; }

    /// <summary>What all glyphs have in common if that is <see cref="RangeVisualTransformKind.Uniform"/>.</summary>
    public GlyphFaceTransform Transform { get; init; }

    public bool ContainsRangeStart { get; init; }
    public bool ContainsRangeEnd { get; init; }

    public bool RangeStartOnRight => ContainsRangeStart && IsRightToLeft;
    public bool RangeEndOnRight => ContainsRangeEnd && !IsRightToLeft;

    public RangeVisualFragment Translated(Vector2 offset) => this with
    {
        Bounds = new(Bounds.Position + offset, Bounds.Size),
        LayoutBounds = new(LayoutBounds.Position + offset, LayoutBounds.Size),
        Transform = Transform.Translated(offset),
    };
}
