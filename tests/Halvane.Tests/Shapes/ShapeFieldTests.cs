/*
 * Checks the signed distances of shapes, negative inside, and the measure of length along their
 * outlines. Plain kinds are described by four numbers alone, while polygons, polylines and
 * composites name a row in the shared vertex atlas, which Row fills. Expected values come from
 * brute force, such as sampled outlines and walked lengths, or from geometry simple enough to work
 * out by hand.
 */
using System.Numerics;

namespace Halvane.Tests.Shapes;

public sealed class ShapeFieldTests
{
    static readonly Vector2 half = new(3, 2);

    /// <summary>
    /// Each kind reads the four numbers in its own way, so they cannot be swapped between kinds.
    /// </summary>
    static Vector4 ParametersOf(ShapeKind kind) => kind switch
    {
        ShapeKind.RoundedRect => new(0.2f, 1, 0, 0.6f),
        ShapeKind.Triangle => new(1, 0.8660254f, 0.28867513f, 0),
        ShapeKind.Pentagon => new(1.1755705f, 1.118034f, 0.118034f, 0),
        ShapeKind.Hexagon => new(1.1547005f, 1, 0, 0),
        ShapeKind.Star => new(5, 3.5f, 0.9510565f, 0.9045085f),
        ShapeKind.Pie or ShapeKind.Arc => new(2, 0.4f, 0, 0),
        ShapeKind.Heart => new(0.6035534f, 0.5517767f, 0.5517767f, 0),
        _ => new(0.4f, 0, 0, 0),
    };

    public static TheoryData<ShapeKind> PlainKinds => [.. Enum.GetValues<ShapeKind>().Where(kind => !ShapeField.IsStored(kind))];

    /// <summary>
    /// Arcs and rings are left out because a ray from a point inside could cross their outline more
    /// than once, which the bisection below cannot handle.
    /// </summary>
    public static TheoryData<ShapeKind> SolidKinds => [.. PlainKinds.Where(row => row.Data is not (ShapeKind.Arc or ShapeKind.Ring))];

    static int Row(params Vector4[] texels) => ShapeVertexAtlas.Instance.Reference(texels);

    [Theory, MemberData(nameof(PlainKinds))]
    public void A_shape_fills_its_box_and_its_distance_never_jumps(ShapeKind kind)
    {
        const float Step = 0.125f;
        // A true distance changes by no more than the step taken; the 1 percent allows for
        // rounding. Reach is the furthest covered point as a share of the half size, so a shape
        // must come near its box on at least one axis and, in style 0, not leave it.
        foreach (var style in (float[])[0, 1, 2])
        {
            var reach = Vector2.Zero;
            for (var y = -4f; y <= 4; y += Step)
                for (var x = -4f; x <= 4; x += Step)
                {
                    var distance = At(x, y);
                    var change = Math.Max(Math.Abs(At(x + Step, y) - distance), Math.Abs(At(x, y + Step) - distance));
                    // Deep inside, corners of different sizes disagree.
                    Assert.True(distance < -1 || change <= Step * 1.01f, $"Style {style} changes by {change} at ({x}, {y}).");
                    if (distance <= 0.001f) reach = Vector2.Max(reach, new Vector2(Math.Abs(x), Math.Abs(y)) / half);
                }
            Assert.InRange(Math.Max(reach.X, reach.Y), 0.8f, style == 0 ? 1 : 1.1f);

            // For a rounded rectangle this argument is corner smoothing, not rounding, so it stays
            // 0.
            float At(float x, float y) =>
                ShapeField.Evaluate(kind, new(x, y), half, ParametersOf(kind), kind == ShapeKind.RoundedRect ? 0 : 0.2f, style);
        }
    }

    [Theory]
    [InlineData(3, 2)]
    [InlineData(0.5f, 4)]
    [InlineData(2.001f, 2)]
    public void The_distance_to_an_ellipse_is_that_to_its_nearest_point(float a, float b)
    {
        // 4000 points once around lie close enough together to stay within the 0.005 allowed
        // below.
        var outline = Enumerable.Range(0, 4000).Select(i => new Vector2(a * float.CosPi(i / 2000f), b * float.SinPi(i / 2000f))).ToArray();
        for (var y = -5f; y <= 5; y += 0.5f)
            for (var x = 0f; x <= 5; x += 0.25f)
                Assert.Equal(
                    outline.Min(point => Vector2.Distance(point, new(x, y))), Math.Abs(ShapeField.Ellipse(new(x, y), new(a, b))), 0.005f);
    }

    /// <summary>
    /// Measured at the corner of the box with a radius of 1: round leaves √2 - 1, the smooth corner
    /// 2^(1/4) - 1, the bevel √2 / 2 and the notch the full 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0.41421f)]
    [InlineData(0, 1, 0.18921f)]
    [InlineData(1, 0, 0.70711f)]
    [InlineData(2, 0, 1)]
    public void A_corner_is_round_smooth_bevelled_or_notched(float style, float smoothing, float fromCorner) =>
        Assert.Equal(fromCorner, ShapeField.Evaluate(ShapeKind.RoundedRect, half, half, new(0, 1, 0, 0), smoothing, style), 0.0001f);

