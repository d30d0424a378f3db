namespace Halvane;

// Long texts are kept as documents, of which only the part around the visible one is processed. A text becomes one by itself when it is too long;
// others are set from outside.
partial class GlyphoraBase
{
    /// <summary>The text has another document, or none any more.</summary>
    public event Action? DocumentChanged;

    /// <summary>The sizes in the document are known better than before.</summary>
    public event Action? DocumentGeometryChanged;

    /// <summary>An editor has changed its document: where, and how many code points went and came.</summary>
    public event Action<int, int, int>? DocumentEdited;

    /// <summary>Whoever has the document has edited it.</summary>
    internal event Action<EditShape>? RopeEdited;

    internal DocumentWindow? Window { get; private set; }

    public Rope? Document => Window?.Document;

    /// <summary>Only a part of the document is processed.</summary>
    public bool IsWindowed => Window is { IsWindowed: true };

    /// <summary>The text is too small to be read, and is drawn as bars.</summary>
    public bool IsGreeked => Window is { IsGreeked: true };

    /// <summary>An editor shows its text here: also an empty one has a height, and nothing of it reaches out of the viewport.</summary>
    internal bool IsDocumentHost
    {
        get;
        set
        {
            field = value;
            if (value) Viewport.Refresh();
        }
    }

    /// <summary>Classifies characters as a document for this text needs it: by where its markup can begin.</summary>
    public ScanProfile ScanProfile
    {
        get
        {
            EnsureAttributeParserCreated();
            var profile = new ScanProfile();
            profile.SetTriggers(ScanTriggers);
            return profile;
        }
    }

    /// <summary>The characters at which markup can begin; null for any.</summary>
    internal string? ScanTriggers => AttributeParser is { } parser ? parser.ScanTriggers : "";

    /// <param name="rope">The document to show.</param>
    /// <param name="takeOwnership">It is disposed when the text no longer needs it.</param>
    public void SetDocument(Rope rope, bool takeOwnership)
    {
        ArgumentNullException.ThrowIfNull(rope);
        if (rope == Document)
        {
            if (Window!.Origin is DocumentOrigin.External) Window.IsOwned = takeOwnership;
            return;
        }
        Projection = new();
        AttachDocument(rope, takeOwnership, DocumentOrigin.External);
        Window!.Invalidate();
    }

    /// <summary>Shows a document that somebody else has and edits. He calls <see cref="NotifyViewChanged"/> when it is another one.</summary>
    internal void SetDocumentView(Rope view)
    {
        ArgumentNullException.ThrowIfNull(view);
        if (view != Document) AttachDocument(view, isOwned: false, DocumentOrigin.View);
    }

    internal void ClearDocumentView()
    {
        if (Window is not { Origin: DocumentOrigin.View }) return;
        ReleaseDocument(keepPosition: false);
        SetSource(source.Input, isOverride: !source.Input.Span.SequenceEqual(text));
    }

    /// <summary>A sign is shown in place of every character.</summary>
    internal bool IsMasked => Window?.IsMasked == true;

    /// <summary>Lays something over the document that is shown.</summary>
    /// <param name="maskCodepoint">Shown in place of every character, or -1.</param>
    /// <param name="codepoint">Where text is being composed.</param>
    /// <param name="composed">That text, or nothing.</param>
    internal void SetViewOverlay(int maskCodepoint, int codepoint, ReadOnlySpan<char> composed) => Window?.SetOverlay(maskCodepoint, codepoint, composed);

    /// <inheritdoc cref="DocumentWindow.SetAttributes"/>
    internal void SetRenderAttributes(RenderAttributeCollector? collector, Func<int, TextRange?>? findTableAround = null) =>
        Window?.SetAttributes(collector, findTableAround);

    internal void NotifyViewChanged() => Window?.NotifyChanged();

    internal void NotifyRopeEdited(in EditShape shape) => RopeEdited?.Invoke(shape);

    internal void NotifyDocumentEdited(in EditShape shape) => DocumentEdited?.Invoke(shape.Start, shape.Removed, shape.Inserted);

    /// <summary>A part of the whole text as it is shown, in code points of the document.</summary>
    public string GetDocumentText(int start, int end)
    {
        ReadNow(withLines: false);
        if (Window is { } window) return window.GetText(start, end);
        var from = CleanText[Utf16.IndexOfCodepoint(CleanText, start)..];
        return from[..Utf16.IndexOfCodepoint(from, end - start)].ToString();
    }

    void AttachDocument(Rope rope, bool isOwned, DocumentOrigin origin)
    {
        if (origin is not DocumentOrigin.Source)
        {
            ReleaseDocument(keepPosition: false);
            source.IsOverridden = true;
            HasCommittedLayout = false;
            Viewport.Reset();
        }
        Window = new(this, rope, isOwned, origin);
        DocumentChanged?.Invoke();
    }

    void ReleaseDocument(bool keepPosition)
    {
        if (Window is not { } released) return;
        if (!keepPosition) Viewport.Reset();
        else if (Viewport.Reader is { } read && SourceCharOf(read) is { } place) Viewport.Reader = read with { Index = place, IsInSource = true };
        Window = null;
        HasCommittedLayout = false;
        if (WindowLocalOffset != default) Viewport.SetOffset(default);
        released.Dispose();
        DocumentChanged?.Invoke();
    }

    /// <summary>The window holds other characters now.</summary>
    internal void TakeWindowText(ReadOnlyMemory<char> characters)
    {
        source.Processed = characters;
        Steps.IsParsed = false;
        TextProcessor?.InvalidateFirstPassData();
        InvalidateLayoutCache();
    }

    /// <summary>What is laid out is shown: whoever depends on its size hears of it.</summary>
    internal void CommitGeometry()
    {
        if (Window is not null) Window.CommitMeasurements();
        else viewport?.PlaceAgain(viewport.Overflow);
        DocumentGeometryChanged?.Invoke();
    }
}
