namespace Halvane;

// Where markup is hidden, the text component gets the plain text and is told its styles; markup that is typed becomes annotations at once.
// Otherwise the editor is in its markup view: what is shown and edited is the markup itself, of which the text component conceals what the
// caret doesn't touch, and the document is read from it anew after each edit.
partial class GlyphoraEditable
{
    public MarkupVisibility MarkupVisibility
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            CancelComposition();
            readPlace = (Host is null ? readPlace : Host.Viewport.Reader) is { } place ? place with { Index = markupView.ToDocument(place.Index) } : null;
            if (value is MarkupVisibility.Hidden) markupView.Exit();
            else markupView.Enter();
            if (readPlace is { } read) readPlace = read with { Index = markupView.FromDocument(read.Index) };
            markupView.RevealAll();
            MarkTextDirty();
            // Whoever scrolls now means places of this text.
            if (Host is { IsProcessing: false }) frame.ShowText();
        }
    }

    /// <summary>How markup looks where it is seen. After a change, call <see cref="RefreshMarkup"/>.</summary>
    public List<ChromeRule> MarkupChrome { get; } = [];

    public bool HasMarkupView => markupView.IsShown;

    /// <summary>All markup is seen, and edited as it is written. Where only that around the caret is, somebody writes a text.</summary>
    internal bool EditsSource => HasMarkupView && MarkupVisibility is MarkupVisibility.Raw;

    public void RefreshMarkup()
    {
        SyncChromeModifiers();
        MarkTextDirty();
    }

    /// <summary>From code points of <see cref="ViewText"/> to those of <see cref="PlainText"/>.</summary>
    internal TextRange ToPlainText(int start, int length)
    {
        var from = markupView.ToDocument(start);
        return new(from, markupView.ToDocument(start + length) - from);
    }

    /// <summary>The text component has parsed the markup: now it is known what it conceals.</summary>
    internal void ConcealMarkup()
    {
        if (!HasMarkupView) return;
        markupView.Conceal(Host!, Parser);
        if (Selection.IsCollapsed && markupView.InsertionAt(CaretPosition) is var position && position != CaretPosition)
            StoreSelection(TextSelection.Caret(position), SelectionEvents.Normalize);
    }

    void SyncChromeModifiers()
    {
        if (Host is not null) chromeStyles.Bind(Host, MarkupChrome);
    }
}
