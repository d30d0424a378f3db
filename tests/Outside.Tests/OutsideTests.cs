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
        canvas = new Node("Canvas")
        {
            new Canvas(), new CanvasRaycaster(), new EventSystem(), new HalvaneInputModule(),
            new Node("Text", rect: UiRect.Box(1000, 400)) { text },
        };
        new Scene("Outside").Add(canvas);
    }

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

    static bool IsBlue(Color32 color) => color.B > color.R + 60;

    static bool IsDark(Color32 color) => color.B < 60;

    [Fact]
    public void An_effect_draws_its_copies()
    {
        text.Styles.Add(Style.Tag(new EchoModifier(), "echo"));
        text.Text = "I I";
        Assert.Equal(0, Count(IsBlue));
        text.Text = "I <echo=40>I</echo>";
        var few = Count(IsBlue);
        Assert.True(few > 0);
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
            host.Step();
        }
        Assert.Equal("12,56", editor.Text);
    }

    [Fact]
    public void A_selector_decides_when_a_rule_is_in_effect()
    {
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

        GlyphoraRanges.For(text).SetSignalForAll(UnreadSelector.Unread, 2);
        Assert.True(Count(IsDark) > 0);
        GlyphoraRanges.For(text).SetSignalForAll(UnreadSelector.Unread, 3);
        Assert.Equal(0, Count(IsDark));
    }
}
