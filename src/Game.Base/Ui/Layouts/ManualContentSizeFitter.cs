/*
 * Sizes its own rectangle to the bounds of its children plus padding. The base Recalculate lays
 * out the children first and then calls RecalculateInternal, so the bounds are measured from their
 * finished sizes.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Layouts;

/// <summary>As large as the children together, however they lie. It moves nothing.</summary>
public sealed class ManualContentSizeFitter : ManualLayoutItem
{
    public bool AdaptHorizontal { get; set; } = true;
    public bool AdaptVertical { get; set; } = true;
    public Edges Padding { get; set; }

    protected override void RecalculateInternal(IReadOnlyList<UiRect> children)
    {
        // Without children the size is zero, and the padding is not added either.
        var size = children.Count > 0 ? GetBoundsRectOfRects(children).Size + Padding.Sum : Vector2.Zero;
        if (AdaptHorizontal) Rect.SetLength(0, size.X);
        if (AdaptVertical) Rect.SetLength(1, size.Y);
    }

    /// <summary>The smallest upright rectangle around all children, in the space of their parent.</summary>
    public static Rect GetBoundsRectOfRects(IEnumerable<UiRect> children)
    {
        // Reversed infinities let the first corner replace both; if they stay reversed there were
        // no children, and the result is an empty rectangle.
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        Span<Vector3> corners = stackalloc Vector3[4];
        foreach (var child in children)
        {
            child.GetLocalCorners(corners);
            foreach (var corner in corners)
            {
                // Scale, then rotation, then position: a child of 100 by 40 turned by 90 degrees
                // counts as 40 by 100.
                var point = Vector3.Transform(corner * child.Node.LocalScale, child.Node.LocalRotation) + child.Node.LocalPosition;
                (min, max) = (Vector2.Min(min, new(point.X, point.Y)), Vector2.Max(max, new(point.X, point.Y)));
            }
        }
        return min.X > max.X ? default : new Rect(min, max - min);
    }
}
