using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

// The caret as others see it, and where the text is scrolled to.
partial class GlyphoraEditable
{
    /// <summary>Draws the caret. Without one, the editor makes its own when it is first activated.</summary>
    [StateProperty(nameof(ApplyCaretRendererChange))] InputCaretRenderer? caretRenderer;

    internal bool HasScrollableOverflow =>
        TextComponent is { PositionFollowsGeometry: false } text && (text.MaxDocumentTop > 0 || text.MaxDocumentLeft > 0);

    /// <summary>What has to move for the whole field to move: the frame that the text is seen through, if there is one.</summary>
    public UiRect? GetFieldRectTransform() =>
        TextComponent is { PositionFollowsGeometry: false } text && Node.Parent?.Rect is { } frame
        && (text.Viewport.IsExternal || frame.Node.GetComponent<RectMask>() is not null) ? frame : TextComponent?.Rect;

    public Rect GetViewportScreenRect() => Selectable.GetViewportScreenRect();
    public Rect GetFieldScreenRect() => GetViewportScreenRect();

    /// <summary>The foot or the head of a caret at a place.</summary>
    public Vector2 GetCaretScreenPosition(int codepointIndex, bool bottom)
    {
        var caret = ((ITextEditingLayer)this).CaretLocalRect(codepointIndex);
        return Selectable.LocalToScreen(new Vector2(caret.X, bottom ? caret.YMin : caret.YMax));
    }

    /// <summary>For who asks between a change and its layout, too.</summary>
    Rect ITextEditingLayer.CaretLocalRect(int codepointIndex)
    {
        TextComponent?.ReadNow(withLines: true);
        return CaretRectAt(codepointIndex);
    }

    int ITextEditingLayer.RenderedToCaret(int renderedCluster) => markupView.InsertionAtRendered(renderedCluster);

    internal Rect CaretRectAt(int position) => caretView.Geometry.CalculateCaretRect(markupView.ToRendered(position), Selection.Affinity);

    internal void UpdateCaretAndSelection()
    {
        if (Host is not { } text) return;
        caretView.Update(text);
        Selectable.RenderSelection();
    }

    void EnsureCaretRenderer()
    {
        if (Exists(caretRenderer)) return;
        var caret = new InputCaretRenderer
        {
            Color = Host!.Color,
            CaretWidthPercent = GlyphoraSettings.CaretWidthPercent,
            Padding = GlyphoraSettings.CaretPadding,
        };
        // With the text's pivot, both have the same space.
        var rect = UiRect.Fill();
        rect.Pivot = Host.Rect.Pivot;
        var node = new Node("Caret", rect: rect) { HideFlags = HideFlags.HiddenAndNotSaved };
        node.Add(caret);
        Node.Add(node);
        CaretRenderer = caret;
    }

    void ApplyCaretRendererChange(InputCaretRenderer? previous, InputCaretRenderer? current)
    {
        previous?.BindViewport(null);
        if (Exists(previous)) previous.Enabled = false;
        current?.BindViewport(Host as Glyphora);
        RequestSelectionUpdate();
    }

    void OnRenderPositionChanged()
    {
        caretView.Draw(Host!);
        NotifyGeometryChanged();
    }

    void OnViewportChanged()
    {
        caretView.FollowScroll(Host!);
        NotifyGeometryChanged();
    }

    void OnViewportResized()
    {
        caretView.OnResized();
        if (IsActive) RequestSelectionUpdate();
    }

    /// <summary>A field of one line shows its start again.</summary>
    void ResetScrollOnDefocus()
    {
        if (!AcceptsNewlines && Host is { WordWrap: false }) Host.ReleaseDocumentPosition();
    }

    internal void ScrollTo(double left, double top)
    {
        if (TextComponent is not { } text) return;
        text.ScrollDocumentBy(left - text.DocumentLeft, 0);
        text.ScrollDocumentTo(top);
    }
}
