using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

// What of the text is seen, and how to get to the rest. Places count from the top of the whole text.
partial class GlyphoraBase
{
    /// <summary>Larger numbers are too coarse to lay anything out with.</summary>
    const float MaxLayoutExtent = 1 << 21;

    /// <summary>The viewport, or what is seen through it, is another one.</summary>
    public event Action ViewportChanged { add => Viewport.Changed += value; remove => Viewport.Changed -= value; }

    /// <summary>The viewport of a text that is scrolled in it has another size.</summary>
    public event Action ViewportResized { add => Viewport.Resized += value; remove => Viewport.Resized -= value; }

    /// <summary>Another place of the text is seen.</summary>
    public event Action DocumentPositionChanged { add => Viewport.Moved += value; remove => Viewport.Moved -= value; }

    /// <summary>The text should be scrolled by the one who moves its rectangle.</summary>
    public event Action<double> DocumentScrollRequested { add => Viewport.ScrollRequested += value; remove => Viewport.ScrollRequested -= value; }

    /// <summary>What is drawn was moved without another mesh.</summary>
    public event Action RenderPositionChanged { add => Viewport.RenderPositionChanged += value; remove => Viewport.RenderPositionChanged -= value; }

    internal TextViewport Viewport
    {
        get
        {
            if (viewport is not null) return viewport;
            viewport = new(this);
            viewport.Refresh();
            return viewport;
        }
    }

    /// <summary>A layout was shown, and its bounds: from the upper left corner of the text's box, y pointing down.</summary>
    internal bool HasCommittedLayout { get; private set; }
    internal Rect CommittedContentBounds { get; private set; }

    /// <summary>The box that the text was laid out in.</summary>
    internal Rect LayoutBox => Steps.CapturedRect;

    /// <summary>The part of the component that somebody around it shows.</summary>
    public Rect? VisibleWindow
    {
        get => viewport?.DeclaredWindow ?? viewport?.VisibleWindow;
        set
        {
            if (value is not null || viewport is not null) Viewport.VisibleWindow = value;
        }
    }

    /// <summary>Sets the rectangle through which the text is seen. The component that scrolls the text calls this, and moves the text within it.</summary>
    public void DeclareVisibleWindow(Rect window) => Viewport.DeclaredWindow = window;

    public void ReleaseDeclaredWindow()
    {
        if (viewport is not null) viewport.DeclaredWindow = null;
    }

    /// <summary>Scrolls the text when it is asked to: gets the distances. There can be only one that does.</summary>
    public Action<double, double>? ViewportScroll
    {
        get => viewport?.ScrollOwner;
        set
        {
            if (value is not null || viewport is not null) Viewport.ScrollOwner = value;
        }
    }

    /// <summary>The rectangle of the text that is seen.</summary>
    public Rect ViewportRect => viewport is { IsKnown: true } ? viewport.Shown : Rect.Rect;
    public Vector2 ViewportSize => Viewport.Local.Size;

    /// <summary>The size of the whole text.</summary>
    internal double ContentHeight => IsWindowed ? Document!.TotalHeight : CommittedContentBounds.Height;
    internal double ContentWidth => IsWindowed ? Document!.ContentWidth : CommittedContentBounds.Width;
    public float DocumentContentHeight => (float)Math.Min(ContentHeight, MaxLayoutExtent);
    public float DocumentContentWidth => (float)Math.Min(ContentWidth, MaxLayoutExtent);

    /// <summary>The place that is seen at the top of the viewport, and at its left edge.</summary>
    public double DocumentTop => viewport?.Top ?? 0;
    public double DocumentLeft => viewport?.Left ?? 0;
    public double MaxDocumentTop => viewport?.MaxTop ?? 0;
    public double MaxDocumentLeft => viewport?.MaxLeft ?? 0;

    /// <summary>Somebody scrolled to the place that is seen.</summary>
    public bool HasViewPosition => viewport is { IsPositionExplicit: true };

    public bool ClipsToViewport => viewport is { Clips: true };

    /// <summary>Moves what is drawn for a while, as at the end of the text.</summary>
    public Vector2 ScrollDisplacement
    {
        get => viewport?.Displacement ?? default;
        set
        {
            if (value != default || viewport is not null) Viewport.Displacement = value;
        }
    }

    /// <summary>How far the text is moved from where it was laid out.</summary>
    internal Vector2 WindowLocalOffset => viewport?.Offset ?? default;