    [Theory, MemberData(nameof(SolidKinds))]
    public void A_place_along_an_outline_is_the_way_walked_from_its_top(ShapeKind kind)
    {
        // The rays must start inside the shape; for these kinds the centre will not do, so the
        // start is shifted.
        var (prm, inside) = (ParametersOf(kind), new Vector2(kind == ShapeKind.Parallelogram ? 0.8f : 0, kind is ShapeKind.Pie or ShapeKind.CutDisk ? 0.5f : 0));
        var rounding = kind is >= ShapeKind.Triangle and <= ShapeKind.Star ? 0.3f : 0;
        var (walked, total, last) = (0f, 0f, OnOutline(0));
        // Steps of 1/1500 of a half turn make one full turn, from straight up towards positive x.
        for (var i = 1; i < 3000; i++)
        {
            var point = OnOutline(i / 1500f);
            (walked, last) = (walked + Vector2.Distance(last, point), point);
            Assert.Equal(walked, ShapeField.Along(kind, point, half, prm, rounding, 0, out total), 0.04f);
        }
        Assert.Equal(walked, total, 0.05f);

        Vector2 OnOutline(float halfTurns)
        {
            // Each halving keeps near inside and far outside. After 22 of them the 8 units shrink
            // to about 0.000002.
            var (near, far) = (inside, inside + 8 * new Vector2(float.SinPi(halfTurns), float.CosPi(halfTurns)));
            for (var i = 0; i < 22; i++)
                (ShapeField.Evaluate(kind, (near + far) / 2, half, prm, rounding, 0) < 0 ? ref near : ref far) = (near + far) / 2;
            return near;
        }
    }

    /// <summary>
    /// A half ring of radii 2 and 1. Round ends give 2π + π + 2 · π/2 = 4π; flat ends of width 1
    /// give 3π + 2. In the first case the way is a quarter of the outer circle, π, plus half an
    /// end, π/4.
    /// </summary>
    [Theory]
    [InlineData(0, 1.5f, -0.5f, 1.25f * MathF.PI, 4 * MathF.PI)]
    [InlineData(0, 0, 0.9f, 2 * MathF.PI, 4 * MathF.PI)]
    [InlineData(1, -1.25f, -0.2f, 2 * MathF.PI + 1.25f, 3 * MathF.PI + 2)]
    public void An_arc_s_outline_goes_out_around_its_end_and_back(float cap, float x, float y, float along, float length)
    {
        Assert.Equal(along, ShapeField.Along(ShapeKind.Arc, new(x, y), half, new(MathF.PI / 2, 0.5f, 0, 0), 0, cap, out var total), 0.001f);
        Assert.Equal(length, total, 0.001f);
    }

    [Fact]
    public void A_polygon_may_be_concave()
    {
        // Each texel packs two corners as shares of the half size, so five corners fill two and a
        // half texels; the third corner pair's rest is unused. The corner at (0, 0) cuts the
        // notch.
        var notched = new Vector4(Row(new(-1, 1, 0, 0), new(1, 1, 1, -1), new(-1, -1, 0, 0)), 5, 0, 0);
        Assert.Equal(-1, ShapeField.Evaluate(ShapeKind.Polygon, new(0, -1), new(2), notched, 0, 0), 0.001f);
        Assert.Equal(MathF.Sqrt(2), ShapeField.Evaluate(ShapeKind.Polygon, new(0, 2), new(2), notched, 0, 0), 0.001f);
        // The nearest point is (2, 1): two notch sides of 2√2 each, then 1 down the right side.
        Assert.Equal(4 * MathF.Sqrt(2) + 1, ShapeField.Along(ShapeKind.Polygon, new(3, 1), new(2), notched, 0, 0, out _), 0.001f);
    }

    [Theory]
    [InlineData(0, 1.5f)]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    public void A_polyline_ends_as_its_cap_says(float cap, float beyond)
    {
        // Probed at 4.5, cap 0 ends the line at the box edge of 3, cap 1 at 2.5 and cap 2 at 3.5.
        var line = new Vector4(Row(new Vector4(-1, 0, 1, 0)), 2, 0.5f, -1);
        Assert.All((float[])[-4.5f, 4.5f], x => Assert.Equal(beyond, ShapeField.Evaluate(ShapeKind.Polyline, new(x, 0), half, line, 0, cap), 0.001f));
    }

    [Theory]
    [InlineData(0, "###")]
    [InlineData(1, "#..")]
    [InlineData(2, ".#.")]
    [InlineData(3, "#.#")]
    public void A_composite_joins_its_parts(float operation, string covered)
    {
        const float Circle = (float)ShapeKind.Circle;
        // A part takes four texels: kind with operation, placement, size, and the shape's own
        // numbers. The overlapping circles are joined as union, difference, intersection and
        // exclusive or, in that order.
        var row = Row(new(Circle, 0, 0, 0), new(0.5f, 0, 1, 0), new(1, 1, 0, 0), default, new(Circle, operation, 0, 0), new(-0.5f, 0, 1, 0), new(1, 1, 0, 0), default);
        var distances = ((float[])[-2, 0, 2]).Select(x => ShapeField.Evaluate(ShapeKind.Composite, new(x, 0), new(3, 2), new(row, 2, 1.5f, 1), 0, 0));
        Assert.Equal(covered, string.Concat(distances.Select(distance => distance < 0 ? '#' : '.')));
    }

    [Fact]
    public void A_composite_that_holds_itself_ends()
    {
        // Whichever row comes next, its content is to name it.
        var row = Row(new Vector4(0.123f));
        // Taking the row and letting it go frees it for the next reference, whose content must
        // already contain its number.
        ShapeVertexAtlas.Instance.Retain(row);
        ShapeVertexAtlas.Instance.Release(row);
        var itself = new Vector4(row, 1, 1, 1);
        Assert.Equal(row, Row(new((float)ShapeKind.Composite, 0, 0, 0), new(0, 0, 1, 0), new(1, 1, 0, 0), itself));
        // The nesting is cut off, and with no real shape found the answer is Unreachable instead
        // of endless recursion.
        Assert.Equal(ShapeField.Unreachable, ShapeField.Evaluate(ShapeKind.Composite, default, Vector2.One, itself, 0, 0));
    }
}
