namespace Halvane;

// Events and marks that wait for the next frame: EditorFrame has the work.
partial class GlyphoraEditable
{
    /// <summary>The text or what is being composed in it has changed.</summary>
    public event Action TextChanged { add => frame.TextChanged += value; remove => frame.TextChanged -= value; }

    /// <summary>The document has changed. Carries its <see cref="Text"/>.</summary>
    public event Action<string> ValueChanged { add => frame.ValueChanged += value; remove => frame.ValueChanged -= value; }

    /// <summary>The document has changed. Carries one of the <see cref="EditReasons"/>.</summary>
    public event Action<string> DocumentChanged { add => frame.DocumentChanged += value; remove => frame.DocumentChanged -= value; }

    /// <summary>The selection has changed. Carries its start and its end.</summary>
    public event Action<int, int> SelectionChanged { add => frame.SelectionChanged += value; remove => frame.SelectionChanged -= value; }

    /// <summary>Raised in every frame, with its unscaled length in seconds.</summary>
    public event Action<float> FrameTicked { add => frame.Ticked += value; remove => frame.Ticked -= value; }

    internal void MarkTextDirty() => frame.MarkText();
    internal void RequestSelectionUpdate() => frame.MarkSelection();

    /// <summary>The user has moved: the caret stays on for a while.</summary>
    internal void MarkSelectionDirty()
    {
        RequestSelectionUpdate();
        caretRenderer?.ResetBlink();
    }

    internal void MarkDocumentChanged(string? reason)
    {
        moves.ForgetColumn();
        markupReveal.LetGo();
        frame.MarkChanged(reason);
        RefreshSwitchedOff();
    }

    /// <summary>Hands the document to the text component.</summary>
    internal void Present(GlyphoraBase text)
    {
        Selectable.ClampToBuffer(CodepointCount);
        if (text.Document != ViewText)
        {
            text.SetDocumentView(ViewText);
            text.Viewport.Reader = readPlace;
        }
        readPlace = null;
        text.Projection = markupReveal.Project();
        if (IsMasked) text.SetRenderAttributes(NoAttributes);
        else if (HasMarkupView) text.SetRenderAttributes(null);
        else text.SetRenderAttributes(document.CollectRenderAttributes, document.FindTableAround);
        text.SetViewOverlay(IsMasked ? DisplayMaskCodepoint : -1, composition.Overlay.InsertionCodepoint, composition.Overlay.Text);
        text.NotifyViewChanged();

        // A row of stars is no markup.
        static void NoAttributes(int start, int end, List<AttributeSpan> spans, List<(int, int)> protectedRanges) { }
    }

    void OnSelectableSelectionChanged(SelectionChangedArgs change)
    {
        MarkSelectionDirty();
        if (change.UserEvent is not SelectionEvents.Normalize) caretView.FollowsSelection = change.UserEvent is not SelectionEvents.All;
        caretView.ShowsRange = change.UserEvent is SelectionEvents.Programmatic && !Selection.IsCollapsed;
        if (MarkupVisibility is MarkupVisibility.RevealActiveRange) markupReveal.Follow();
        if (change.UserEvent is not (SelectionEvents.Input or SelectionEvents.Normalize)) styleEdits.DiscardForTyping();
        NotifyGeometryChanged();
    }

    internal void NotifyGeometryChanged() => InputGeometryChanged?.Invoke();
}
