/*
 * Builds new paint swatches and providers for tests through object initializers, and puts markup
 * into a host together with modifiers that are bound to one-letter tags.
 */
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane.Tests.Paints;

static class TestPaints
{
    public static readonly Color32 Red = new(255, 0, 0), Black = new(0, 0, 0), White = new(255, 255, 255);

    public static PaintSwatch Solid(string name, Color color) => new() { name = name, paint = new() { source = new() { color = color } } };

    public static PaintSwatch Ramp(string name) => new()
    {
        name = name,
        paint = new()
        {
            source = new()
            {
                kind = PaintSourceKind.Gradient,
                gradient = new([new(0, Color.Hex("E3A93B")), new(1, Color.Hex("6E5A9E"))], GradientInterpolation.Smooth),
            },
        },
    };

    /// <summary>
    /// A null texture is passed on as it is, and the kind still says Texture.
    /// </summary>
    public static PaintSwatch Textured(string name, Texture? texture) =>
        new() { name = name, paint = new() { source = new() { kind = PaintSourceKind.Texture, texture = texture } } };

    public static InlinePaintProvider Provider(params PaintSwatch[] swatches)
    {
        var provider = new InlinePaintProvider();
        foreach (var swatch in swatches) provider.Entries.Add(swatch);
        return provider;
    }

    /// <summary>The modifiers answer to the tags a, b, c and so on.</summary>
    public static Glyphora Styled(this TextHost host, string markup, params BaseModifier[] modifiers)
    {
        var text = host.Add(markup);
        // The tag is computed from the index, so modifier 0 answers to a and modifier 2 to c;
        // letters last for 26 modifiers.
        for (var i = 0; i < modifiers.Length; i++) text.Styles.Add(Style.Tag(modifiers[i], $"{(char)('a' + i)}"));
        return text;
    }
}
