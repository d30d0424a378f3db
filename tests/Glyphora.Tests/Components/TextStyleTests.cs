/*
 * Checks how styles reach a text, be it from its own list, from a shared preset or from the global
 * one, and what they then do to it. The constructor makes a host with one text that holds a b tag
 * and a faint tag, and a preset that knows only faint. Tests change styles, presets or settings,
 * let the host step so that the text is processed, and then read its mesh, buffers or runtime
 * styles. Dispose also resets the static settings instance, which some tests replace and which
 * would otherwise outlive them.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Halvane.Tests.Components;

public sealed class TextStyleTests : IDisposable
{
    readonly TextHost host = new();
    readonly StylePreset preset = new();
    readonly AlphaModifier faint = new() { Alpha = 0.4f };
    readonly Glyphora text;

    public TextStyleTests()
    {
        preset.Styles.Add(Style.Tag(faint, "faint"));
        text = host.Add("<b>A</b><faint>B</faint>");
    }

    public void Dispose()
    {
        GlyphoraSettings.SetInstance(null);
        host.Dispose();
    }

    /// <summary>What is shown, and the alpha of each letter's first corner.</summary>
    string Shown
    {
        get
        {
            // Steps first, so that changes since the last reading are in the mesh. A letter has
            // four vertices, so letter i starts at byte 4 * i * stride; 12 bytes of position come
            // before the colour, which puts its alpha at byte 15.
            host.Step();
            var bytes = text.CanvasRenderers.Single().Mesh.GetVertices().ToArray();
            var stride = text.CanvasRenderers.Single().Mesh.Layout.Stride();
            return $"{text.CleanText} {string.Join(' ', Enumerable.Range(0, bytes.Length / stride / 4).Select(i => bytes[4 * i * stride + 15]))}";
        }
    }

    [Fact]
    public void A_preset_means_the_same_in_every_text_and_changes_in_all_of_them()
    {
        Assert.Null(text.AttributeParser);
        text.StylePresets.Add(preset);
        // A tag that no style knows stays in the text as letters: the b tags and A make eight
        // letters at 255, and B gets 0.4 * 255 = 102.
        Assert.Equal("<b>A</b>B 255 255 255 255 255 255 255 255 102", Shown);

        // A new value in a modifier has to reach the mesh (0.6 * 255 = 153) without a new style
        // graph; the revision may differ only once styles are added, disabled or cleared.
        var revision = text.StyleGraphRevision;
        faint.Alpha = 0.6f;
        Assert.Equal("<b>A</b>B 255 255 255 255 255 255 255 255 153", Shown);
        Assert.Equal(revision, text.StyleGraphRevision);

        preset.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        Assert.Equal("AB 255 153", Shown);
        preset.Styles[1].Enabled = false;
        Assert.Equal("<b>A</b>B 255 255 255 255 255 255 255 255 153", Shown);
        preset.Styles.Clear();
        Assert.StartsWith("<b>A</b><faint>B</faint> ", Shown);
        Assert.NotEqual(revision, text.StyleGraphRevision);

        text.StylePresets.Clear();
        // This step lets the text drop the preset, so that a style added to it afterwards gives
        // the text nothing to do.
        host.Step();
        preset.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
    }

    [Fact]
    public void A_style_that_a_living_preset_gets_before_it_can_be_used_works_once_it_can()
    {
        text.StylePresets.Add(preset);
        Assert.StartsWith("<b>A</b>B", Shown);
        // Without a Root the graph can't be used, so the b tags stay letters. Setting it later
        // must be enough to have the text parsed again.
        var unfinished = new ModifierGraphPreset();
        preset.Styles.Add(Style.Tag(new ModifierGraphModifier { Preset = unfinished }, "b"));
        Assert.StartsWith("<b>A</b>B", Shown);
        unfinished.Root = new BoldModifier();
        Assert.Equal("AB 255 102", Shown);
    }

    [Fact]
    public void Links_stop_opening_addresses_with_their_preset_and_are_not_made_anew()
    {
        var link = new LinkModifier();
        preset.Styles.Add(Style.Tag(link, "link"));
        text.StylePresets.Add(preset);
        host.Step();
        link.AutoOpenUrl = false;
        // Index 1 is the link, as the constructor put faint at 0. The runtime style must have the
        // new value at once, with no step between.
        Assert.False(((LinkModifier)text.RuntimeStyles.Styles[1].Modifier!).AutoOpenUrl);
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
    }

    [Fact]
    public void Places_that_code_marks_follow_the_text_while_it_is_hidden_or_empty()
    {
        var (source, marked) = (new MutableRangeSource(), host.Add("Hello world"));
        marked.Styles.Add(Style.FromSource(source, new ColorModifier()));
        // Measuring another string must not disturb the text's own revision, for which the range
        // of "world", (6, 5), is set next.
        marked.MeasureText(new() { text = "Bye" });
        source.SetRanges(marked.CaptureTextSnapshot().Revision, [new(6, 5)]);
        host.Step();
        Assert.Equal(new TextRange(6, 5), source.CaptureEntities().Single().Segments.Single().Range);

        // The range must also follow an edit made while the text is disabled: in "Oh, world" the
        // marked word starts at 4.
        marked.Enabled = false;
        marked.Text = "Oh, world";
        marked.Enabled = true;
        host.Step();
        Assert.Equal(new TextRange(4, 5), source.CaptureEntities().Single().Segments.Single().Range);
        // Once the text was empty nothing is marked, and later letters must not bring the range
        // back.
        marked.Text = "";
        host.Step();
        marked.Text = "Hi";
        host.Step();
        Assert.Equal((2, 0), (marked.CodepointCount, source.Count));
        marked.Text = "Ben: hello\nAnna: hi";
        // Ranges count for one revision of the text, so it is captured after the new text is set.
        // "Anna" starts at 11, after ten letters and a line break.
        source.SetRanges(marked.CaptureTextSnapshot().Revision, [new(11, 4)]);
        host.Step();
        Assert.Equal(new TextRange(11, 4), source.CaptureEntities().Single().Segments.Single().Range);
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void A_new_colour_leaves_the_waves_of_others_as_they_are()
    {
        var (color, both) = (new ColorModifier(), new CompositeModifier());
        both.Modifiers.Add(color);
        // With manual clocks the waves don't move between the two readings, so a difference could
        // only come from the new colour.
        both.Modifiers.Add(new WaveModifier { Clock = PlaybackClock.Manual });
        text.Styles.Add(Style.Tag(new WaveModifier { Clock = PlaybackClock.Manual }, "a"));
        text.Styles.Add(Style.Tag(both, "b"));
        text.SetText("<a>nnn</a> <b>nnn</b>");
        var before = Places();
        color.Color = new(1, 2, 3);
        Assert.Equal(before, Places());

        float[] Places()
        {
            host.Step();
            var mesh = text.CanvasRenderers.Single().Mesh;
            // Byte 4 of a vertex is where the Y of its position starts.
            return [.. Enumerable.Range(0, mesh.VertexCount).Select(i => BitConverter.ToSingle(mesh.GetVertices()[(i * mesh.Layout.Stride() + 4)..]))];
        }
    }

    [Fact]
    public void A_language_can_be_set_for_all_of_a_text()
    {
        text.SetText("a");
        text.Language = "ja";
        host.Step();
        Assert.Equal(("ja", LanguageRegistry.Register("ja")), (text.Language, text.Buffers!.shapedRuns[0].language));
        text.Language = "";
        host.Step();
        Assert.Null(text.Language);
        Assert.NotEqual(LanguageRegistry.Register("ja"), text.Buffers.shapedRuns[0].language);
    }

    [Fact]
    public void The_programs_own_preset_comes_last_and_can_be_refused()
    {
        GlyphoraSettings.SetInstance(new());
        GlyphoraSettings.GlobalStylePreset = preset;
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        Assert.Equal("AB 255 102", Shown);
        // The global preset was set before the text had a style, yet its style comes after the
        // text's own.
        Assert.Equal([typeof(BoldModifier), typeof(AlphaModifier)], text.RuntimeStyles.Styles.Select(style => style.Modifier!.GetType()));

        text.UseGlobalStylePreset = false;
        Assert.StartsWith("A<faint>B</faint> ", Shown);
        text.UseGlobalStylePreset = true;
        GlyphoraSettings.GlobalStylePreset = null;
        Assert.StartsWith("A<faint>B</faint> ", Shown);
    }

    [Fact]
    public void Other_settings_hold_for_texts_that_are_there_already()
    {
        host.Step();
        // The text has 24 letters, tags included, which is more than the threshold of 10. It was
        // processed before, so the new settings must reach it without an edit.
        GlyphoraSettings.SetInstance(SettingsReader.Read<GlyphoraSettings>("""{ "virtualizationThreshold": 10 }"""u8, "settings.json"));
        host.Step();
        Assert.True(text.IsWindowed);
        GlyphoraSettings.SetInstance(new());
        host.Step();
        Assert.False(text.IsWindowed);
    }

    [Fact]
    public void Styles_that_can_t_work_together_are_refused()
    {
        var style = Style.Tag(new BoldModifier(), "b");
        text.Styles.Add(style);
        Assert.Throws<ArgumentException>(() => text.Styles.Add(style));
        Assert.Throws<ArgumentException>(() => text.StylePresets.Add(null!));
        // The modifier already belongs to the first style. The count below shows that refused
        // styles leave nothing behind.
        Assert.ThrowsAny<Exception>(() => text.Styles.Add(Style.WholeText(style.Modifier!)));
        Assert.Single(text.Styles);

        var breaks = new LineBreakParseRule();
        text.AddRule(breaks);
        text.AddRule(new TagRule("i"));
        // The line break rule becomes the second style; the tag rule, which has no modifier to go
        // with it, gives a message and no style.
        Assert.Equal((2, 1), (text.Styles.Count, host.Messages.Count));
        Assert.True(text.RemoveRule(breaks));
        Assert.False(text.RemoveRule(breaks));
    }

    [Fact]
    public void Sizes_colours_and_slants_are_read_from_the_tags()
    {
        text.Styles.Add(Style.Tag(new SizeModifier(), "size"));
        text.Styles.Add(Style.Tag(new ColorModifier(), "color"));
        text.SetText("ab<size=200%>cd<size=50%>ef</size></size>");
        host.Step();
        // Copied before the next step fills the buffers again. Dividing by the plain widths gives
        // the factors: ef has 0.5 and not 1, because an inner percentage counts from the text's
        // size, not from the 200% around it.
        var widths = text.Buffers!.cpWidths.Span.ToArray();
        text.SetText("abcdef");
        host.Step();
        Assert.Equal([1, 1, 2, 2, 0.5, 0.5], widths.Zip(text.Buffers.cpWidths.Span.ToArray(), (a, b) => Math.Round(a / b, 3)));

        text.SetText("a<color=#D8574A>b</color>");
        host.Step();
        Assert.False(ColorModifier.TryGetColor(text.Buffers, 0, out _));
        Assert.True(ColorModifier.TryGetColor(text.Buffers, 1, out var color));
        Assert.Equal(new Color32(0xD8, 0x57, 0x4A), color);
    }

    /// <summary>
    /// After # exactly two hex digits are read, so one or three are refused. Values above 1 are not
    /// clamped, and null stands for a failed parse.
    /// </summary>
    [Theory]
    [InlineData("50%", 0.5f)]
    [InlineData("0.5", 0.5f)]
    [InlineData("#80", 128 / 255f)]
    [InlineData("150%", 1.5f)]
    [InlineData("#8", null)]
    [InlineData("#800", null)]
    [InlineData("abc%", null)]
    [InlineData("", null)]
    public void An_alpha_is_a_number_a_percentage_or_a_byte(string token, float? expected) =>
        Assert.Equal(expected, AlphaModifier.ParseAlpha(token, out var value) ? value : null);

    /// <summary>
    /// The byte for a number is the slant + 103, so 30 gives 133. For -150 it is 3, the same as
    /// -100 would give, while the style itself keeps -150. Letters are read in either case, and an
    /// unknown token means Auto.
    /// </summary>
    [Theory]
    [InlineData("30", ItalicMode.Synthetic, 30, 133, "30")]
    [InlineData("2.5", ItalicMode.Synthetic, 2, 105, "2")]
    [InlineData("-150", ItalicMode.Synthetic, -150, 3, "-150")]
    [InlineData("F", ItalicMode.FontSlant, 0, 255, "f")]
    [InlineData("r", ItalicMode.RealOnly, 0, 2, "r")]
    [InlineData("other", ItalicMode.Auto, 0, 1, "")]
    public void A_slant_is_a_number_or_a_letter(string token, ItalicMode mode, int slant, byte encoded, string written)
    {
        var style = ItalicStyle.FromToken(token);
        Assert.Equal((new ItalicStyle(mode, slant), encoded, written), (style, ItalicModifier.Encode(style), style.ToToken()));
    }

    [Fact]
    public void Bold_is_heavier_than_the_font_and_wider_when_no_face_is()
    {
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        // The third n asks for a weight of 400, no heavier than the font, and the fourth passes r;
        // both must keep the plain width.
        text.SetText("n<b>n</b><b=400>n</b><b=,r>n</b>");
        host.Step();
        var widths = text.Buffers!.cpWidths.Span;
        // 300 steps of weight are 1/24 em.
        Assert.Equal(widths[0] + 40 / 24f, widths[1], 2);
        Assert.Equal((widths[0], widths[0]), (widths[2], widths[3]));
        // A bold font is widened by as much, so the added weight counts from the font's own.
        text.Font = TextHost.Bold;
        text.SetText("n<b>n</b>");
        host.Step();
        widths = text.Buffers.cpWidths.Span;
        Assert.Equal(widths[0] + 40 / 24f, widths[1], 2);
    }
}
