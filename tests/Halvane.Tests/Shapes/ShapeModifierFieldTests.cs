/*
 * Checks ShapeModifierField by sample points: ModifyPoint takes a point of the changed picture and
 * must return the point of the plain shape that shows there. Modify hands it one fixed box,
 * centred on (10, 0) with half sizes 4 and 2, and Near allows for rounding. Ridge is tested apart,
 * as a height at a distance along an outline.
 */
using System.Numerics;

namespace Halvane.Tests.Shapes;

public sealed class ShapeModifierFieldTests
{
    static Vector2 Modify(ShapeModifierKind kind, Vector2 q, Vector4 a, Vector4 b = default) =>
        ShapeModifierField.ModifyPoint(kind, q, new(a, b), new(10, 0, 4, 2), default);

    static void Near(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.001f, $"{actual} is not {expected}.");

    /// <summary>
    /// A twist fades from the centre to the corners: (12, 1) lies at half the corner distance and
    /// 2π gives a quarter turn there, while the corner (14, 2) stays. Repeat stops at its last
    /// copy, so 95 loses 2 × 10 and not 9 × 10. An arc of bend 1 rolls the half width 4 into a
    /// quarter circle of radius 8/π.
    /// </summary>
    [Theory]
    [InlineData(ShapeModifierKind.Skew, 1, 0, 0, 0, 0, 12, 2, 10, 2)]
    [InlineData(ShapeModifierKind.PuckerBloat, 2, 0, 0, 0, 0, 12, 0, 11, 0)]
    [InlineData(ShapeModifierKind.Twist, 3, 0, 0, 0, 0, 14, 2, 14, 2)]
    [InlineData(ShapeModifierKind.Twist, 2 * MathF.PI, 0, 0, 0, 0, 12, 1, 11, -2)]
    [InlineData(ShapeModifierKind.Repeat, 0, 3, 0, 10, 0, 25, 4, 5, 4)]
    [InlineData(ShapeModifierKind.Repeat, 0, 3, 0, 10, 0, 95, 4, 75, 4)]
    [InlineData(ShapeModifierKind.Repeat, 1, 2, 3, 10, 5, 31, 11, 21, 1)]
    [InlineData(ShapeModifierKind.Repeat, 2, 4, 0, 0, 0, 1, 7, 7, -1)]
    [InlineData(ShapeModifierKind.Warp, 3, 0.5f, 0, 0, 0, 10, 1, 10, 0)]
    [InlineData(ShapeModifierKind.Warp, 3, 0.5f, 0, 1, 0, 12, 0, 10, 0)]
    [InlineData(ShapeModifierKind.Warp, 0, 1, 0, 0, 0, 10 + 8 / MathF.PI, -8 / MathF.PI, 14, 0)]
    [InlineData(ShapeModifierKind.Warp, 11, 2, 0, 0, 0, 15, 2, 15, 2)]
    public void A_point_leads_back_to_the_plain_shape(ShapeModifierKind kind, float ax, float ay, float az, float bx, float by, float x, float y, float plainX, float plainY) =>
        Near(new(plainX, plainY), Modify(kind, new(x, y), new(ax, ay, az, 0), new(bx, by, 0, 0)));

    [Fact]
    public void No_warp_does_anything_without_a_bend()
    {
        for (var style = 0; style < 15; style++) Near(new(13, 0.5f), Modify(ShapeModifierKind.Warp, new(13, 0.5f), new(style, 0, 0, 0)));
    }

    [Fact]
    public void Moved_corners_lead_to_those_of_the_box()
    {
        // Corner offsets count in half sizes of the box: 0.25 × 4 moves (6, -2) to (7, -2), and
        // (0.5, 1) moves (14, 2) by (2, 2) to (16, 4).
        var (a, b) = (new Vector4(0.25f, 0, 0, -0.5f), new Vector4(0.5f, 1, 0, 0));
        Near(new(6, -2), Modify(ShapeModifierKind.FreeDistort, new(7, -2), a, b));
        Near(new(14, -2), Modify(ShapeModifierKind.FreeDistort, new(14, -3), a, b));
        Near(new(14, 2), Modify(ShapeModifierKind.FreeDistort, new(16, 4), a, b));
        Near(new(11, 1), Modify(ShapeModifierKind.FreeDistort, new(11, 1), default));
    }

    [Fact]
    public void Noise_is_smooth_and_keeps_to_its_amplitude()
    {
        var shifts = Enumerable.Range(-500, 1000).Select(i => new Vector2(i / 50f, 1)).Select(q => Modify(ShapeModifierKind.Noise, q, new(2, 1, 0, 0)) - q).ToArray();
        Assert.InRange(shifts.Max(shift => Math.Max(Math.Abs(shift.X), Math.Abs(shift.Y))), 1, 2);
        Assert.InRange(shifts.Zip(shifts[1..], Vector2.Distance).Max(), 0, 0.2f);
    }

    /// <summary>
    /// Four ridges on a length of 8 repeat every 2 units, from 3 at the start to -3 at 1. At 0.25
    /// the straight form gives 1.5 and the smooth one 3 × cos(π/4) = 2.1213. A negative distance
    /// gives 0.
    /// </summary>
    [Theory]
    [InlineData(1, 0, -3)]
    [InlineData(2, 0, 3)]
    [InlineData(0.25f, 0, 1.5f)]
    [InlineData(0.25f, 1, 2.1213f)]
    [InlineData(-1, 0, 0)]
    public void Ridges_are_spread_over_the_outline(float along, float smooth, float height) =>
        Assert.Equal(height, ShapeModifierField.Ridge(new(new(3, 4, smooth, 0), default), along, 8), 0.001f);
}
