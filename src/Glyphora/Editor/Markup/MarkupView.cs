using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// The markup of an editor's document as a text of its own, for editors that show it, and the ways between three kinds of places: those of the text
/// that is edited (the view), of what is drawn, which lacks concealed markup, and of the document, which has none. While the markup isn't shown, the
/// view is the document.
/// </summary>
sealed class MarkupView(GlyphoraEditable editor)
{
    readonly MarkupViewMap concealed = new();
    readonly List<ProjectedRange> ranges = [];
    Rope? markup;
    SourceMap source;

    /// <summary>What is edited: the markup, or the document's text without it.</summary>
    public Rope Text { get; private set; } = editor.Document.Text;

    public bool IsShown => Text == markup;

    /// <summary>How many code points are drawn, with what is being composed.</summary>
    public int RenderedCount
    {
        get
        {
            var count = editor.TextComponent is { IsWindowed: true } part ? part.RenderedCodepointExtent : editor.CodepointCount;
            if (editor.CompositionOverlay.IsActive) return count + editor.CompositionOverlay.CodepointCount;
            return IsShown ? concealed.SourceToRendered(WindowStart + count) - concealed.SourceToRendered(WindowStart) : count;
        }
    }

    /// <summary>The first code point that is laid out: of a long text that may be only a part.</summary>
    int WindowStart => editor.TextComponent?.RenderedCodepointOffset ?? 0;

    public int ToRendered(int position)
    {
        var inWindow = editor.TextComponent?.ViewToWindowCodepoint(position) ?? position;
        return IsShown ? concealed.SourceToRendered(WindowStart + inWindow) - concealed.SourceToRendered(WindowStart) : inWindow;
    }

    public int FromRendered(int rendered, MarkupViewStick stick) => IsShown
        ? concealed.RenderedToSource(rendered + concealed.SourceToRendered(WindowStart), stick)
        : Math.Clamp(editor.TextComponent?.WindowToViewCodepoint(rendered) ?? rendered, 0, editor.CodepointCount);

    /// <summary>Where concealed markup stands, typing goes behind what closes there and before what opens.</summary>
    public int InsertionAtRendered(int rendered)
    {
        var (before, after) = (FromRendered(rendered, MarkupViewStick.Before), FromRendered(rendered, MarkupViewStick.After));
        return before == after ? before : Math.Clamp(editor.CharToCodepointIndex(source.ToInsertion(ToDocument(before))), before, after);
    }

    public int InsertionAt(int position) => MayBeConcealed(position) ? InsertionAtRendered(ToRendered(position)) : position;

    /// <summary>The place before all markup that stands right before it, also where that is shown.</summary>
    public int BeforeMarkup(int position)
    {
        while (IsShown && position > 0 && ToDocument(position - 1) == ToDocument(position)) position--;
        return position;
    }

    /// <summary>While markup is shown: the place behind what ends there, and before what begins.</summary>
    public int BetweenMarkup(int position) => FromDocument(ToDocument(position));

    /// <summary>Moves a place to one side of the concealed markup that it stands in or beside.</summary>
    public int Snap(int position, MarkupViewStick stick) => MayBeConcealed(position) ? FromRendered(ToRendered(position), stick) : position;

    public int SnapOutOfConcealed(int position, bool backward) => MayBeConcealed(position) ? concealed.SnapOutOfHiddenSyntax(position, backward) : position;

    public int ToDocument(int position) => IsShown ? source.ToDocument(editor.CharAt(position)) : position;

    public int FromDocument(int position) => IsShown ? editor.CharToCodepointIndex(source.ToInsertion(position)) : position;

    public TextSelection ToDocument(TextSelection selection) =>
        selection with { Anchor = ToDocument(selection.Anchor), Focus = ToDocument(selection.Focus) };

    public void Enter()
    {
        if (IsShown || !editor.Document.IsInitialized) return;
        var selection = editor.Selection;
        Show(Write(ref selection), selection);
    }

    public void Exit()
    {
        if (IsShown) Show(editor.Document.Text, ToDocument(editor.Selection));
    }

    /// <summary>Shows the document without markup while something works on it. The markup is back when the result is disposed.</summary>
    public Pause Leave()
    {
        var pause = new Pause(IsShown ? editor : null);
        Exit();
        return pause;
    }

    public readonly struct Pause(GlyphoraEditable? editor) : IDisposable
    {
        public void Dispose()
        {
            if (editor is { MarkupVisibility: not MarkupVisibility.Hidden }) editor.markupView.Enter();
        }
    }

    void Show(Rope text, TextSelection selection)
    {
        Text = text;
        editor.Version++;
        editor.StoreSelection(selection, SelectionEvents.Normalize);
        editor.MarkTextDirty();
    }

    /// <summary>Writes the markup of the document, and finds what was selected in it.</summary>
    Rope Write(ref TextSelection selection)
    {
        var projection = editor.Document.BuildProjection();
        source = projection.CreateMap();
        // The same rope each time, so that the text component stays where it is scrolled to.
        markup ??= new();
        markup.SetText(projection.Source);
        concealed.Rebuild(markup.CodepointCount, []);

        // A selection takes the text, and not the markup around it. Behind a letter that was typed in bold, Backspace deletes that and not a part of its tag.
        var caret = editor.styleEdits.GoesOnAt(selection.Focus) ? projection.Before : projection.Insertion;
        var (start, end) = selection.IsCollapsed
            ? (Place(caret, selection.Focus), Place(caret, selection.Focus))
            : (Place(projection.After, selection.Start), Place(projection.Before, selection.End));
        selection = selection.Anchor <= selection.Focus ? new(start, end, selection.Affinity) : new(end, start, selection.Affinity);
        return markup;

        int Place(int[] map, int position) => markup.CharToCodepointIndex(SourceMap.At(map, position));
    }

    /// <summary>Reads markup: returns the text without it.</summary>
    public string Read(AttributeParser? parser, string markup, List<SourceAnnotation> annotations) => IsShown
        ? AttributedDocumentMarkup.Import(parser, markup, annotations, out source)
        : AttributedDocumentMarkup.Import(parser, markup, annotations);

    /// <summary>The view was edited: what is concealed moves along until the next <see cref="Conceal"/>.</summary>
    public void Follow(in EditShape edit) => concealed.ApplyEditShape(edit);

    /// <summary>Nothing is concealed, as far as is known before the next parse.</summary>
    public void RevealAll() => concealed.Rebuild(editor.CodepointCount, []);

    /// <summary>The text component has parsed the markup: now it is known what it conceals.</summary>
    public void Conceal(GlyphoraBase host, AttributeParser? parser)
    {
        ranges.Clear();
        parser?.CollectProjectedRanges(ranges);
        foreach (ref var range in CollectionsMarshal.AsSpan(ranges)) range = new(Place(range.start), Place(range.End) - Place(range.start), range.visible);
        // Markup that was opened before the window is parsed with it, but is no part of it.
        ranges.RemoveAll(static range => range.length == 0);
        concealed.Rebuild(editor.CodepointCount, CollectionsMarshal.AsSpan(ranges));

        int Place(int parsedChar) => host.WindowToViewCodepoint(host.ArenaCharToWindowCodepoint(parsedChar));
    }

    bool MayBeConcealed(int position) => IsShown && editor.TextComponent?.ContainsRenderedCodepoint(position) == true;
}
