using System.Numerics;
using Halvane.Tests.Components;
using Halvane.Tests.Paints;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Testing;

namespace Halvane.Tests.Decorations;

public sealed class InlineSpriteTests : IDisposable
{
    readonly TextHost host = new();
    readonly InlineSprite flag = new() { Name = "Flag", Sprite = Pennant() };
    readonly InlineSpriteProvider provider = new();
    readonly SpriteModifier modifier;

    public InlineSpriteTests()
    {
        provider.Entries.Add(flag);
        modifier = new() { Provider = provider };
    }

    public void Dispose()
    {
        host.Dispose();
        SpriteFont.DisposeInstance();
    }

    /// <summary>A triangle twice as wide as high, with its right angle at the top left, in the right half of its texture.</summary>
    static Sprite Pennant()
    {
        var picture = new Picture(128, 32);
        for (var y = 2; y < 30; y++)
            for (var x = 2; x < 2 * y; x++) picture[64 + x, y] = new(216, 87, 74);
        return new(picture.ToTexture(), new(64, 0, 64, 32));
    }

    Glyphora Add(string markup)
    {
        var text = host.Styled(markup, new SizeModifier());
        text.Styles.Add(Style.Tag(modifier, "sprite"));
        return text;
    }

    /// <summary>In em, from the pen of the text's first box.</summary>
    Rect SpriteBox(Glyphora text)
    {
        var bounds = DrawnQuad.Of(host, text).First(quad => quad.Texture is not null).Bounds;
        var baseline = 50 - text.ResultGlyphs[^1].y;
        return new(Vector2.Round((bounds.Position - new Vector2(-200, baseline)) * 2.5f) / 100, Vector2.Round(bounds.Size * 2.5f) / 100);
    }

    [Theory]
    [InlineData("flag", 0, 0, 1, 0.5f)]
    [InlineData("FLAG,,false", 0, 0, 1, 1)]
    [InlineData("flag,,,3,,,,,0.5 0.5", 0.5f, 0, 2, 1)]
    [InlineData("flag,,,1 2,0.25 -0.5,,,,0 1", 0.25f, 1, 1, 0.5f)]
    [InlineData("flag,,,2,,,,,0.5 0.5,90", 0.5f, -0.5f, 1, 2)]
    public void A_sprite_fills_its_box_as_the_tag_says(string parameters, float x, float y, float width, float height) =>
        Assert.Equal(new(x, y, width, height), SpriteBox(Add($"<sprite={parameters}>H")));

    [Fact]
    public void A_tag_puts_in_a_sprite_that_does_more_besides()
    {
        var text = host.Add("<sprite=flag>H");
        text.Styles.Add(Style.Tag(new CompositeModifier(modifier, new ShadowModifier()), "sprite"));
        Assert.Equal(new(0, 0, 1, 0.5f), SpriteBox(text));
    }

    [Fact]
    public void A_box_gets_and_loses_its_spacing_with_its_width()
    {
        var text = Add("<sprite=flag>H");
        text.Styles.Add(Style.WholeText(new CharacterSpacingModifier(), "9px"));
        foreach (var (advance, place) in new[] { (0f, 0f), (1, 49), (0, 0), (0.5f, 29) })
        {
            flag.Advance = advance;
            host.Step(2);
            Assert.Equal(place, text.ResultGlyphs[^1].x, 0.01f);
        }
    }

    [Theory]
    [InlineData("auto", 40, 80)]
    [InlineData("60px", 120, 120)]
    public void A_box_in_a_cell_takes_another_width_together_with_its_neighbours_or_not_at_all(string cells, float small, float large)
    {
        var text = Add("<sprite=flag>i");
        text.Styles.Add(Style.WholeText(new CharacterWidthModifier(), cells));
        foreach (var (advance, width) in new[] { (0.5f, small), (1, large), (0.5f, small) })
        {
            flag.Advance = advance;
            host.Step(2);
            Assert.Equal(width, text.ResultSize.X, 0.1f);
        }
    }

    [Fact]
    public void A_tag_goes_before_the_last_override_and_that_before_the_entry()
    {
        InlineSpriteOverride first = new() { Key = "flag", Size = new(9) }, last = new() { Key = "FLAG", Size = new(float.NaN, 2), PreserveAspect = InheritBool.False };
        var text = Add("<sprite=flag>H");
        host.Step();
        modifier.Overrides.Add(first);
        modifier.Overrides.Add(last);
        Assert.Equal(new(1, 2), SpriteBox(text).Size);

        first.Size = new(8);
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
        last.Size = new(3, 2);
        Assert.Equal(new(3, 2), SpriteBox(text).Size);
        text.Text = "<sprite=flag,,,4>H";
        Assert.Equal(new(4, 2), SpriteBox(text).Size);
        last.Key = "other";
        Assert.Equal(new(4, 2), SpriteBox(text).Size);
        first.PreserveAspect = InheritBool.False;
        Assert.Equal(new(4, 8), SpriteBox(text).Size);

        var unused = new InlineSpriteOverride { Key = "unused", Size = new(1), PreserveAspect = InheritBool.False };
        modifier.Overrides.Add(unused);
        host.Step();
        unused.Key = "flag";
        Assert.Equal(new(4, 1), SpriteBox(text).Size);
    }

