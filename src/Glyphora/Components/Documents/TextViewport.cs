using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// The part of a text's rectangle through which it is seen, and the place of the text that lies there. Only texts that may be larger than what is
/// seen of them have one. Rectangles lie in the component's own space, y pointing up; places of the text count from its top, y pointing down.
/// </summary>
sealed partial class TextViewport(GlyphoraBase text)
{
    /// <summary>A text so little larger than its viewport still fits.</summary>
    const float SizeTolerance = 0.5f;

    /// <summary>What was only rounded hasn't moved.</summary>
    const float LeastMove = 0.001f;

    string MissingViewport => $"[Glyphora] The large text '{text.Name}' is virtualized and clipped to its own rectangle. Declare a viewport to control which part "
        + "of it is visible; the full text remains available.";

    // The viewport comes from the one who scrolls the text, or else from another one, or else from the masks around the text.
    Rect? declaredWindow, visibleWindow;
    bool isExternal, isClipping, isWarningArmed;

    /// <summary>The upper left corner of the text's box when the viewport was taken.</summary>
    Vector2 origin;

    /// <summary>How much of the mask around the text is out of view itself, at its lower end, as that of a field in a form that scrolls.</summary>
    float hiddenBelow;

    /// <summary>The list whose edge is the nearest mask around the text.</summary>
    ScrollRect? list;

    public event Action? Changed, Resized;

    /// <summary>The viewport was looked for at least once.</summary>
    public bool IsKnown { get; private set; }
    public Rect Local { get; private set; }

    /// <summary>What is seen through it in the end.</summary>
    public Rect Shown { get; private set; }

    /// <summary>Set by the one component that scrolls the text.</summary>
    public Rect? DeclaredWindow
    {
        get => declaredWindow;
        set
        {
            if (declaredWindow == value) return;
            var overflow = Overflow;
            declaredWindow = value;
            Refresh(overflow);
        }
    }

    public Rect? VisibleWindow
    {
        get => visibleWindow;
        set
        {
            if (visibleWindow == value) return;
            var overflow = Overflow;
            visibleWindow = value;
            Refresh(overflow);
        }
    }

    public bool IsExternal => isExternal;

    /// <summary>The text stands where it is scrolled to in its viewport, and not where somebody moves its rectangle.</summary>
    public bool PositionsText => !text.PositionFollowsGeometry && (!isExternal || declaredWindow is not null);

    /// <summary>The text has room for all of its lines in a list, such as a note that grows: it scrolls the list, and not itself.</summary>
    bool IsListed => list is not null && !text.IsWindowed && text.GetPaddedRect() is var box
        && text.ContentHeight <= box.Height + SizeTolerance && (text.WordWrap || text.ContentWidth <= box.Width + SizeTolerance);

    /// <summary>Nothing of the text is seen outside the viewport.</summary>
    public bool Clips => text.IsWindowed || isClipping && (declaredWindow is not null || visibleWindow is not null || text.IsDocumentHost && !IsListed);

    /// <summary>Where a text that moves in its viewport has to be cut.</summary>
    public Rect? ClipRect => text.IsWindowed ? Shown : declaredWindow;

    /// <summary>What a mesh has to show; null for everything.</summary>
    public Rect? ShownWindow => text.EmitsWholeContent ? null : IsKnown && (text.IsWindowed || isClipping) ? Shown : declaredWindow ?? visibleWindow;

    /// <summary>The axes along which the text is larger than the viewport. It begins at the start there, however it is aligned.</summary>
    public (bool Horizontal, bool Vertical) OverflowOf(double width, double height) => !Clips
        ? (false, false)
        : (!text.WordWrap && Local.Width + SizeTolerance < width, Local.Height + SizeTolerance < height);

    public (bool Horizontal, bool Vertical) Overflow => OverflowOf(text.ContentWidth, text.ContentHeight);

    /// <summary>Something around the text has changed. One that is hidden stays as it was seen.</summary>
    public void Refresh() => Refresh(Overflow);

    /// <param name="overflow">As it was before.</param>
    void Refresh((bool, bool) overflow)
    {
        if (!text.IsActiveAndEnabled) return;
        var (wasExternal, wasClipping) = (isExternal, isClipping);
        var box = text.GetPaddedRect();
        var (viewport, shown) = Resolve(box);
        if (!IsKnown || viewport != Local || shown != Shown || isExternal != wasExternal || isClipping != wasClipping) Place(viewport, shown, box, overflow);
    }

    /// <summary>Puts the text under its viewport again, now that it is laid out.</summary>
    /// <param name="overflow">As it was before.</param>
    public void PlaceAgain((bool, bool) overflow)
    {
        if (MaxTop <= 0 || text.PositionFollowsGeometry) read = null;
        if (IsKnown) Place(Local, Shown, text.GetPaddedRect(), overflow);
        else Refresh();
        if (sought is var (goal, tries))
        {
            hasOpened |= tries == 0;
            Seek(goal, tries);
        }
        // Only now is it known which letter that is.
        if (sought is null && (isAhead || isOutside || read is { IsEnd: true })) SetTop(read is { IsEnd: true } ? double.PositiveInfinity : Top);
    }

