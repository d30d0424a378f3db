using Halvane.Tests.Selection;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Editor;

/// <summary>Editors on a canvas, and a keyboard that reaches them the way a real one does.</summary>
public abstract class EditorFixture : IDisposable
{
    private protected readonly SelectionHost host = new();

    private protected static KeyModifiers Primary => PlatformKeySemantics.PrimaryModifierIsCommand ? KeyModifiers.Cmd : KeyModifiers.Ctrl;

    /// <summary>An editor with the focus and the caret at its end.</summary>
    protected GlyphoraEditable Open(string markup = "", params InputBehavior[] behaviors)
    {
        var editor = Add(behaviors);
        editor.Text = markup;
        EventSystem.Current!.Select(editor.Node);
        Step();
        return editor;
    }

    /// <summary>Knows the tags b, i, u, color and link, and ~~ for striking out.</summary>
    protected GlyphoraEditable Add(params InputBehavior[] behaviors)
    {
        var text = host.Texts.Add("", 600, 200);
        var view = new Node("View", rect: UiRect.Box(600, 200)) { new RectMask() };
        host.Texts.Canvas.Add(view);
        text.Node.SetParent(view);
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        text.Styles.Add(Style.Tag(new ItalicModifier(), "i"));
        text.Styles.Add(Style.Tag(new UnderlineModifier(), "u"));
        text.Styles.Add(Style.Tag(new ColorModifier(), "color"));
        text.Styles.Add(Style.Tag(new LinkModifier(), "link"));
        text.Styles.Add(Style.FromSource(new MarkdownWrapRule { Marker = "~~" }, new StrikethroughModifier()));
        var editor = new GlyphoraEditable();
        editor.Behaviors.ReplaceAll(behaviors);
        text.Node.Add(editor);
        return editor;
    }

    /// <summary>Knows formulas, tables, readings, links in Markdown and lists, too.</summary>
    protected GlyphoraEditable AddRich()
    {
        var added = Add();
        foreach (var (rule, modifier) in (IEnumerable<(ParseRule, BaseModifier)>)
        [
            (new MathParseRule { Delimiters = MathDelimiters.LatexDisplay }, new EmptyModifier()), (new TabularParseRule(), new TableModifier()),
            (new RubyParseRule(), new RubyModifier()), (new MarkdownLinkParseRule(), new LinkModifier()), (new MarkdownListParseRule(), new ListModifier()),
        ]) added.TextComponent!.Styles.Add(Style.FromSource(rule, modifier));
        return added;
    }

    /// <summary>Knows every kind of markup.</summary>
    protected GlyphoraEditable AddAll()
    {
        var added = AddRich();
        foreach (var (rule, modifier) in (IEnumerable<(ParseRule, BaseModifier)>)
        [
            (new RawUrlParseRule(), new LinkModifier()), (new LatexCommandRule(), new BoldModifier()),
        ]) added.TextComponent!.Styles.Add(Style.FromSource(rule, modifier));
        added.TextComponent!.Styles.Insert(1, Style.FromSource(new MarkdownWrapRule { Marker = "*" }, new ItalicModifier()));
        added.TextComponent.Styles.Add(new() { Source = new CodeSpanRule() });
        return added;
    }

    protected void Step(int frames = 1) => host.Texts.Step(frames);

    /// <summary>A character in each frame.</summary>
    protected void Type(string text)
    {
        foreach (var rune in text.EnumerateRunes()) host.Send(InputEvent.Typed(rune.ToString()));
    }

    protected void Run(GlyphoraEditable editor, params ReadOnlySpan<EditAction> actions)
    {
        foreach (var action in actions)
        {
            editor.Execute(action);
            Step();
        }
    }

    protected void Paste(GlyphoraEditable editor, string text, ClipboardFormat? format = null)
    {
        editor.PasteFromItems([new(format ?? ClipboardFormat.PlainText, text)]);
        Step();
    }

    /// <summary>What is edited, with a bar at the caret or brackets around the selection.</summary>
    protected static string Marked(GlyphoraEditable editor) => editor.Read(0, editor.SelectionStart)
        + (editor.Selection.IsCollapsed ? "|" : $"[{editor.SelectedText}]") + editor.Read(editor.SelectionEnd, editor.CodepointCount);

    protected static string Drawn(GlyphoraEditable editor) => editor.TextComponent!.CleanText.ToString();

    /// <summary>Each character with the styles that it is drawn with.</summary>
    protected static string[] Shown(GlyphoraBase text)
    {
        var clean = text.CleanText.ToString();
        var shown = new string[clean.Length];
        for (var i = 0; i < clean.Length; i++)
        {
            var styles = new SortedSet<string>();
            foreach (ref readonly var span in text.AttributeParser!.Spans)
                if (span.start <= i && i < span.end && span.modifier is not null) styles.Add(span.modifier.GetType().Name[..1]);
            shown[i] = clean[i] + string.Concat(styles);
        }
        return shown;
    }

    /// <summary>Takes a message out of the log, which has to be empty in the end.</summary>
    protected void AssertLogged(string part) => Assert.Equal(1, host.Texts.Messages.RemoveAll(entry => entry.Message.Contains(part)));

    public void Dispose()
    {
        host.Dispose();
        GC.SuppressFinalize(this);
    }
}