    [Fact]
    public void Later_sprites_lie_over_earlier_ones()
    {
        var dot = new InlineSprite { Name = "dot", Sprite = new(new Picture(8, 8).ToTexture()) };
        provider.Entries.Add(dot);
        var text = Add("");
        foreach (var order in new[] { new[] { flag, dot }, [dot, flag] })
        {
            text.Text = string.Concat(order.Select(sprite => $"<sprite={sprite.Name}>"));
            Assert.Equal(order.Select(sprite => sprite.Sprite!.Texture), DrawnQuad.Of(host, text).Select(quad => quad.Texture));
        }
    }

    [Theory]
    [InlineData("", "#00FF00FF")]
    [InlineData(",I", "#FF0000FF")]
    [InlineData(",#0000FF80", "#0000FF80")]
    [InlineData(",nonsense", "#00FF00FF")]
    public void A_sprite_is_tinted_by_its_entry_its_text_or_its_tag(string parameters, string color)
    {
        var text = Add($"<sprite=flag{parameters}>");
        text.Color = new(1, 0, 0, 1);
        host.Step();
        flag.Color = new(0, 1, 0, 1);
        Assert.Equal(color, PaintRef.Solid(DrawnQuad.Of(host, text).Single().Color).ToToken());
    }

    [Fact]
    public void Lines_make_room_for_a_box_and_follow_its_entry_without_being_shaped_again()
    {
        var text = Add("<a=200%><sprite=flag></a>H");
        host.Step();
        var (pen, shapings) = (text.ResultGlyphs[1], 0);
        Assert.Equal(80, pen.x, 0.01f);

        text.TextProcessor!.Shaped.Subscribe(() => shapings++);
        (flag.Advance, flag.LineHeightAbove) = (2, 3);
        host.Step();
        Assert.Equal((160, 0), (MathF.Round(text.ResultGlyphs[1].x), shapings));
        Assert.True(text.ResultGlyphs[1].y > pen.y + 20);
    }

    [Fact]
    public void A_name_is_found_once_there_is_an_entry_and_a_box_stays_without_its_sprite()
    {
        var text = Add("<sprite=later>H");
        host.Step();
        flag.Name = "unused";
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
        flag.Name = "later";
        Assert.Equal(new(1, 0.5f), SpriteBox(text).Size);

        flag.Sprite = null;
        Assert.Null(DrawnQuad.Of(host, text).Single().Texture);
        Assert.Equal(40, text.ResultGlyphs[1].x, 0.01f);
        flag.Sprite = Pennant();
        Assert.Equal(new(1, 0.5f), SpriteBox(text).Size);
    }

    [Fact]
    public void A_text_follows_the_entries_and_overrides_of_its_preset()
    {
        var (preset, row) = (new StylePreset(), new InlineSpriteOverride { Key = "flag" });
        preset.Enable();
        preset.Styles.Add(Style.FromSource(new InlineTagRule("sprite"), modifier));
        var text = host.Add("<sprite=flag>H");
        text.StylePresets.Add(preset);
        host.Step();
        flag.Size = new(2);
        Assert.Equal(new(2, 1), SpriteBox(text).Size);
        modifier.Overrides.Add(row);
        host.Step();
        row.PreserveAspect = InheritBool.False;
        Assert.Equal(new(2, 2), SpriteBox(text).Size);
    }

    [Fact]
    public void Effects_go_by_a_sprite_s_silhouette_and_filters_recolour_it()
    {
        (flag.Size, flag.Advance) = (new(2, 1), 2.3f);
        var text = host.Styled(
            "<sprite=flag><a><sprite=flag></a>\n<b><sprite=flag></b><c><sprite=flag></c>",
            new ShadowModifier(), new StrokeModifier { ColorGlyphs = ColorGlyphPolicy.Apply }, new FilterModifier());
        text.Styles.Add(Style.FromSource(new InlineTagRule("sprite"), modifier));
        (text.FontSize, text.Rect.SizeDelta) = (180, new(900, 600));
        host.Step(3);
        StoredPicture.Check(host.Draw(), "Sprites", share: 0.002);
    }
}