    /// <summary>Looks for the viewport and takes it, and no more.</summary>
    public void Adopt(Rect box)
    {
        var (viewport, shown) = Resolve(box);
        Adopt(viewport, shown, box);
    }

    public void Publish()
    {
        var isMissing = text.IsWindowed && !isExternal && (MaxTop > 0 || MaxLeft > 0);
        if (isMissing != isWarningArmed)
        {
            isWarningArmed = isMissing;
            // The one who scrolls the text may come in the same frame.
            if (isMissing) text.FrameUpdated += Warn;
            else text.FrameUpdated -= Warn;
        }
        text.OnViewportPublished();
        Changed?.Invoke();
    }

    void Warn()
    {
        // The masks around a text are found when it is first laid out.
        if (!text.HasCommittedLayout) return;
        text.FrameUpdated -= Warn;
        Log.Warning(MissingViewport, text);
    }

    (Rect Viewport, Rect Shown) Resolve(Rect box)
    {
        text.ResolveViewportBounds(out var masks, out var display);
        isClipping = (declaredWindow ?? visibleWindow ?? masks) is not null;
        if (text.PositionFollowsGeometry) masks ??= display;
        var outside = declaredWindow ?? visibleWindow ?? masks;
        isExternal = outside is not null;
        var mask = (declaredWindow ?? visibleWindow) is null && masks is not null ? text.Node.FindAbove<RectMask>() : null;
        list = mask is not null ? FindList(mask) : null;
        // Nothing of it is in view: there it stays as it was seen last.
        if (IsKnown && mask is not null && !text.PositionFollowsGeometry && ImageBounds.IsEmpty(masks!.Value)) return (Local, default);

        var viewport = outside ?? text.Rect.Rect;
        var shown = viewport;
        if (masks is { } left) shown = ImageBounds.Intersect(shown, left);
        if (display is { } screen) shown = ImageBounds.Intersect(shown, screen);
        if (!isExternal || !text.PositionFollowsGeometry) viewport = ImageBounds.Intersect(viewport, box);
        hiddenBelow = mask is null || list is not null ? 0
            : Math.Max(0, viewport.YMin - Math.Max(box.YMin, FindView(mask).YMin));
        return (viewport, shown);
    }

    /// <summary>What is seen of the text once the form around its field is scrolled there: the field scrolls its text only where that doesn't help.</summary>
    Rect FindReachable()
    {
        if (text.PositionFollowsGeometry || (declaredWindow ?? visibleWindow) is not null) return Local;
        var reachable = text.GetPaddedRect();
        for (var mask = text.Node.FindAbove<RectMask>(); mask is not null; mask = mask.Node.Parent?.FindAbove<RectMask>())
        {
            if (FindList(mask) is { IsVertical: true }) return Local with { Y = reachable.Y, Height = reachable.Height };
            reachable = ImageBounds.Intersect(reachable, FindView(mask));
        }
        return Local;
    }

    Rect FindView(RectMask mask) => ImageBounds.Transform(mask.Node, mask.Padding.Shrink(mask.Rect.Rect), text.Node);

    static ScrollRect? FindList(RectMask mask) => mask.Node.FindAbove<ScrollRect>() is { } around && around.Viewport == mask.Rect ? around : null;

    void Adopt(Rect viewport, Rect shown, Rect box)
    {
        // The text was moved within its viewport: what is seen of it stays the same.
        if (IsKnown && declaredWindow is null && isLeftExplicit && !text.WordWrap) Left += viewport.XMin - box.XMin - (Local.XMin - origin.X);
        (origin, Local, Shown, IsKnown) = (new(box.XMin, box.YMax), viewport, shown, true);
        FindTop(box);
    }

    void Place(Rect viewport, Rect shown, Rect box, (bool, bool) overflow)
    {
        var (top, left, size, wasKnown) = (Top, Left, Local.Size, IsKnown);
        Adopt(viewport, shown, box);
        if (overflow != Overflow) text.SetDirty(GlyphoraDirty.Positions);
        UpdateOffset();
        if (text.Window is { IsWindowed: true } window && !window.CoversViewport()) window.Invalidate();
        Publish();
        if (PositionsText && !(wasKnown && Vector2.DistanceSquared(size, Local.Size) < GlyphoraBase.NoDistance)) Resized?.Invoke();
        // Who was told of it before could not see yet what stands there.
        if (top != Top || left != Left || isAhead || isOutside || sought is not null) Moved?.Invoke();
    }
}
