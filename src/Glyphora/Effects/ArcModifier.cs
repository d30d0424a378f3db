using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Which point of a text stays put while the rest bends away.</summary>
public enum ArcOrigin : byte
{
    /// <summary>The edge that the line was aligned to.</summary>
    Alignment,
    Left,
    Center,
    Right,
}

/// <summary>
/// Bends each range by an angle, or, once <see cref="Circle"/> has a box of its own, leads the text around the circle in that box.
/// </summary>
[GenerateParameters]
[TypeGroup("Layout", 2), TypeDescription("Places glyphs along a circular baseline arc.")]
public sealed partial class ArcModifier : BaselineCurveModifier<ArcModifier.Shape, ArcModifier.Ring>
{
    const float MinRadius = 0.01f;

    /// <summary>Arc sweep in degrees: zero is straight, positive arches upward, and negative downward.</summary>
    [NumberStateProperty(nameof(MarkMeshDirty), Min = -360, Max = 360), Parameter, Essential] float angle = 90;

    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] ArcOrigin origin;

    /// <summary>Box the circle is inscribed in, placed against the text's own. Lines become as long as its circumference.</summary>
    [StateProperty(nameof(MarkLayoutDirty))] RectPlacement circle = RectPlacement.Fill;

    // The range whose lines are being added: the ring of one of them, where that line stands, and how wide the range is.
    Ring reference;
    float referenceTop, turn, rangeWidth;

    public readonly record struct Shape(float Angle, ArcOrigin Origin);

    /// <param name="CenterX">Where the top of the ring is.</param>
    /// <param name="OriginX">The place in the line that goes there.</param>
    /// <param name="Radius">Negative for a ring that hangs down, 0 for a straight line.</param>
    /// <param name="ShiftY">How far the baseline moves.</param>
    public readonly record struct Ring(float CenterX, float OriginX, float Radius, float ShiftY);

    /// <summary>The largest angle that a line spans in the last mesh, in degrees.</summary>
    public float Sweep { get; private set; }

    protected override string AttributeKey => "arc";

    protected override void OnEnable()
    {
        base.OnEnable();
        Owner!.OnResolveLayoutWidth.Subscribe(OnResolveLayoutWidth, 0, StyleRank);
    }

    protected override void OnDisable()
    {
        Owner!.OnResolveLayoutWidth.Unsubscribe(OnResolveLayoutWidth);
        base.OnDisable();
    }

    protected override Shape ResolveShape(in RangeApplyContext context) =>
        new(Math.Clamp(Param.Angle.Resolve(this, context), -360, 360), Param.Origin.Resolve(this, context));

    protected override bool Bends(in Shape shape) => !circle.IsFill || shape.Angle != 0;
    protected override void BeginPrepare() => Sweep = 0;

    protected override bool BeginRange(in Shape shape, in BaselineExtent extent)
    {
        rangeWidth = extent.Width;
        if (circle.IsFill)
        {
            // The innermost line spans the angle.
            var pinned = OriginX(shape.Origin, extent);
            reference = new(pinned, pinned, extent.Width / float.DegreesToRadians(shape.Angle), 0);
            (referenceTop, turn) = (shape.Angle > 0 ? extent.MinTop : extent.MaxTop, 0);
            return true;
        }

        var box = Owner!.MeshGenerator!.rectOffset;
        var (center, radius) = Rail(circle, box);
        if (radius < MinRadius) return false;
        center -= new Vector2(box.XMin, box.YMax);
        // A text above the centre runs over the top of the circle, one below it along the bottom.
        var signed = extent.FirstBaseline < center.Y ? -radius : radius;
        reference = new(center.X, radius * MathF.PI, signed, center.Y + signed - extent.FirstBaseline);
        (referenceTop, turn) = (extent.MaxTop, float.DegreesToRadians(circle.rotation));
        return true;
    }

    protected override Ring AddLine(float top)
    {
        var radius = reference.Radius + top - referenceTop;
        if (Math.Abs(radius) < MinRadius) return reference with { Radius = 0 };
        Sweep = Math.Max(Sweep, float.RadiansToDegrees(Math.Abs(rangeWidth / radius)));
        return reference with { OriginX = reference.OriginX + radius * turn, Radius = radius };
    }

    protected override (Vector2 Position, Vector2 Tangent) Place(in Ring line, float x, float baselineY)
    {
        if (line.Radius == 0) return (new(x, baselineY + line.ShiftY), Vector2.UnitX);
        var theta = (x - line.OriginX) / line.Radius;
        var (sin, cos) = MathF.SinCos(theta);
        // 1 - cos, in a form that keeps its digits on a huge, almost straight ring.
        var drop = 2 * MathF.Pow(MathF.Sin(theta / 2), 2);
        return (new(line.CenterX + line.Radius * sin, baselineY + line.ShiftY - drop * line.Radius), new(cos, -sin));
    }

    void OnResolveLayoutWidth(ref LayoutWidthContext context)
    {
        if (!circle.IsFill && Rail(circle, context.box).Radius is >= MinRadius and var radius) context.width = radius * MathF.Tau;
    }

    static (Vector2 Center, float Radius) Rail(RectPlacement placement, Rect box)
    {
        var rect = (placement with { rotation = 0 }).Resolve(box);
        var rotation = Matrix3x2.CreateRotation(float.DegreesToRadians(placement.rotation), placement.PivotOf(rect));
        return (Vector2.Transform(rect.Center, rotation), Math.Min(rect.Width, rect.Height) / 2);
    }

    static float OriginX(ArcOrigin origin, in BaselineExtent extent) => (origin, extent.Alignment) switch
    {
        (ArcOrigin.Left, _) or (ArcOrigin.Alignment, HorizontalAlignment.Left) => extent.MinX,
        (ArcOrigin.Right, _) or (ArcOrigin.Alignment, HorizontalAlignment.Right) => extent.MaxX,
        (ArcOrigin.Center, _) or (_, HorizontalAlignment.Center) => extent.CenterX,
        var (_, alignment) => extent.IsRtl == (alignment == HorizontalAlignment.End) ? extent.MinX : extent.MaxX,
    };
}
