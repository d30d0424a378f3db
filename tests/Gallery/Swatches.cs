/*
 * Builds the paints that markup calls by name: the gradients sunset and mist, and the tiled
 * texture checks. Each call of Provider makes a new provider with a new texture, which the caller
 * hands to a modifier.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Zarnock.Gallery;

/// <summary>Paints for the pages that show what texts can be painted with.</summary>
static class Swatches
{
    public static IPaintProvider Provider()
    {
        var provider = new InlinePaintProvider();
        provider.Entries.Add(Ramp("sunset", "E3A93B", "D8574A", "6E5A9E"));
        provider.Entries.Add(Ramp("mist", "9FD8CF", "F6D98A"));
        provider.Entries.Add(new()
        {
            name = "checks",
            mapping = PaintMapping.Glyph,
            paint = new() { source = new() { kind = PaintSourceKind.Texture, texture = Checks() }, projection = new() { fit = PaintFit.Tile, scale = 3 } },
        });
        return provider;
    }

    static PaintSwatch Ramp(string name, params string[] colors)
    {
        // Spreads the colours evenly: three stand at 0, 0.5 and 1. It takes two or more, as a
        // single one would divide zero by zero and get no valid place.
        var stops = colors.Select((hex, i) => new GradientStop(i / (colors.Length - 1f), Color.Hex(hex)));
        var source = new PaintSource { kind = PaintSourceKind.Gradient, gradient = new([.. stops], GradientInterpolation.Smooth) };
        return new() { name = name, paint = Paint.Default with { source = source } };
    }

    static Texture Checks()
    {
        var picture = new Picture(16, 16);
        // Compares the half of the row with the half of the picture: pixels 0 and 136 get the
        // first colour, pixel 8 the second, so opposite quarters match.
        for (var i = 0; i < picture.Pixels.Length; i++) picture.Pixels[i] = (Color32)Color.Hex(i / 8 % 2 == i / 128 ? "2E7D76" : "E3A93B");
        return picture.ToTexture("Checks");
    }
}
