using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

// Where the caret is drawn, and that it stays in view.
partial class GlyphoraEditable
{
    const float CaretScrollMargin = 5;

    /// <summary>Draws the caret. Without one, the editor makes its own when it is first activated.</summary>
    [StateProperty(nameof(ApplyCaretRendererChange))] InputCaretRenderer? caretRenderer;

    CaretGeometry? caretGeometry;

    /// <summary>The caret that was last scrolled into view. While it stays there, the user may scroll away from it.</summary>
    TextSelection? revealedCaret;

    bool selectionRevealsCaret = true;
    (double Left, double Top)? pendingScroll;

    internal bool HasScrollableOverflow =>
        TextComponent is { PositionFollowsGeometry: false } text && (text.MaxDocumentTop > 0 || text.MaxDocumentLeft > 0);

    CaretGeometry CaretGeometry => caretGeometry is { } known && known.Text == TextComponent ? known : caretGeometry = new(TextComponent!);

    ReadOnlySpan<TextLine> Lines => TextComponent?.Buffers is { } buffers ? buffers.lines.Span : [];

    /// <summary>Where the caret is seen: in what is being composed, if anything is.</summary>
    Rect VisibleCaretRect => composition.Overlay.IsActive
        ? CaretGeometry.CalculateCaretRect(
            TextComponent!.ViewToWindowCodepoint(composition.Overlay.InsertionCodepoint) + composition.Overlay.CursorCodepointOffset, CaretAffinity.Downstream)
        : CaretRectAt(CaretPosition);

    bool IsCaretLaidOut => host!.ContainsRenderedCodepoint(composition.Overlay.IsActive ? composition.Overlay.InsertionCodepoint : CaretPosition);

    /// <summary>What has to move for the whole field to move: the frame that the text is seen through, if there is one.</summary>
    public UiRect? GetFieldRectTransform() =>
        TextComponent is { PositionFollowsGeometry: false } text && Node.Parent?.Rect is { } frame
        && (text.Viewport.IsExternal || frame.Node.GetComponent<RectMask>() is not null) ? frame : TextComponent?.Rect;

    public Rect GetViewportScreenRect() => Selectable.GetViewportScreenRect();
    public Rect GetFieldScreenRect() => GetViewportScreenRect();

    /// <summary>The foot or the head of a caret at a place.</summary>
    public Vector2 GetCaretScreenPosition(int codepointIndex, bool bottom)
    {
        var caret = CaretRectAt(codepointIndex);
        return Selectable.LocalToScreen(new Vector2(caret.X, bottom ? caret.YMin : caret.YMax));
    }

    Rect ITextEditingLayer.CaretLocalRect(int codepointIndex) => CaretRectAt(codepointIndex);

    int ITextEditingLayer.RenderedToCaret(int renderedCluster) => markupView.InsertionAtRendered(renderedCluster);

    internal Rect CaretRectAt(int position) => CaretGeometry.CalculateCaretRect(DocumentToRendered(position), Selection.Affinity);

    /// <summary>-1 while nothing is laid out.</summary>
    int FindLine(int position, CaretAffinity affinity) =>
        SelectionHitTest.FindLineAtCodepoint(DocumentToRendered(position), Lines, upstream: affinity is CaretAffinity.Upstream);

    void UpdateCaretAndSelection(bool forcesReveal = false)
    {
        if (host is not { } text) return;
        var caret = TextSelection.Caret(composition.Overlay.IsActive ? composition.Overlay.Caret : CaretPosition, Selection.Affinity);
        var reveals = IsActive && (forcesReveal || selectionRevealsCaret && caret != revealedCaret);
        var isLaidOut = IsCaretLaidOut;
        if (reveals && !Selectable.IsDragging)
        {
            // Far away in a long text it is only roughly known where the caret is; the next layout tells exactly.
            if (isLaidOut) text.RevealLocalSpan(VisibleCaretRect, CaretScrollMargin);
            else text.ScrollToCodepoint(CaretPosition);
        }
        revealedCaret = selectionRevealsCaret && (isLaidOut || !reveals) ? caret : null;
        RefreshCaretVisual();
        Selectable.RenderSelection();
    }

    void RefreshCaretVisual()
    {
        if (!Exists(caretRenderer) || host is null) return;
        caretRenderer.Enabled = IsActive && Selection.IsCollapsed && composition.Overlay.HasCursor && IsCaretLaidOut;
        if (caretRenderer.Enabled) caretRenderer.SetCaretPosition(VisibleCaretRect);
    }

    void EnsureCaretRenderer()
    {
        if (Exists(caretRenderer)) return;
        var caret = new InputCaretRenderer
        {
            Color = host!.Color,
            CaretWidthPercent = GlyphoraSettings.CaretWidthPercent,
            Padding = GlyphoraSettings.CaretPadding,
        };
        // With the text's pivot, both have the same space.
        var rect = UiRect.Fill();
        rect.Pivot = host.Rect.Pivot;
        var node = new Node("Caret", rect: rect) { HideFlags = HideFlags.HiddenAndNotSaved };
        node.Add(caret);
        Node.Add(node);
        CaretRenderer = caret;
    }

    void ApplyCaretRendererChange(InputCaretRenderer? previous, InputCaretRenderer? current)
    {
        previous?.BindViewport(null);
        if (Exists(previous)) previous.Enabled = false;
        current?.BindViewport(host as Glyphora);
        RequestSelectionUpdate();
    }

    void OnRenderPositionChanged()
    {
        RefreshCaretVisual();
        NotifyGeometryChanged();
    }

    void OnViewportResized()
    {
        revealedCaret = null;
        if (IsActive) RequestSelectionUpdate();
    }

    /// <summary>A field of one line shows its start again.</summary>
    void ResetScrollOnDefocus()
    {
        if (!AcceptsNewlines && host is { WordWrap: false }) host.ReleaseDocumentPosition();
    }

    void ScrollTo(double left, double top)
    {
        if (TextComponent is not { } text) return;
        text.ScrollDocumentTo(top);
        text.ScrollDocumentBy(left - text.DocumentLeft, 0);
    }
}
