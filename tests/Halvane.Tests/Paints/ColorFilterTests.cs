using System.Numerics;
using Zarnock.Engine;

namespace Halvane.Tests.Paints;

public sealed class ColorFilterTests
{
    public static TheoryData<ColorFilter, Color, Color> Filters => new()
    {
        { new GrayscaleFilter(), new(1, 0, 0, 0.5f), new(0.2126f, 0.2126f, 0.2126f, 0.5f) },
        { new SaturationFilter { Amount = -1 }, new(0, 1, 0), new(0.7152f, 0.7152f, 0.7152f) },
        { new SaturationFilter(), new(0.2f, 0.4f, 0.6f), new(0.2f, 0.4f, 0.6f) },
        { new HueRotateFilter { Degrees = 180 }, new(1, 0, 0), new(0, 0.4252f, 0.4252f) },
        { new HueRotateFilter { Degrees = 360 }, new(0.2f, 0.4f, 0.6f), new(0.2f, 0.4f, 0.6f) },
        { new BrightnessFilter { Amount = 2 }, new(0.2f, 0.4f, 0.6f), new(0.4f, 0.8f, 1) },
        { new ContrastFilter { Amount = 2 }, new(0.25f, 0.5f, 0.75f), new(0, 0.5f, 1) },
        { new ExposureFilter { Stops = -1 }, new(0.2f, 0.4f, 0.6f), new(0.1f, 0.2f, 0.3f) },
        { new InvertFilter(), new(0.2f, 0.4f, 0.6f), new(0.8f, 0.6f, 0.4f) },
        { new SepiaFilter(), new(0, 0, 1), new(0.189f, 0.168f, 0.131f) },
        { new TintFilter { Color = new(1, 0.5f, 0, 0) }, new(0.2f, 0.4f, 0.6f), new(0.2f, 0.2f, 0) },
        { new ColorMatrixFilter { Matrix = new(Vector4.UnitZ, Vector4.UnitY, Vector4.UnitX) }, new(0.2f, 0.4f, 0.6f), new(0.6f, 0.4f, 0.2f) },
    };

    [Theory, MemberData(nameof(Filters))]
    public void A_filter_changes_colours_as_its_name_says(ColorFilter filter, Color color, Color expected) =>
        Assert.Equal(0, Vector4.Distance(expected, filter.ToMatrix().Transform(color)), 1e-5);

    [Fact]
    public void Filters_follow_each_other()
    {
        var (tint, invert) = (new TintFilter { Color = new(0.5f, 0.5f, 0.5f) }.ToMatrix(), new InvertFilter().ToMatrix());
        Assert.Equal(new Color(0.9f, 0.8f, 0.7f), ColorMatrix.Multiply(invert, tint).Transform(new Color(0.2f, 0.4f, 0.6f)));
        Assert.Equal(new Color32(255, 0, 127, 9), invert.Tinted(new(0, 255, 128)).Transform(new Color32(77, 255, 255, 9)));
        Assert.True(new SaturationFilter().ToMatrix().IsIdentity);
        Assert.Equal(new Color32(2, 4, 0, 1), new ColorMatrix(new(0.5f, 0, 0, 0), new(0, 0.5f, 0, 0), new(-1, 0, 0, 0)).Transform(new Color32(5, 7, 9, 1)));
    }

    [Fact]
    public void A_filter_tells_of_a_changed_setting_once()
    {
        var filter = new ColorMatrixFilter();
        var changes = 0;
        filter.Changed += (IStateChangeSource _, in StateChange _) => changes++;
        filter.Matrix = ColorMatrix.Identity;
        Assert.Equal(0, changes);
        var row = (PropertyAccessor<ColorMatrixFilter, Vector4>)Array.Find(((IPropertySource)filter).PropertyAccessors, static p => p.Name == "matrix.g")!;
        row.Set(filter, Vector4.One);
        Assert.Equal((1, new ColorMatrix(Vector4.UnitX, Vector4.One, Vector4.UnitZ)), (changes, filter.Matrix));
        Assert.Equal("ColorMatrix", filter.ToString());
    }
}
