namespace Halvane.Tests.Editor;

public sealed class StyleButtonTests : EditorFixture
{
    static readonly Dictionary<string, ReferencedStyle> s_styles = new()
    {
        ["red"] = new() { Modifier = new ColorModifier(), Parameter = "red" },
        ["green"] = new() { Modifier = new ColorModifier(), Parameter = "green" },
        ["colored"] = new() { Modifier = new ColorModifier() },
        ["h1"] = new() { Tag = "h1" },
        ["h2"] = new() { Tag = "h2" },
        ["bold"] = new() { Modifier = new BoldModifier() },
    };

    /// <summary>With nothing selected, "x" is typed behind the last press.</summary>
    [Theory]
    [InlineData("A red word", 2, 5, "red", "A <color=red>red</color> word", "red colored")]
    [InlineData("A red word", 2, 5, "red green", "A <color=green>red</color> word", "green colored")]
    [InlineData("A red word", 2, 5, "red green green", "A red word", "")]
    [InlineData("A red word", 2, 5, "red bold colored", "A <b>red</b> word", "bold")]
    [InlineData("<color=red>abc</color>", 1, 2, "green", "<color=red>a</color><color=green>b</color><color=red>c</color>", "green colored")]
    [InlineData("<color=red>ab</color>cd", 0, 4, "red", "<color=red>abcd</color>", "red colored")]
    [InlineData("<color=red>ab</color><color=green>cd</color>", 0, 4, "", "<color=red>ab</color><color=green>cd</color>", "colored")]
    [InlineData("a", 1, 1, "red green", "a<color=green>x</color>", "green colored")]
    [InlineData("a", 1, 1, "red green green", "ax", "")]
    [InlineData("<color=red>ab</color>", 1, 1, "green", "<color=red>a</color><color=green>x</color><color=red>b</color>", "green colored")]
    [InlineData("<color=red>ab</color>", 1, 1, "green red", "<color=red>axb</color>", "red colored")]
    [InlineData("<color=red>ab</color>", 1, 1, "red", "<color=red>a</color>x<color=red>b</color>", "")]
    [InlineData("Title", 0, 5, "h1", "<h1>Title</h1>", "h1 bold")]
    [InlineData("Title", 0, 5, "h1 h2", "<h2>Title</h2>", "h2 bold")]
    [InlineData("Title", 0, 5, "h1 h2 h2", "Title", "")]
    [InlineData("Title", 0, 5, "h1 red h2", "<h2><color=red>Title</color></h2>", "red colored h2 bold")]
    [InlineData("", 0, 0, "h1 h2", "<h2>x</h2>", "h2 bold")]
    [InlineData("<h1>ab</h1>", 1, 1, "h2", "<h1>a</h1><h2>x</h2><h1>b</h1>", "h2 bold")]
    public void ButtonsForColoursAndHeadingsKnowEachOther(string markup, int start, int end, string presses, string expected, string lit)
    {
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.Hidden, MarkupVisibility.RevealActiveRange])
        {
            var editor = Open();
            foreach (var (tag, size) in (ReadOnlySpan<(string, int)>)[("h1", 200), ("h2", 150)])
                editor.TextComponent!.Styles.Add(Style.Tag(new CompositeModifier(new SizeModifier { Size = UnitValue.Percent(size) }, new BoldModifier()), tag));
            editor.Text = markup;
            editor.Select(start, end);
            editor.MarkupVisibility = visibility;
            Step();
            var before = editor.Text;
            foreach (var press in presses.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                before = editor.Text;
                Assert.True(s_styles[press].CanToggle(editor));
                Assert.Equal(s_styles[press].Toggle(editor), s_styles[press].IsActive(editor));
                Step();
            }
            if (start == end) Type("x");
            Assert.Equal(expected, editor.Text);
            Assert.Equal(lit.Split(' ', StringSplitOptions.RemoveEmptyEntries).Order(), s_styles.Where(style => style.Value.IsActive(editor)).Select(style => style.Key).Order());
            if (presses.Length == 0) continue;
            editor.Undo();
            Assert.Equal(before, editor.Text);
        }
    }
}
