using System.Text.RegularExpressions;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests;

static class FirstSteps
{
    /// <summary>A tag means what a style of the text makes of it. One that no style knows is text.</summary>
    public static Glyphora Show(Node canvas, GlyphoraFont font)
    {
        var text = new Glyphora { Text = "The <b>ferry</b> leaves when the ferry is full.", Font = font, FontSize = 40, Color = Color.Black };
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        canvas.Add(new Node("Text", rect: UiRect.Box(600, 200)) { text });
        return text;
    }

    /// <summary>Places count what is seen, without the tags.</summary>
    public static void Underline(Glyphora text) => text.Styles.Add(Style.Range(new UnderlineModifier(), 4, 9));

    /// <summary>What a search, a label or a selection tells can be selected, scrolled to and kept as it is. For a style, a long text counts otherwise.</summary>
    public static int HighlightAll(Glyphora text, string word)
    {
        var places = new TextRange[10_000];
        var count = text.FindAll(word, StringComparison.OrdinalIgnoreCase, places);
        text.Styles.Add(Style.Ranges(new HighlightModifier(), places.Take(count).Select(text.ToSnapshot)));
        return count;
    }

    /// <summary>A click, and all that one asks about the layout, counts only what is laid out: of a long text, the part around the view.</summary>
    public static void MarkClickedWords(Glyphora text) => text.TextClicked += click =>
    {
        if (!click.Hit.hit) return;
        var word = text.ToDocument(text.UnitAt(TextUnit.Word, click.Hit.cluster));
        text.Styles.Add(Style.Ranges(new HighlightModifier(), [text.ToSnapshot(word)]));
    };

    /// <summary>Raise <see cref="RevealModifier.Front"/>, and the text appears letter by letter.</summary>
    public static RevealModifier TellSlowly(Glyphora text)
    {
        var reveal = new RevealModifier { Front = UnitValue.Percent(0) };
        text.Styles.Add(Style.WholeText(reveal));
        return reveal;
    }

    /// <summary>For a pause before a word: until it is over, let <see cref="RevealModifier.Front"/> rise no further than this.</summary>
    public static UnitValue FrontBefore(Glyphora text, RevealModifier reveal, string word)
    {
        var places = new TextRange[1];
        return text.FrontAt(text.FindAll(word, StringComparison.Ordinal, places) > 0 ? places[0].start : int.MaxValue, reveal);
    }

    /// <summary>Markup of your own is a rule: see below.</summary>
    public static void AddHeadings(Glyphora text)
    {
        foreach (var (marker, size) in (IEnumerable<(string, float)>)[("# ", 180), ("## ", 140)])
            text.Styles.Add(Style.FromSource(new HeadingRule(marker), new CompositeModifier(new SizeModifier { Size = UnitValue.Percent(size) }, new BoldModifier())));
    }

    /// <summary>From now on the text is the editor's: set it there.</summary>
    public static GlyphoraEditable Edit(Glyphora text)
    {
        var editor = new GlyphoraEditable();
        editor.Behaviors.Add(new TextFormattingBehavior()); // Ctrl+B and its like
        text.Node.Add(editor);
        editor.Text = "A note";
        editor.SetStyle<BoldModifier>(2, 6, on: true);
        return editor;
    }

    /// <summary>A program of its own: <c>Run(new DesktopPlatform("Notes", new(1300, 900)), font)</c> opens a window of that shape. A canvas covers all of it.</summary>
    public static void Run(IPlatform platform, GlyphoraFont font)
    {
        using var host = new GameHost(platform: platform);
        UiScreen.PixelsPerUnit = platform.Window.Dpi / 96;
        GlyphoraSettings.SetInstance(new());
        GlyphoraSettings.UndoMemoryLimitBytes = 1 << 26;
        host.Start([.. HalvaneStart.Hooks, .. GlyphoraStart.Hooks]);
        var canvas = new Node("Canvas") { new Canvas(), new CanvasRaycaster(), new EventSystemBootstrap() };
        new Scene("Notes").Add(canvas);
        var text = Show(canvas, font);
        text.Rect.Stretch();
        Edit(text);
        host.Run();
    }

    /// <summary>One step to undo, and what is replaced keeps its styles. An emoji is two characters of a string, and one place of a text.</summary>
    public static void ReplaceAll(GlyphoraEditable editor, Regex pattern, string replacement)
    {
        var text = editor.Read(0, editor.CodepointCount);
        using var step = editor.BeginUndoStep();
        foreach (var match in pattern.Matches(text).Reverse())
        {
            var start = Utf16.CountCodepoints(text.AsSpan(0, match.Index));
            editor.Select(start, start + Utf16.CountCodepoints(match.ValueSpan));
            if (match.Result(replacement) is { Length: > 0 } inserted) editor.InsertText(inserted);
            else editor.DeleteSelection();
        }
    }
}

/// <summary>"# Title": what begins a line with its markup and ends with it needs nothing that closes it.</summary>
sealed class HeadingRule(string marker) : ParseRule
{
    public override string Identity => marker;
    public override string MarkupTriggers => "#";
    public override string TypingTriggers => "#";

    /// <summary>So it is one also where it is pasted.</summary>
    public override string Apply(string content, string? parameter) => marker + content;

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (index > 0 && text[index - 1] != '\n' || !text[index..].StartsWith(marker)) return index;
        var start = index + marker.Length;
        var end = text[start..].IndexOf('\n') is >= 0 and var length ? start + length : text.Length;
        results.Add(new(index, start, end, end));
        return start;
    }
}
