using System.Runtime.InteropServices;

namespace Halvane;

// Where markup is hidden, the text component gets the plain text and is told its styles; markup that is typed becomes annotations at once.
// Otherwise the editor is in its markup view: what is shown and edited is the markup itself, of which the text component conceals what the
// caret doesn't touch, and the document is read from it anew after each edit.
partial class GlyphoraEditable
{
    readonly MarkupView markupView;
    readonly MarkupReveal markupReveal;
    readonly ChromeStyles chromeStyles = new();

    public MarkupVisibility MarkupVisibility
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            CancelComposition();
            if (value is MarkupVisibility.Hidden) ExitMarkupView();
            else EnterMarkupView();
            markupView.RevealAll();
            MarkTextDirty();
        }
    }

    /// <summary>How markup looks where it is seen. After a change, call <see cref="RefreshMarkup"/>.</summary>
    public List<ChromeRule> MarkupChrome { get; } = [];

    public bool HasMarkupView => markupView.IsShown;

    public void RefreshMarkup()
    {
        SyncChromeModifiers();
        MarkTextDirty();
    }

    internal int DocumentToRendered(int position) => markupView.ToRendered(position);
    internal int RenderedToDocument(int rendered, MarkupViewStick stick) => markupView.FromRendered(rendered, stick);

    /// <summary>From code points of <see cref="ViewText"/> to those of <see cref="PlainText"/>.</summary>
    internal TextRange ToPlainText(int start, int length)
    {
        var from = markupView.ToDocument(start);
        return new(from, markupView.ToDocument(start + length) - from);
    }

    /// <summary>Shows the document without markup while something works on it. The markup view is back when the result is disposed.</summary>
    internal MarkupViewPause LeaveMarkupView()
    {
        var pause = new MarkupViewPause(HasMarkupView ? this : null);
        ExitMarkupView();
        return pause;
    }

    internal readonly struct MarkupViewPause(GlyphoraEditable? editor) : IDisposable
    {
        public void Dispose()
        {
            if (editor is { MarkupVisibility: not MarkupVisibility.Hidden }) editor.EnterMarkupView();
        }
    }

    void EnterMarkupView()
    {
        if (HasMarkupView || !document.IsInitialized) return;
        var selection = Selection;
        ShowView(markupView.Write(document, ref selection), selection);
    }

    void ExitMarkupView()
    {
        if (HasMarkupView) ShowView(document.Text, markupView.ToDocument(Selection));
    }

    void ShowView(Rope view, TextSelection selection)
    {
        ViewText = view;
        Version++;
        StoreSelection(selection, SelectionEvents.Normalize);
        MarkTextDirty();
    }

    /// <returns>What it did to the document's text.</returns>
    EditShape ImportMarkup(string source)
    {
        var text = markupView.Read(InputParser, source, annotationScratch);
        (documentStyleGraphRevision, document.Parser) = (StyleGraphRevision, InputParser);
        MarkTextDirty();
        return document.Set(text, CollectionsMarshal.AsSpan(annotationScratch), source);
    }

    void ApplyMarkupViewEdit(in TextSplice splice, in EditShape shape)
    {
        var (before, state, selection) = (document.Text.ToString(), document.CaptureState(), markupView.ToDocument(splice.SelectionBefore));
        ViewText.Replace(CharAt(shape.Start), splice.Removed.Length, splice.Added);
        markupView.Follow(shape);
        var documentShape = ImportMarkup(ViewText.ToString());
        using (undoStack.BeginGroup(coalesces: true))
            undoStack.Record(TextSplice.Between(before, document.Text.ToString(), selection, markupView.ToDocument(splice.CaretAfter)), state, splice);
        ApplyShapeToDerivedState(shape, documentShape);
    }

    /// <summary>Most typing is far from any character of the markup, and needs no parser.</summary>
    bool CanTypeMarkup(in TextSplice splice, in EditShape shape, string reason)
    {
        if (TypingMarkup is not TypingMarkupPolicy.Parse || !EditReasons.EditsTypedMarkup(reason) || InputParser is not { } parser) return false;
        return parser.TypingTriggers is not { } triggers || splice.Added.AsSpan().ContainsAny(triggers)
            || ViewRange(Math.Max(0, shape.Start - 1), shape.Start + shape.Removed + 1).AsSpan().ContainsAny(triggers);
    }

    /// <summary>Reads the edited text as markup. The styles that it had are kept apart meanwhile, and put back around what is left.</summary>
    (TextSelection Inserted, int Caret) ApplyTypedMarkupEdit(in TextSplice splice, in EditShape shape)
    {
        var (before, state, charStart) = (document.Text.ToString(), document.CaptureState(), CharAt(shape.Start));
        var edited = string.Concat(before.AsSpan(0, charStart), splice.Added, before.AsSpan(charStart + splice.Removed.Length));
        var carried = new List<SourceAnnotation>();
        document.CopyAnnotationsAfterEdit(shape, carried);
        var projection = AttributedDocumentMarkup.BuildSyntaxInputProjection(edited, CollectionsMarshal.AsSpan(carried), document.Escape);
        var after = AttributedDocumentMarkup.Import(Parser, projection.Source, annotationScratch, out var map);
        foreach (var style in carried.Where(annotation => annotation.IsStyle).OrderBy(annotation => annotation.order))
            if (Map(style.start) < Map(style.end)) annotationScratch.Add(style with { start = Map(style.start), end = Map(style.end) });

        var documentShape = document.Set(after, CollectionsMarshal.AsSpan(annotationScratch), source: null);
        var inserted = new TextSelection(Map(shape.Start), Map(shape.Start + shape.Inserted));
        // What has become markup gets no styles any more.
        if (!typingStylesFollow || inserted.IsCollapsed) document.SettleStyles();
        var caret = Map(splice.CaretAfter);
        undoStack.Record(after == edited ? splice : TextSplice.Between(before, after, splice.SelectionBefore, caret), state);
        ApplyShapeToDerivedState(after == edited ? shape : documentShape);
        return (inserted, caret);

        int Map(int position) => map.ToDocument(SourceMap.At(projection.Insertion, position));
    }

    /// <summary>The text component has parsed the markup: now it is known what it conceals.</summary>
    void RebuildMarkupViewMap()
    {
        if (!HasMarkupView || textDirty) return;
        markupView.Conceal(host!, Parser);
        if (Selection.IsCollapsed && markupView.InsertionAt(CaretPosition) is var position && position != CaretPosition)
            StoreSelection(TextSelection.Caret(position), SelectionEvents.Normalize);
    }

    void SyncChromeModifiers()
    {
        if (host is not null) chromeStyles.Bind(host, MarkupChrome);
    }
}
