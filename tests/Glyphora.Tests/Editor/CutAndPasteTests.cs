using System.Text.RegularExpressions;

namespace Halvane.Tests.Editor;

/// <summary>What is cut out of a page and pasted is written as before, whatever markup it has.</summary>
public sealed class CutAndPasteTests : EditorFixture
{
    public static TheoryData<string> Paragraphs { get; } =
    [
        "# A *heading*", "> Quoted, *all* of it", "@anna asks @ben_2, and #news.", "A ![](boat) and ![the ship](ship) by a rule, and <sprite=boat/> by a tag.",
        "Code as `x*y`, ``a`b`` and `` ` ``.", "```\nif x:\n    y(\"**\")\n```", "```csharp\nvar a = `b`;\n\n// end\n```", "````\n```\n````",
        "Here $a^2 + \\frac{1}{2}$ is a formula.", "$$\\sqrt{x}$$", "\\[\n  a_1\n\\]",
        "A [link](https://x.org/a), [another](<https://x.org/a b>) and https://example.org/tides.", "**Bold**, __bold__, *italic*, ~~struck~~ and ***both***.",
        "So 2 * 3 \\*is\\* 6, a_b and \\# no \\`code\\`.", "- bread\n* oil\n+ a **new** rope", "- one\n  - two\n    - three\n- four", "1) one\n   - two\n2) three",
        "- tab\n\t- in", "  - indented", "<b>Tags</b>, <color=red>red</color>, <color=\"#00ff00\">green</color>, <u>b<u>c</u></u> and <note #r1=n1>1</note>.",
        "\\begin{tabular}{|l|r|}\\hline Day&6\\\\\\hline \\textbf{Night}&7\\\\\\hline\\end{tabular}",
        "\\textbf{a} and <ruby=かん>漢</ruby> and <ruby>字<rt>じ</rt></ruby>",
    ];

    GlyphoraEditable Page()
    {
        var editor = Add();
        var styles = editor.TextComponent!.Styles;
        foreach (var (rule, modifier) in (IEnumerable<(ParseRule, BaseModifier)>)
        [
            (new CodeSpanRule(), new FontModifier()), (new HeadingRule("# "), new CompositeModifier(new SizeModifier { Size = UnitValue.Percent(180) }, new BoldModifier())),
            (new QuoteRule(), new ColorModifier()), (new PictureRule(), new SpriteModifier()), (new MentionRule(), new LinkModifier()),
            (new MarkdownWrapRule(), new BoldModifier()), (new MarkdownWrapRule { Marker = "__" }, new BoldModifier()),
            (new MarkdownWrapRule { Marker = "*" }, new ItalicModifier()),
            (new MathParseRule { Delimiters = MathDelimiters.LatexInline }, new EmptyModifier()),
            (new MathParseRule { Delimiters = MathDelimiters.LatexDisplay }, new EmptyModifier()), (new TabularParseRule(), new TableModifier()),
            (new RubyParseRule(), new RubyModifier()), (new MarkdownLinkParseRule(), new CompositeModifier(new LinkModifier(), new ColorModifier())),
            (new RawUrlParseRule(), new LinkModifier()), (new MarkdownListParseRule(), new ListModifier()), (new LatexCommandRule(), new BoldModifier()),
            (new TriggerWordParseRule("#"), new UnderlineModifier()),
        ]) styles.Add(Style.FromSource(rule, modifier));
        styles.Add(Style.Tag(new SpriteModifier(), "sprite"));
        styles.Add(Style.Tag(new LinkModifier(), "note"));
        return editor;
    }

    [Theory, MemberData(nameof(Paragraphs))]
    public void AParagraphIsSavedAsItWasWhereverItIsPasted(string paragraph)
    {
        var (editor, other) = (Page(), Page());
        editor.Text = paragraph;
        editor.SelectAll();
        editor.Cut();
        editor.Paste();
        other.Paste();
        // Below a table that ends the text is a line to write on.
        Assert.Equal((paragraph, paragraph), (editor.Text.TrimEnd(), other.Text.TrimEnd()));

        editor.Text = $"Above\n\n{paragraph}\n\nBelow";
        var end = editor.CodepointCount - "\n\nBelow".Length;
        CutAndPaste(editor, "Above\n\n".Length, end);
        Assert.Equal($"Above\n\n{paragraph}\n\nBelow", editor.Text);
        CutAndPaste(editor, "Above\n\n".Length, end + 1, place: 0);
        Assert.Equal($"{paragraph}\nAbove\n\n\nBelow", editor.Text);
    }

