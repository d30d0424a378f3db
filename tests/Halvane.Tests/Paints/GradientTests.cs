using Zarnock.Engine;
using static Halvane.GradientInterpolation;

namespace Halvane.Tests.Paints;

public sealed class GradientTests
{
    static readonly Color s_red = new(1, 0, 0), s_green = new(0, 1, 0), s_blue = new(0, 0, 1);

    static Gradient Make(GradientInterpolation interpolation, params (float Time, Color Color)[] stops) =>
        new([.. stops.Select(static stop => new GradientStop(stop.Time, stop.Color))], interpolation);

    [Theory]
    [InlineData(Smooth, 128)]
    [InlineData(Linear, 188)]
    [InlineData(Perceptual, 99)]
    public void Between_black_and_white_lies_another_grey_for_each_way_of_mixing(GradientInterpolation interpolation, int grey)
    {
        var middle = (Color32)(Gradient.Default with { Interpolation = interpolation }).Evaluate(0.5f);
        Assert.Equal(new((byte)grey, (byte)grey, (byte)grey), middle);
    }

    [Fact]
    public void Stops_are_put_in_order_and_rule_up_to_their_place()
    {
        var gradient = Make(Stepped, (1, s_green), (0.2f, s_red), (0.5f, s_blue));
        Assert.Equal([s_red, s_red, s_red, s_blue, s_blue, s_green, s_green], ((float[])[float.NaN, -1, 0.2f, 0.3f, 0.5f, 0.51f, 2]).Select(gradient.Evaluate));
        Assert.Equal([s_red, s_green], ((float[])[1, 1.9f]).Select(t => gradient.Evaluate(t, PaintSpread.Repeat)));

        var hard = Make(Smooth, (0, s_red), (0.5f, s_red), (0.5f, s_blue), (1, s_blue));
        Assert.Equal((s_red, s_blue), (hard.Evaluate(0.5f), hard.Evaluate(0.50001f)));
        Assert.Equal([s_green, s_red, s_blue], Make(Smooth, (0.5f, s_red), (0.5f, s_blue)).WithAddedStop(new(0, s_green)).Stops.Select(stop => stop.color));
        Assert.Equal((Color.White, s_green), (default(Gradient).Evaluate(0.3f), Make(Smooth, (0.7f, s_green)).Evaluate(0)));
    }

    [Fact]
    public void A_changed_gradient_is_another_one()
    {
        var gradient = Make(Smooth, (0, s_red), (1, s_blue));
        var longer = gradient.WithAddedStop(new(0.5f, s_green));
        Assert.Equal((2, s_green), (gradient.Stops.Length, longer.Stops[1].color));
        Assert.Equal(gradient, longer.WithoutStopAt(1));
        Assert.Equal(gradient.GetHashCode(), longer.WithoutStopAt(1).GetHashCode());
        Assert.NotEqual(gradient, gradient.WithStop(0, new(0, s_green)));
        Assert.NotEqual(gradient, gradient with { Interpolation = Linear });
        Assert.False(gradient.WithoutStopAt(0).WithoutStopAt(0).IsValid);
        Assert.Throws<ArgumentOutOfRangeException>(() => gradient.WithStop(2, default));
    }
}
