/*
 * Tests the extension points of Halvane with the classes of this namespace: effects, rules,
 * behaviors, selectors, providers and commands. Each test gets its own host, offscreen Gpu and
 * scene with one text. It changes the text or its styles, lets the host step so that the change
 * takes effect, and then looks at ranges, sizes, the typed text or the pixels drawn. The pixel
 * tests tell results apart by colour: the text is black, and what an extension adds is blue.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Outside;

public sealed class OutsideTests : IDisposable
{
    readonly GameHost host = new();
    readonly Gpu gpu;
    readonly Node canvas;
    readonly Glyphora text;

    public OutsideTests()
    {
        host.Start([.. HalvaneStart.Hooks, .. GlyphoraStart.Hooks]);
        gpu = Gpu.OpenOffscreen(400, 200);
        UiScreen.PixelSize = new(400, 200);
        using var font = typeof(OutsideTests).Assembly.GetManifestResourceStream("Font")!;
        var bytes = new byte[font.Length];
        font.ReadExactly(bytes);
        text = new Glyphora { Font = GlyphoraFont.CreateFontAsset(bytes), FontSize = 200, Color = Color.Black };
        // The event system and input module are there for the tests that select the text's node
        // and send it typed input.
        canvas = new Node("Canvas")
        {
            new Canvas(), new CanvasRaycaster(), new EventSystem(), new HalvaneInputModule(),
            new Node("Text", rect: UiRect.Box(1000, 400)) { text },
        };
        new Scene("Outside").Add(canvas);
    }

    /// <summary>
    /// The nodes go first, while the host and the Gpu they were made with still exist.
    /// </summary>
    public void Dispose()
    {
        canvas.DestroyNow();
        host.Dispose();
        gpu.Dispose();
    }

    /// <summary>How many pixels have a colour.</summary>
    int Count(Func<Color32, bool> isMeant)
    {
        host.Step();
        host.Step();
        FrameRenderer.Draw(host.Loop.CameraRendering.Run);
        return Picture.OfScreen().Pixels.Count(isMeant);
    }

    /// <summary>
    /// Black, white and greys have equal channels, so neither the plain text nor its smooth edges
    /// count.
    /// </summary>
    static bool IsBlue(Color32 color) => color.B > color.R + 60;

    static bool IsDark(Color32 color) => color.B < 60;

    [Fact]
    public void An_effect_draws_its_copies()
    {
        text.Styles.Add(Style.Tag(new EchoModifier(), "echo"));
        text.Text = "I I";
        // A style bound to a tag does nothing until the text has that tag; this also shows that
        // nothing else on the screen is blue.
        Assert.Equal(0, Count(IsBlue));
        text.Text = "I <echo=40>I</echo>";
        var few = Count(IsBlue);
        Assert.True(few > 0);
        // The first value is the distance, the second the count, which was left at its default of
        // 2 before.
        text.Text = "I <echo=40, 5>I</echo>";
        Assert.True(Count(IsBlue) > few);
    }

    [Fact]
    public void A_rule_finds_its_ranges_and_a_movement_moves_them()
    {
        var swing = new SwingModifier();
        text.Styles.Add(Style.FromSource(new DiceRule(), swing));
        text.Text = "Throw 3d6 or 2d, not x3d6";
        host.Step();
        var ranges = new List<ModifierRange>();
        swing.GetRanges(ranges);
        // Only «3d6» at 6 to 9 is a throw: «2d» has no digit after the d, and in «x3d6» a letter
        // stands before the number.
        Assert.Equal((6, 9), (Assert.Single(ranges).Range.start, ranges[0].Range.End));
    }

    [Fact]
    public void A_behavior_has_its_say_in_what_is_typed()
    {
        var editor = new GlyphoraEditable();
        editor.Behaviors.Add(new CommaBehavior());
        text.Node.Add(editor);
        EventSystem.Current!.Select(text.Node);
        host.Step();
        foreach (var key in "12.5.678")
        {
            InputState.Current.Send(InputEvent.Typed(key.ToString()));
            // The behavior judges each edit against what the field holds already, so every key has
            // to arrive before the next is sent.
            host.Step();
        }
        // The first point becomes a comma. The second would be another comma, and 7 and 8 would be
        // a third decimal, so these three are rejected and 5 and 6 stay.
        Assert.Equal("12,56", editor.Text);
    }

    [Fact]
    public void A_selector_decides_when_a_rule_is_in_effect()
    {
        // The rule sits in one modifier and changes the alpha of another, so both have to cover
        // the same range; the composite puts them under one tag.
        var (channel, opacity, change) = (new InteractiveModifier(), new AlphaModifier { Alpha = 1 }, new ParameterChange());
        change.SetTarget(opacity, AlphaModifier.Param.Alpha, 0);
        var rule = new RangeStateRule { Selector = new UnreadSelector { Limit = 2 }, Playback = new InstantPlayback() };
        rule.Changes.Add(change);
        channel.Rules.Add(rule);
        var both = new CompositeModifier();
        both.Modifiers.Add(channel);
        both.Modifiers.Add(opacity);
        text.Styles.Add(Style.Tag(both, "channel"));
        text.Text = "<channel>I</channel>";
        Assert.True(Count(IsDark) > 0);

        // The limit itself isn't enough: 2 > 2 is false and the letter stays, while 3 > 2 sets its
        // alpha to 0.
        GlyphoraRanges.For(text).SetSignalForAll(UnreadSelector.Unread, 2);
        Assert.True(Count(IsDark) > 0);
        GlyphoraRanges.For(text).SetSignalForAll(UnreadSelector.Unread, 3);
        Assert.Equal(0, Count(IsDark));
    }

    [Fact]
    public void Names_lead_to_the_paints_and_pictures_of_a_library()
    {
        var (paints, sprites) = (new GlyphoraPaints(), new GlyphoraSprites());
        paints.Entries.Add(new() { name = "sea", paint = new() { source = new() { color = new(0, 0, 1) } } });
        text.Styles.Add(Style.Tag(new FillModifier { Provider = new AssetPaintProvider { Asset = paints } }, "fill"));
        // The library has no entry of this name, so the letter must not turn blue.
        text.Text = "<fill=land>I</fill>";
        Assert.Equal(0, Count(IsBlue));
        text.Text = "<fill=sea>I</fill>";
        Assert.True(Count(IsBlue) > 0);

        var picture = new Picture(4, 4);
        picture.Pixels.AsSpan().Fill(new(0, 0, 255));
        sprites.Entries.Add(new() { Name = "flag", Sprite = new(picture.ToTexture()) });
        text.Styles.Add(Style.FromSource(new InlineTagRule("picture"), new PictureModifier(sprites)));
        // This text has no fill tag any more, so whatever is blue now comes from the picture.
        text.Text = "I <picture=flag>";
        Assert.True(Count(IsBlue) > 0);
        Assert.NotNull(text.Node.FindBelow<Image>());
    }

    [Fact]
    public void Lines_move_together_before_letters_get_smaller()
    {
        (text.Text, text.AutoSize, text.MaxFontSize) = ("I\nI\nI", true, 100);
        // With more height than three lines can need, the text takes its full size, and ResultSize
        // tells what that is.
        text.Rect.SizeDelta = new(1000, 100_000);
        host.Step();
        // A twentieth too little: with no other step to fall back on, the letters have to shrink.
        text.Rect.SizeDelta = new(1000, text.ResultSize.Y * 0.95f);
        host.Step();
        Assert.True(text.CurrentFontSize < 100);

        text.FitSteps.Add(new LineHeightFitStep { MinScale = 80 });
        host.Step();
        // The lines now give up the missing twentieth by themselves, so the letters are back at
        // their largest size.
        Assert.Equal(100, text.CurrentFontSize);
    }

    [Fact]
    public void A_toolbar_runs_the_commands_of_a_field_when_they_apply()
    {
        var editor = new GlyphoraEditable();
        text.Node.Add(editor);
        EventSystem.Current!.Select(text.Node);
        host.Step();
        Assert.False(Run(new UndoCommand()));
        InputState.Current.Send(InputEvent.Typed("rope"));
        host.Step();
        // The values are taken from left to right: there is nothing to redo until the undo has
        // run, and the text is read after both. The word came as one event, so one undo removes
        // all of it.
        Assert.Equal((false, true, ""), (Run(new RedoCommand()), Run(new UndoCommand()), editor.Text));
        Assert.Equal((true, "rope"), (Run(new RedoCommand()), editor.Text));

        editor.Selectable.SelectAll();
        // Even with text selected, sharing doesn't apply as long as no bridge is set.
        Assert.False(Run(new ShareCommand()));
        var sheet = new ShareSheet();
        NativeSelectionUI.Bridge = sheet;
        // The bridge is static and would stay for later tests if the assertion failed without the
        // finally.
        try { Assert.Equal((true, "rope"), (Run(new ShareCommand()), sheet.Shared)); }
        finally { NativeSelectionUI.Bridge = null; }

        GlyphoraClipboard.SetText("oar");
        // With nothing but plain text on the clipboard the command doesn't apply; it does once
        // there is a formatted version as well.
        Assert.False(Run(new PastePlainCommand()));
        GlyphoraClipboard.Write([new(ClipboardFormat.PlainText, "oar"), new(ClipboardFormat.Html, "<b>oar</b>")]);
        // Everything is still selected, so the pasted word replaces «rope».
        Assert.Equal((true, "oar"), (Run(new PastePlainCommand()), editor.Text));

        bool Run(TextCommand command)
        {
            var context = new TextCommandContext(editor.Selectable);
            // Asked before the command runs, since running it can change the answer. The command
            // is run even if it doesn't apply, and must then leave the text alone.
            var applies = command.IsApplicable(in context);
            command.RunEntry(in context, 0);
            host.Step();
            return applies;
        }
    }
}
