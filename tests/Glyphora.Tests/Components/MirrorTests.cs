/*
 * Builds random markup around one letter and lays it out twice, as Latin text from left to right
 * and as Hebrew text from right to left, to check that the second is the mirror image of the
 * first. Create makes the two texts once and all 400 seeds reuse them, so a seed also starts from
 * what the one before left. Write makes the markup. Seen lists the named extents of a laid-out
 * text, measured from the middle of its box and with the sign turned for right to left, so that
 * both lists can be compared entry by entry.
 */
using System.Text;
using Zarnock.Engine;

namespace Halvane.Tests.Components;

/// <summary>The same text from left to right and from right to left, in cells of one width: all that is seen and hit is the mirror image.</summary>
public sealed class MirrorTests : IDisposable
{
    /// <summary>
    /// Tag names, values and table commands hold no capital H, so replacing this letter in the
    /// finished markup changes the text and ruby readings but never the markup itself. A new tag or
    /// piece has to keep to that.
    /// </summary>
    const char Latin = 'H', Hebrew = 'ם';

    // Spacing and justified gaps lie on one side of a letter in both directions.
    static readonly (string Name, Func<BaseModifier> Create, string[] Values)[] s_tags =
    [
        ("size", () => new SizeModifier(), ["24px", "150%"]), ("ws", () => new WordSpacingModifier(), ["10px"]), ("in", () => new IndentModifier(), ["20px", "10%"]),
        ("al", () => new AlignmentModifier(), ["center", "end"]), ("nb", () => new NoBreakModifier(), []), ("sub", () => new ScriptPositionModifier(), ["sup"]),
        ("hl", () => new HighlightModifier(), [",block", ",line", ",glyph", ",range"]),
        ("li", () => new ListModifier { MarkerPlacement = ListMarkerPlacement.Outside }, ["0", "1"]), ("item", () => new ListModifier(), ["0"]),
        ("arc", () => new ArcModifier(), ["60"]), ("curve", () => new CurveModifier(), ["20"]),
    ];
    /// <summary>
    /// These go in beside the tags because they bring their own syntax or break the line; the
    /// second table ends in an empty cell.
    /// </summary>
    static readonly string[] s_pieces = ["\n", "<ruby=H>HH</ruby>", "  ", @"\begin{tabular}{l|r}HH&H H\\H&H\end{tabular}", @"\begin{tabular}{l|r}HH&H H\\H&\end{tabular}"];

    readonly TextHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Right_to_left_text_mirrors_left_to_right_text()
    {
        var (leftToRight, rightToLeft) = (Create(TextDirection.LeftToRight), Create(TextDirection.RightToLeft));
        for (var seed = 0; seed < 400; seed++)
        {
            var random = new Random(seed);
            var markup = $"<dir><cell=20px>{Write(random, depth: 0)}</cell></dir>";
            // The width is 130, 310 or 490, and three seeds in four wrap.
            var (width, wraps) = (random.Next(3) * 180 + 130, random.Next(4) > 0);
            foreach (var text in (Glyphora[])[leftToRight, rightToLeft])
            {
                (text.Rect.SizeDelta, text.WordWrap) = (new(width, 200), wraps);
                text.Text = text == leftToRight ? markup : markup.Replace(Latin, Hebrew);
            }
            host.Step(2);
            foreach (var (expected, actual) in Seen(leftToRight, 1).Zip(Seen(rightToLeft, -1)))
                Assert.True(
                    expected.What == actual.What && Math.Abs(expected.From - actual.From) < 1 && Math.Abs(expected.To - actual.To) < 1,
                    $"Seed {seed}, {markup} in {width}: {expected} became {actual}");
        }
        Assert.Empty(host.Messages);
    }

    Glyphora Create(TextDirection direction)
    {
        var text = host.Add("", size: 30);
        text.Styles.Add(Style.Tag(new CharacterWidthModifier(), "cell"));
        text.Styles.Add(Style.Tag(new DirectionModifier { Direction = direction }, "dir"));
        // The table holds factories, not modifiers, so each of the two texts gets instances of its
        // own.
        foreach (var (name, create, _) in s_tags) text.Styles.Add(Style.Tag(create(), name));
        text.Styles.Add(Style.FromSource(new RubyParseRule(), new RubyModifier()));
        text.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        return text;
    }

    static string Write(Random random, int depth)
    {
        var text = new StringBuilder();
        for (var parts = random.Next(1, 5); parts > 0; parts--)
        {
            if (random.Next(9) == 0) text.Append(s_pieces[random.Next(s_pieces.Length)]);
            else if (depth > 2 || random.Next(2) == 0) text.Append(Latin, random.Next(1, 6));
            else
            {
                // Zero leaves the value out: "size" draws 0 to 2 and gives <size>, <size=24px> or
                // <size=150%>, while "nb" has no values and can only draw 0. Tags open at depths 0
                // to 2, so at most three are nested.
                var (name, _, values) = s_tags[random.Next(s_tags.Length)];
                text.Append($"<{name}{(random.Next(values.Length + 1) is > 0 and var chosen ? "=" + values[chosen - 1] : "")}>{Write(random, depth + 1)}</{name}>");
            }
            if (random.Next(4) > 0) text.Append(' ');
        }
        return text.ToString();
    }

    /// <summary>How far all things reach from the middle of the box, towards the end of the text's lines.</summary>
    static List<(string What, float From, float To)> Seen(Glyphora text, int direction)
    {
        var (seen, buffers, middle) = (new List<(string, float, float)>(), text.Buffers!, text.Rect.SizeDelta.X / 2);
        foreach (ref readonly var line in buffers.lines.Span) Add($"line {line.range}", 0, 0);
        PositionedGlyph[] glyphs = [.. text.ResultGlyphs, .. buffers.virtualPositionedGlyphs.Span];
        // Glyphs of one cluster are ordered from the start of the line, which is the left for one
        // direction and the right for the other; otherwise mirrored glyphs would be paired
        // wrongly.
        foreach (var glyph in glyphs.OrderBy(glyph => (glyph.cluster, direction > 0 ? glyph.left : -glyph.right)))
            if (!buffers.IsWhiteSpaceAt(glyph.cluster)) Add($"glyph of {glyph.cluster}", glyph.left - middle, glyph.right - middle);
        var carets = new CaretGeometry(text);
        for (var place = 0; place <= buffers.codepoints.count; place++)
            if (carets.CalculateCaretRect(place, CaretAffinity.Downstream) is var caret) Add($"caret {place} at {caret.Y:0}", caret.X, caret.X);
        // The probes are mirrored too: in a box 130 wide the first one is at 0.4 from left to
        // right and at 129.6 from right to left.
        for (var line = 0; line < buffers.lines.count; line++)
            for (var x = 0.4f - middle; x < middle; x += 17)
                Add($"hit of {SelectionHitTest.FindCodepointAtX(text, line, middle + direction * x, buffers.lines.Span, out var isUpstream)} {isUpstream}", 0, 0);
        foreach (var mark in text.Node!.FindAllBelow<RangeDecorationGraphic>().Where(mark => !mark.CanvasRenderer.Cull))
            if (mark.CanvasRenderer.Mesh.Bounds is var bounds) Add("highlight", bounds.Min.X, bounds.Max.X);
        return seen;

        // For right to left the ends change places as well as signs, so that From stays the
        // smaller: -30 to -10 becomes 10 to 30.
        void Add(string what, float left, float right) => seen.Add(direction > 0 ? (what, left, right) : (what, -right, -left));
    }
}