    [Theory, MemberData(nameof(Paragraphs))]
    public void AWordIsSavedAsItWasWhereItWasCut(string paragraph)
    {
        var editor = Page();
        editor.Text = paragraph;
        foreach (var word in Regex.EnumerateMatches(editor.VisibleText, @"[\w\uFFFC]+"))
        {
            CutAndPaste(editor, word.Index, word.Index + word.Length);
            Assert.Equal(paragraph, editor.Text);
        }
    }

    [Theory, InlineData("<b>a red word</b>"), InlineData("**a red word**"), InlineData("[a red word](x.org)"), InlineData("<note=n1>a red word</note>"), InlineData("`a red word`")]
    public void AWordThatComesBackIntoAStyleGoesOnWithIt(string markup)
    {
        var editor = Page();
        editor.Text = markup;
        CutAndPaste(editor, 2, 5);
        Assert.Equal(markup, editor.Text);
        CutAndPaste(editor, 6, 10);
        Assert.Equal(markup, editor.Text);
        CutAndPaste(editor, 0, 2);
        Assert.Equal(markup, editor.Text);
    }

    [Fact]
    public void AWholePageIsSavedAsItWas()
    {
        var (editor, other, page) = (Page(), Page(), string.Join("\n\n", Paragraphs.Select(static row => row.Data)));
        editor.Text = page;
        CutAndPaste(editor, 0, editor.CodepointCount);
        other.Paste();
        Assert.Equal((page, page), (editor.Text, other.Text));
    }

    [Fact]
    public void AFieldWithoutHeadingsGetsTheRestAsItWas()
    {
        var (editor, other) = (Page(), Page());
        other.TextComponent!.Styles.Remove(other.TextComponent.Styles.First(static style => style.Source is HeadingRule));
        editor.Text = "# A\n![](boat)\n```\nx\n```\n";
        editor.SelectAll();
        editor.Copy();
        other.Paste();
        Assert.Equal("A\n![](boat)\n```\nx\n```\n", other.Text);
    }

    static void CutAndPaste(GlyphoraEditable editor, int start, int end, int? place = null)
    {
        editor.Select(start, end);
        editor.Cut();
        editor.MoveCaretTo(place ?? start);
        editor.Paste();
    }

    sealed class PictureRule : ParseRule
    {
        public override string MarkupTriggers => "!";

        public override string SelfClosing(string? parameter) => $"![]({parameter})";

        public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
        {
            if (!text[index..].StartsWith("![") || text[index..].IndexOf("](") is not (>= 0 and var name) || text[index..].IndexOf(')') is not (>= 0 and var end)) return index;
            results.Add(ParsedRange.SelfClosing(index, index + end + 1, "\uFFFC", text[(index + name + 2)..(index + end)].ToString()));
            return index + end + 1;
        }
    }

    sealed class QuoteRule : ParseRule
    {
        public override string MarkupTriggers => ">";

        public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
        {
            if (index > 0 && text[index - 1] != '\n' || !text[index..].StartsWith("> ")) return index;
            var end = text[index..].IndexOf('\n') is >= 0 and var length ? index + length : text.Length;
            results.Add(new(index, index + 2, end, end));
            return index + 2;
        }
    }

    sealed class MentionRule : ParseRule
    {
        public override string MarkupTriggers => "@";

        public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
        {
            var end = index + 1;
            while (end < text.Length && char.IsLetter(text[end])) end++;
            if (text[index] != '@' || end == index + 1) return index;
            results.Add(new(index, end, text[(index + 1)..end].ToString()));
            return end;
        }
    }
}