    /// <summary>Where the mesh stands on the component.</summary>
    internal virtual Vector2 MeshLocalOffset => RenderRootOffsetsGeometry ? WindowLocalOffset : default;

    private protected Rect? LocalClipRect => viewport?.ClipRect;
    private protected bool IsWindowDeclared => viewport is { DeclaredWindow: not null };

    /// <summary>Scrolls a text that is cut off: without a <see cref="GlyphoraDocumentView"/> or a mask around it, all of it is shown, and it stays where it is.</summary>
    /// <param name="top">The place to have at the top. Infinity is the end, and a text that is larger than its viewport stays there when it grows.</param>
    public void ScrollDocumentTo(double top) => Viewport.ScrollTo(top);
    public void ScrollDocumentBy(double x, double y) => Viewport.ScrollBy(x, y);

    /// <summary>Moves the viewport without a request: the component that scrolls the text calls this.</summary>
    public void MoveDocumentViewport(double x, double y) => Viewport.Move(x, y);

    /// <summary>Scrolls as far as a part of the text needs to be seen.</summary>
    public void RevealDocumentSpan(double top, double bottom, float margin = 0) => Viewport.Reveal(top, bottom, margin);

    /// <summary>As <see cref="RevealDocumentSpan"/>, for a rectangle of the component.</summary>
    public void RevealLocalSpan(Rect rect, float margin = 0) => Viewport.Reveal(rect, margin);

    /// <summary>Scrolls as far as a code point of the text needs to be seen. For a chapter that is to begin at the top, see <see cref="ScrollToParagraph"/>.</summary>
    public void ScrollToCodepoint(int codepoint) => Viewport.Seek(new(ScrollGoalKind.Codepoint, codepoint));

    /// <summary>Has a paragraph begin at the top of the viewport, if enough comes after it.</summary>
    public void ScrollToParagraph(int paragraph) => Viewport.Seek(new(ScrollGoalKind.Paragraph, paragraph));

    /// <summary>The code point that somebody wants to scroll to; null for none.</summary>
    internal int? PlaceOf(ScrollGoal goal)
    {
        var value = (int)goal.Value;
        if (goal.Kind is not ScrollGoalKind.Paragraph) return Math.Clamp(value, 0, Document?.CodepointCount ?? int.MaxValue);
        if (Document is { } document) return document.CharToCodepointIndex(document.ParagraphStartChar(Math.Clamp(value, 0, document.ParagraphCount - 1)));
        EnsureFirstPassComplete();
        return Buffers is { paragraphs.count: > 0 and var count } buffers ? buffers.paragraphs[Math.Clamp(value, 0, count - 1)].cpStart : null;
    }

    internal void ReleaseDocumentPosition() => viewport?.ReleasePosition();

    /// <summary>Somebody moves the text's rectangle to scroll it. Otherwise the text moves in it.</summary>
    internal virtual bool PositionFollowsGeometry => viewport is { ScrollOwner: not null, DeclaredWindow: null };

    /// <summary>What is drawn can be moved without another mesh.</summary>
    internal virtual bool RenderRootOffsetsGeometry => false;

    /// <summary>Somebody around the text scrolls it.</summary>
    internal bool HasExternalScroll => ViewportScroll is not null || PositionFollowsGeometry;

    /// <summary>The mesh has everything in it, also what isn't seen.</summary>
    internal virtual bool EmitsWholeContent => false;

    internal virtual void ApplyWindowScroll(Vector2 offset) { }

    /// <summary>The viewport may be another one.</summary>
    internal virtual void OnViewportPublished() { }

    /// <summary>Has the text scrolled by whoever does that.</summary>
    internal virtual void ScrollViewport(double x, double y) => Viewport.RequestScroll(x, y);

    /// <param name="masks">What the masks around the text leave of it, if there are any.</param>
    /// <param name="display">What of it the canvas or the camera can show.</param>
    internal virtual void ResolveViewportBounds(out Rect? masks, out Rect? display) => masks = display = null;

    /// <summary>Pixels for a unit of the font size, instead of what the component would find; NaN for that.</summary>
    public float ProjectedScaleOverride { get; set; } = float.NaN;

    /// <summary>How many pixels of the screen an em takes.</summary>
    internal virtual float ProjectedEmPixels() => float.IsNaN(ProjectedScaleOverride) ? float.PositiveInfinity : ProjectedScaleOverride * CurrentFontSize;
}
