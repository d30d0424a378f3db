using System.Numerics;
using Zarnock.Engine;

namespace Halvane.Tests.Paints;

public sealed class PaintTests
{
    static PaintProjection Project(PaintProjectionKind kind = PaintProjectionKind.Linear, PaintFit fit = PaintFit.Stretch, float angle = 0, float scale = 1) =>
        PaintProjection.Default with { kind = kind, fit = fit, angle = angle, scale = scale };

    [Theory]
    [InlineData(0, 1, 0, 0, 1, 1)]
    [InlineData(0, 2, -0.5, -0.5, 1.5, 1.5)]
    [InlineData(0, float.NaN, 0, 0, 1, 1)]
    [InlineData(90, 1, 0, 1, 1, 0)]
    public void The_corners_of_the_bounds_are_the_corners_of_the_paint(float angle, float scale, float u0, float v0, float u1, float v1)
    {
        var frame = PaintProjectionMath.BuildFrame(Project(angle: angle, scale: scale), new(10, 20, 40, 20));
        Assert.Equal(0, Vector2.Distance(new(u0, v0), PaintProjectionMath.Coord(frame, 10, 20)), 1e-5);
        Assert.Equal(0, Vector2.Distance(new(u1, v1), PaintProjectionMath.Coord(frame, 50, 40)), 1e-5);
    }

    [Theory]
    [InlineData(PaintFit.Stretch, 20, 10)]
    [InlineData(PaintFit.Contain, 10, 10)]
    [InlineData(PaintFit.Cover, 20, 20)]
    [InlineData(PaintFit.Tile, 20, 20)]
    public void Round_paints_and_pictures_keep_their_proportions(PaintFit fit, float halfU, float halfV)
    {
        Rect bounds = new(0, 0, 40, 20);
        var radial = PaintProjectionMath.BuildGradientFrame(Project(PaintProjectionKind.Radial, fit), bounds);
        Assert.Equal((halfU, halfV), (radial.halfU, radial.halfV));
        Assert.Equal(radial, PaintProjectionMath.BuildTextureFrame(Project(fit: fit), bounds, 7, 7));
        Assert.Equal(10, PaintProjectionMath.BuildGradientFrame(Project(fit: fit), bounds).halfV);
        if (fit != PaintFit.Stretch) Assert.Throws<ArgumentOutOfRangeException>("textureWidth", () => PaintProjectionMath.BuildTextureFrame(Project(fit: fit), bounds, 0, 0));
    }

    [Theory]
    [InlineData(PaintSpread.Clamp, 1.2, 1)]
    [InlineData(PaintSpread.Repeat, 1, 0)]
    [InlineData(PaintSpread.Repeat, -0.25, 0.75)]
    [InlineData(PaintSpread.Mirror, 1.5, 0.5)]
    [InlineData(PaintSpread.Mirror, -0.25, 0.25)]
    public void A_gradient_goes_on_beyond_its_ends(PaintSpread spread, float t, float wrapped) => Assert.Equal(wrapped, spread.Wrap(t));

    [Fact]
    public void Shaders_get_kind_and_spread_as_one_number()
    {
        Assert.Equal(34, PaintSpread.Mirror.Pack(PaintKind.OfProjection(PaintProjectionKind.Radial)));
        Assert.Equal(983, PaintSpread.Repeat.PackPattern(3, 9));
        Assert.Throws<ArgumentException>(() => PaintSpread.Clamp.Pack(PaintKind.Pattern));
        Assert.Throws<ArgumentOutOfRangeException>(() => PaintSpread.Inherit.Wrap(0));
        Assert.Throws<ArgumentOutOfRangeException>(() => PaintProjectionMath.BuildFrame(Project(PaintProjectionKind.Inherit), default));
    }

    [Fact]
    public void An_override_leaves_what_it_does_not_set()
    {
        var authored = Project(PaintProjectionKind.Radial, PaintFit.Cover, 30, 2) with { offset = new(0.5f, 0.5f) };
        var over = new PaintProjection
        {
            kind = PaintProjectionKind.Inherit,
            fit = PaintFit.Tile,
            spread = PaintSpread.Inherit,
            angle = float.NaN,
            scale = 3,
            offset = new(float.NaN, 0.25f),
        };
        Assert.Equal(authored with { fit = PaintFit.Tile, scale = 3, offset = new(0.5f, 0.25f) }, PaintInherit.Overlaid(authored, over));
        Assert.NotEqual(over, over);
        Assert.Equal(over with { offset = default }, over with { offset = default });
    }

    [Fact]
    public void A_copy_of_a_paint_has_stops_of_its_own()
    {
        GradientStop[] stops = [new(0, Color.Black), new(1, Color.White)];
        var paint = Paint.Default with { source = PaintSource.Default with { gradient = new(stops, GradientInterpolation.Smooth, takeOwnership: true) } };
        // As a state member, and inside an object that is copied field by field.
        Paint[] copies = [paint.CaptureStateSnapshot(), StateCopy.Copy<Paint[]>([paint])[0]];
        Assert.All(copies, copy => Assert.True(paint.StateEquals(copy)));
        stops[0].time = 0.5f;
        Assert.All(copies, copy => Assert.False(paint.StateEquals(copy)));
    }
}
