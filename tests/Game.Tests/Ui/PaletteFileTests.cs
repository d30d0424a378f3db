/*
 * Takes palette JSON through PaletteJson.Read and ToConfig, checks the values that come out, and
 * then initializes binders with the palette to see them arrive on an image. The Read helper at the
 * end joins both steps and turns sprite names into sprites with Resources.Load. xUnit builds the
 * class anew for each test case, so the UiHost, its scene and its error list start fresh, and
 * Dispose takes them down.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Tests.Ui;

public sealed class PaletteFileTests : IDisposable
{
    /// <summary>
    /// Colours come in three spellings: eight hex digits with alpha last, three short digits, and
    /// an object of channels. The null list under float_data has to be tolerated as well.
    /// </summary>
    const string File = """
        {
          "id": "harvest",
          "color_data": [{ "Id": "long", "Color": "FF000080" }, { "Id": "short", "Color": "0F0" }, { "Id": "parts", "Color": { "r": 0, "g": 0, "b": 1, "a": 1 } }],
          "composite_gradient_data": [
            { "Id": "sky", "AlphaKeys": [{ "alpha": 0.5, "time": 0 }], "ColorKeys": [{ "Color": "FF0000FF", "Time": 0 }, { "Color": "0000FFFF", "Time": 1 }], "GradientMode": 1 }
          ],
          "sprite_data": [{ "Id": "token", "SpriteName": "coin", "OverwriteSpriteBorders": true, "SpriteBorders": { "x": 1, "y": 2, "z": 3, "w": 4 } }],
          "vector_data": [{ "Id": "place", "Vector": { "x": 5, "y": -6 } }],
          "image_type_data": [{ "Id": "frame", "ImageType": 1 }],
          "float_data": null,
          "particle_system_min_max_gradient_data": [{ "Id": "sparks", "Mode": 2, "ColorMin": "000000FF", "ColorMax": "FFFF00FF" }],
          "keyboard_data": { "visual_data_list": [{ "SymbolStatus": 2, "TextColor": "FF0000FF" }] },
          "cell_data": { "DefaultCellColor": "00FF00FF" },
          "event_book_style": { "frame_name": "quill" }
        }
        """;

    static readonly Color s_red = new(1, 0, 0), s_green = new(0, 1, 0), s_blue = new(0, 0, 1);

    readonly UiHost m_host = new();

    public void Dispose() => m_host.Dispose();

    [Theory]
    [InlineData(false), InlineData(true)]
    public void A_downloaded_palette_reaches_the_screen_also_after_it_was_written_again(bool isRewritten)
    {
        var palette = Read(File);
        if (isRewritten)
        {
            // The second case goes from config back to text and in again, so that the same asserts
            // below also prove that writing loses nothing. The half-transparent red is looked for
            // in the text because its alpha digits would be the first to vanish.
            var text = PaletteJson.Write(VelkPaletteVisualData.Of(palette));
            Assert.Contains("\"FF000080\"", text);
            palette = Read(text);
        }
        Assert.Equal([Color.Hex("FF000080"), s_green, s_blue], palette.ColorDataList.Select(data => data.Color));
        // At 0.3 the colour is plain blue, the key at time 1, and not a mix of red and blue: this
        // gradient mode steps to the next key. The one alpha key gives 0.5 everywhere.
        Assert.Equal(s_blue.WithAlpha(0.5f), palette.Find<CompositeGradientData>("sky")!.CompositeGradient!.Evaluate(0.3f));
        Assert.Equal((Resources.Load<Sprite>("coin"), new Vector4(1, 2, 3, 4)), (palette.SpriteDataList[0].Sprite, palette.SpriteDataList[0].SpriteBorders));
        Assert.Equal(new Vector2(5, -6), palette.Find<Vector2Data>("place")!.Vector);
        // With random at 1 the gradient gives its ColorMax end, FFFF00, which is yellow.
        Assert.Equal(new Color(1, 1, 0), palette.Find<ParticlesStartGradientData>("sparks")!.StartColor!.Evaluate(0, random: 1));
        Assert.Equal((EKeyStatus.Used, s_red), palette.KeyboardData.KeyVisualDataList.Select(key => (key.SymbolStatus, key.TextColor)).Single());
        Assert.Same(Resources.Load<Sprite>("quill"), palette.EventBookStyle.BookFrameSprite);

        var (image, binders) = (new Image(), new PellorPaletteBindersContainer());
        // Two type binders share the image. The one with the unknown id comes last, so it would
        // spoil the Sliced type set for "frame" if a missing entry reset anything.
        Scene.Active.Add(new Node("Screen", rect: UiRect.Fill())
        {
            binders, image, new CellDefaultStyleBinder(image, overrideAlpha: 0.25f), new ImageTypeBinder("frame", image), new ImageTypeBinder("unknown", image),
        });
        binders.Initialize(palette);
        Assert.Equal((s_green.WithAlpha(0.25f), ImageType.Sliced), (image.Color, image.Type));
        Assert.Empty(m_host.Errors);
    }

    [Fact]
    public void A_bad_colour_costs_no_palette_but_a_bad_file_does()
    {
        var palette = Read("""{ "color_data": [{ "Id": "bad", "Color": "sunny" }, { "Id": "good", "Color": "F00" }] }""");
        // The unreadable colour becomes white and is reported with its path in the file, while the
        // entry after it is still read.
        Assert.Equal([Color.White, s_red], palette.ColorDataList.Select(data => data.Color));
        Assert.Equal(["Failed to parse color color_data[0].Color : sunny"], m_host.Errors);
        Assert.Null(PaletteJson.Read(""));
        Assert.ThrowsAny<Newtonsoft.Json.JsonException>(() => PaletteJson.Read("""{ "vector_data": [{ "Vector": { "x": "left" } }] }"""));
    }

    /// <summary>
    /// Only for text that yields a palette, because the result of PaletteJson.Read is used without
    /// a null check.
    /// </summary>
    static VelkPaletteVisualConfig Read(string json) => PaletteJson.Read(json)!.ToConfig(name => Resources.Load<Sprite>(name));
}
