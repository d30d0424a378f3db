namespace Halvane;

partial class GlyphoraSelectable
{
    /// <summary>Several texts may share one.</summary>
    [StateProperty(nameof(ApplySelectionHighlightChange), Validator = nameof(ValidateSelectionHighlight))]
    HighlightPresentation selectionHighlight = HighlightPresentation.SelectionDefault();

    /// <summary>Made for the first selection, and kept while this is enabled.</summary>
    SelectionHighlightLayer? selectionLayer;

    /// <summary>Paints the selection even if nothing seems to have changed.</summary>
    public void RefreshHighlight()
    {
        RenderSelection();
        selectionLayer?.Repaint();
    }

    /// <summary>Takes the paint away until the selection or the text changes.</summary>
    public void ClearHighlight()
    {
        selectionLayer?.Dispose();
        selectionLayer = null;
    }

    /// <summary>Costs nothing while neither the selection nor the text's mesh has changed.</summary>
    internal void RenderSelection()
    {
        if (Selection.IsCollapsed || !Exists(subscribed)) selectionLayer?.Clear();
        else (selectionLayer ??= new(subscribed, selectionHighlight)).SetRange(ToVisiblePos(Selection.Start), ToVisiblePos(Selection.End));
    }

    static void ValidateSelectionHighlight(HighlightPresentation candidate) => ArgumentNullException.ThrowIfNull(candidate, nameof(SelectionHighlight));

    void ApplySelectionHighlightChange() => selectionLayer?.Presentation = selectionHighlight;
}
