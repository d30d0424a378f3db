/*
 * Checks how ArcModifier and CurveModifier bend a line of text, judged by the quads the text
 * really draws and by its line count. The tests put styled texts on a TextHost, step it so that
 * layout and mesh are made, and read the result through DrawnQuad or the text's buffers. xUnit
 * makes a new instance for each test case and disposes it afterwards, so no text outlives its
 * test.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine;

namespace Halvane.Tests.Paints;

public sealed class BaselineCurveTests : IDisposable
{
    readonly TextHost host = new();

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Takes the edge from corner 0 to corner 3, which is level on an unbent glyph. With y pointing
    /// up, a positive angle is a turn to the left.
    /// </summary>
    static float Tilt(DrawnQuad quad) => float.RadiansToDegrees(MathF.Atan2(quad.Corners[3].Y - quad.Corners[0].Y, quad.Corners[3].X - quad.Corners[0].X));

    // Ten equal letters: the middles of the outer ones lie at a twentieth of the line from its ends.
    [Theory]
    [InlineData("<a>HHHHHHHHHH</a>", -4.5f, -85.5f, 90)]
    [InlineData("<a=-60,right>HHHHHHHHHH</a>", -57, -3, 60)]
    [InlineData("<a=100,c>HHHHHHHHHH</a>", 45, -45, 100)]
    [InlineData("<a=0>HHHHHHHHHH</a>", 0, 0, 0)]
    public void An_arc_turns_glyphs_away_from_the_point_that_stays(string markup, float first, float last, float sweep)
    {
        var arc = new ArcModifier();
        var quads = DrawnQuad.Of(host, host.Styled(markup, arc));
        // Ten letters share the sweep: 90 degrees give 9 to each, so the middles are turned by 4.5
        // and 85.5. A sweep of -60 is reported as 60.
        Assert.Equal(first, Tilt(quads[0]), 0.1f);
        Assert.Equal(last, Tilt(quads[^1]), 0.1f);
        Assert.Equal(sweep, arc.Sweep, 0.01f);
    }

    [Fact]
    public void A_text_runs_once_around_a_circle_that_is_given_later()
    {
        var arc = new ArcModifier();
        var text = host.Styled($"<a>{new string('H', 20)}</a>", arc);
        // Laid out without a circle first, so that the wrapping into two lines is seen before the
        // circle changes it.
        host.Step();
        Assert.Equal(2, text.Buffers!.lines.count);

        arc.Circle = new() { anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), sizeDelta = new(200) };
        var quads = DrawnQuad.Of(host, text);
        Assert.Equal(1, text.Buffers.lines.count);
        // The middle of a capital lies 14 pixels above its baseline.
        Assert.All(quads, quad => Assert.Equal(114.3f, quad.Bounds.Center.Length(), 0.5f));
    }

    [Fact]
    public void A_text_that_is_laid_out_at_once_keeps_to_the_circle_and_the_box_that_it_has_now()
    {
        var letters = new string('H', 20);
        var circle = new RectPlacement { anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), sizeDelta = new(200) };
        var text = host.Styled($"<a>{letters}</a>", new ArcModifier { Circle = circle });
        Assert.Equal(1, LinesNow());
        // Without its tag the text has no arc, so the circle no longer gives it room and it wraps
        // at its box again.
        text.Text = letters;
        Assert.Equal(2, LinesNow());
        text.Rect.SizeDelta = new(800, 100);
        Assert.Equal(1, LinesNow());

        int LinesNow()
        {
            // Counts the lines straight after the immediate layout, then after an ordinary step; a
            // stale circle or box in either would make the two differ.
            text.LayOutNow();
            var lines = text.Buffers!.lines.count;
            host.Step();
            Assert.Equal(lines, text.Buffers.lines.count);
            return lines;
        }
    }

    [Fact]
    public void A_curve_raises_glyphs_where_they_are()
    {
        var straight = DrawnQuad.Of(host, host.Add("HHHHHHHHH"));
        var bent = DrawnQuad.Of(host, host.Styled("<a>HHHHHHHHH</a>", new CurveModifier()));
        // Letter 4 is the middle of nine, so it rises by 40 pixels without moving sideways.
        // Letters 2 and 6 lie evenly around it and tilt by opposite angles.
        Assert.True(Vector2.Distance(new(0, 40), bent[4].Bounds.Center - straight[4].Bounds.Center) < 0.2f);
        Assert.True(Tilt(bent[2]) > 5);
        Assert.Equal(-Tilt(bent[2]), Tilt(bent[6]), 0.5f);
    }

    [Fact]
    public void Nothing_is_left_of_a_curve_without_its_range()
    {
        var (arc, curve) = (new ArcModifier(), new CurveModifier());
        Glyphora[] texts = [host.Styled("<a>HH</a>", arc), host.Styled("<a>HH</a>", curve)];
        host.Step(2);
        // Both values must be set first, or the zeros expected below could be mere initial values.
        Assert.True(arc.Sweep > 0 && curve.Frame.Width > 0);
        foreach (var text in texts) text.Text = "HH";
        host.Step(2);
        Assert.Equal((0, default), (arc.Sweep, curve.Frame));
    }
}
