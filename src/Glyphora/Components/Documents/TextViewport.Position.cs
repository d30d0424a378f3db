using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

// Where the text is scrolled to. That is a letter, and how much of its line is gone. Which height of the text is at the top follows from it at each layout, so
// that who reads stays with his words, whatever has become of the lines. What isn't laid out yet is looked for until it is.
partial class TextViewport
{
    const int MostSeekTries = 4;

    /// <summary>Null while nobody has scrolled: then the place follows from where the rectangles lie.</summary>
    ReadPlace? read;

    /// <summary>The height of the text at the top of its box. That moves in its viewport when a form is scrolled.</summary>
    double start;

    /// <summary>Only the height is known: which letter is there will be when the text has its lines.</summary>
    bool isAhead;

    /// <summary>What is there wasn't laid out: the letter is in the nearest line that was.</summary>
    bool isOutside;

    /// <summary>What was scrolled to before it was laid out, and how often it was looked for; not at all while the whole text waits for its layout.</summary>
    (ScrollGoal Goal, int Tries)? sought;

    /// <summary>Somebody has scrolled to the side.</summary>
    bool isLeftExplicit;

    /// <summary>What was scrolled to before anything was laid out is in view since the last layout.</summary>
    bool hasOpened;

    Action<double, double>? scrollOwner;
    Vector2 displacement;
    bool isMoveOwed;

    public event Action? Moved, RenderPositionChanged;
    public event Action<double>? ScrollRequested;

    /// <summary>The height of the text that is at the top of the viewport.</summary>
    public double Top { get => start + HiddenAbove; private set => start = value - HiddenAbove; }
    public double Left { get; private set; }

    /// <summary>The place at the top, or the one that is on its way there.</summary>
    public double WantedTop => sought is ({ Kind: ScrollGoalKind.Top } goal, _) ? goal.Value : Top;

    /// <summary>Where the line at the top begins. One that is gone but for a hair is over.</summary>
    public int TopCodepoint => sought is ({ Kind: ScrollGoalKind.Line } goal, _) ? (int)goal.Value
        : text.IsRunning && text.TryGetLineAt(Top + SizeTolerance, out var codepoint) ? codepoint
        : read is { } place ? place.Seen?.Codepoint ?? text.CodepointOf(place) : 0;

    public double MaxTop => Clips ? Math.Max(0, text.ContentHeight - Local.Height) : 0;
    public double MaxLeft => Clips && !text.WordWrap ? Math.Max(0, text.ContentWidth - Local.Width) : 0;

    /// <summary>Whether there is more of the text that way.</summary>
    public bool GoesOn(double x, double y)
    {
        return IsBefore(Left, x, MaxLeft) || IsBefore(Top, y, MaxTop);

        static bool IsBefore(double place, double way, double end) => way > 0 ? place < end - SizeTolerance : way < 0 && place > SizeTolerance;
    }

    /// <summary>The place at which the text ends at the lower edge of its mask, whether that is in view or not.</summary>
    double EndTop => Math.Max(0, MaxTop - hiddenBelow);

    /// <summary>How much of the text's box is above the viewport.</summary>
    double HiddenAbove => declaredWindow is null ? origin.Y - Local.YMax : 0;

    public bool IsPositionExplicit => read is not null || sought is not null;

    /// <summary>Some of the text at hand was shown, and not of one before it. An editor lays its text out when it needs that.</summary>
    bool HasLayout => text.IsRunning && (text.IsDocumentHost
        ? text.Window is { Origin: DocumentOrigin.View, IsCurrent: true }
        : text.HasCommittedLayout && text.Window is not { FirstBlock: < 0 });

    /// <summary>Where somebody reads, for an editor that takes the text over or gives it back, and for another text.</summary>
    public ReadPlace? Reader
    {
        get => read is { } place && text.IsRunning ? place with { Seen = new(Top, Left, TopCodepoint) } : read;
        set
        {
            (read, isAhead, isOutside) = (value, false, false);
            if (value is { Seen: { } seen }) (Top, Left) = (seen.Top, seen.Left);
        }
    }

    /// <summary>How far what is drawn is moved.</summary>
    public Vector2 Offset { get; private set; }

    /// <summary>Moves what is drawn without moving the place.</summary>
    public Vector2 Displacement
    {
        get => displacement;
        set
        {
            if (Vector2.DistanceSquared(displacement, value) < GlyphoraBase.NoDistance) return;
            displacement = value;
            UpdateOffset();
        }
    }

    /// <summary>Who moves the text when it is asked to scroll. There can be one only.</summary>
    public Action<double, double>? ScrollOwner
    {
        get => scrollOwner;
        set
        {
            if (value is not null && scrollOwner is not null && scrollOwner != value)
                throw new InvalidOperationException("A text viewport can have only one scrolling owner.");
            scrollOwner = value;
        }
    }

    /// <summary>Asks the owner to scroll; it may do otherwise.</summary>
    public void RequestScroll(double x, double y)
    {
        var target = Math.Clamp(Top + y, 0, MaxTop);
        scrollOwner?.Invoke(x, y);
        ScrollRequested?.Invoke(target);
    }

    public void ScrollTo(double top) => Seek(new(ScrollGoalKind.Top, top), tries: 0);

    void GoTo(double top)
    {
        if (text.PositionFollowsGeometry) text.ScrollViewport(0, Math.Clamp(top, 0, MaxTop) - Top);
        else if (scrollOwner is not null && top != Top) text.ScrollViewport(0, top - Top);
        else
        {
            var previous = Top;
            SetTop(top);
            if (previous != Top) OnMoved();
        }
    }

    public void ScrollBy(double x, double y)
    {
        sought = null;
        if (x == 0 && y == 0) return;
        if (scrollOwner is not null || text.PositionFollowsGeometry) text.ScrollViewport(x, y);
        else if (IsListed) ScrollRectRangeViewport.Scroll(list!, text.Node, x, y);
        else Move(x, y);
    }

    /// <summary>Moves the place, whoever scrolls the text.</summary>
    public void Move(double x, double y)
    {
        var hasContent = text.Document is not null || text.HasCommittedLayout;
        if (hasContent && MaxLeft <= 0) x = 0;
        if (x == 0 && y == 0) return;
        var (top, left) = (Top, Left);
        if (y != 0 && !HasLayout && MaxTop <= 0) sought = (new(ScrollGoalKind.Top, WantedTop + y), 1);
        else if (y != 0) SetTop(top + y);
        if (x != 0)
        {
            isLeftExplicit = true;
            Left = Math.Clamp(left + x, 0, hasContent ? MaxLeft : double.PositiveInfinity);
        }
        if (top != Top || left != Left) OnMoved();
    }

    public void Seek(ScrollGoal goal)
    {
        // Who sets the place along with another size of the font needn't: it is kept, and more exactly.
        if (goal.Kind is not ScrollGoalKind.Line || read is null || !HasLayout || text.HasItsLines || TopCodepoint != (int)goal.Value) Seek(goal, tries: 0);
    }

    void Seek(ScrollGoal goal, int tries)
    {
        sought = null;
        if (goal.Kind is ScrollGoalKind.Top)
        {
            if (HasLayout || text.PositionFollowsGeometry) GoTo(goal.Value);
            else if (goal.Value > 0) sought = (goal, 0);
            else (read, start) = (new(0, 0, IsEnd: false), 0);
            // The parts above may turn out to be of another size.
            if (tries > 0 && text.CurrentDirtyFlags != GlyphoraDirty.None) TryAgain();
        }
        else if (!HasLayout) sought = (goal, 0);
        else if (text.PlaceOf(goal) is { } codepoint)
        {
            var isThere = FindLine(codepoint, out var top, out var bottom);
            Reveal(top, goal.IsAtTop ? top + Local.Height : bottom, 0);
            if (!text.WordWrap && isThere && text.TryGetLocalRectOf(codepoint, out var rect)) Reveal(rect with { Y = Local.Y, Height = Local.Height }, 0);
            else if (!text.WordWrap && text.Document is { BlockCount: > 0 } document)
            {
                var block = document.BlockAtCodepoint(codepoint, out _);
                var left = document.BlockLeftInParagraph(block);
                ScrollBy(RevealOffset(left, left + document.BlockWidth(block), Left, Left + Local.Width, 0), 0);
            }
            if (!isThere) TryAgain();
        }

        void TryAgain() => sought = tries < MostSeekTries ? (goal, tries + 1) : null;
    }

    /// <summary>A document is about to be laid out for the first time: begins near the place that was scrolled to before.</summary>
    public void ApproachSought()
    {
        if (sought is not ({ } goal, 0)) return;
        if (goal.Kind is ScrollGoalKind.Top) SetTop(goal.Value);
        else if (text.PlaceOf(goal) is { } codepoint)
        {
            FindLine(codepoint, out var top, out var bottom);
            SetTop(Top + RevealOffset(top, goal.IsAtTop ? top + Local.Height : bottom, Top, Top + Local.Height, 0));
        }
        sought = (goal, 0);
    }

    /// <summary>Forgets where somebody scrolled to.</summary>
    public void ReleasePosition()
    {
        if (read is null && !isLeftExplicit) return;
        var (top, left) = (Top, Left);
        (read, isLeftExplicit) = (null, false);
        FindTop(text.GetPaddedRect());
        if (top != Top || left != Left) OnMoved();
    }

    /// <summary>Another document begins at its start, or where somebody wanted to scroll to before anything was laid out: he means what will be seen.</summary>
    public void Reset()
    {
        if (sought is not (_, 0)) sought = null;
        (read, start, isAhead, isOutside, Left, isLeftExplicit, hasOpened, IsKnown) = (null, 0, false, false, 0, false, false, false);
    }

    /// <summary>Whether the text has just been opened at a place that somebody chose: an editor leaves it there, wherever its caret is.</summary>
    public bool TakeOpening()
    {
        var result = hasOpened;
        hasOpened = false;
        return result;
    }

    /// <summary>Somebody writes before the end: the lines above stay, and those below give way.</summary>
    public void LetGoOfEnd() => read = read is { } place ? place with { IsEnd = false } : null;

    /// <summary>The letter that is read is another one by now.</summary>
    public void Follow(EditShape edit)
    {
        if (read is { IsInSource: false } place) read = place with { Index = edit.MapIndex(place.Index) };
    }

    /// <summary>Somebody scrolls to a height of the text.</summary>
    void SetTop(double top)
    {
        sought = null;
        var isEnd = !text.PositionFollowsGeometry && (double.IsPositiveInfinity(top) || MaxTop > 0 && top >= MaxTop && hiddenBelow == 0);
        if (MaxTop > 0) Top = isEnd ? EndTop : Math.Clamp(top, 0, MaxTop);
        else if (!isEnd) return;
        (isAhead, isOutside) = (false, text.Window is { IsWindowed: true } window && !window.CoversViewport());
        if (start == 0) read = new(0, 0, isEnd);
        else if (text.TryGetLineAt(start + SizeTolerance, out var codepoint) && text.TryGetLineOf(codepoint, out var lineTop, out var bottom))
            read = new(codepoint, (start - lineTop) / (bottom - lineTop), isEnd);
        else (read, isAhead) = (new(read?.Index ?? 0, 0, isEnd), true);
    }

    /// <summary>Sizes, or the viewport, are others: finds what is read in them.</summary>
    public void FindTop(Rect box)
    {
        if (!text.IsWindowed && !text.HasCommittedLayout) return;
        isLeftExplicit &= !text.PositionFollowsGeometry && MaxLeft > 0;
        var content = text.CommittedContentBounds;
        if (read is { } place && MaxTop > 0 && !text.PositionFollowsGeometry)
            Top = place.IsEnd ? EndTop : Math.Min((isAhead ? start : HeightOf(place)) + HiddenAbove, MaxTop);
        else Top = !text.IsWindowed ? box.YMax - content.YMin - Local.YMax : PositionsText ? 0 : box.YMax - Local.YMax;
        if (PositionsText) Top = Math.Clamp(Top, 0, MaxTop);
        if (!isLeftExplicit) Left = !text.IsWindowed ? Local.XMin - box.XMin - content.XMin : PositionsText ? 0 : Local.XMin - box.XMin;
        if (text.WordWrap) Left = 0;
        else if (PositionsText) Left = Math.Clamp(Left, 0, MaxLeft);
    }

    double HeightOf(in ReadPlace place)
    {
        if (!FindLine(text.CodepointOf(place), out var top, out var bottom)) return isOutside ? start : top;
        // Above the first line there may be some room.
        var found = place is { Index: 0, Gone: 0 } ? 0 : top + place.Gone * (bottom - top);
        return Math.Abs(found - start) < LeastMove ? start : found;
    }

    /// <summary>Where the line with a letter stands. False while it isn't laid out: then it's taken to be at the top, if its block is, or where the block should have it.</summary>
    bool FindLine(int codepoint, out double top, out double bottom)
    {
        if (text.TryGetLineOf(codepoint, out top, out bottom)) return true;
        (top, bottom) = (start, start + text.StrutLineHeight);
        if (text.Document is not { BlockCount: > 0 } document) return false;
        var block = document.BlockAtCodepoint(Math.Min(codepoint, document.CodepointCount), out var offset);
        var (blockTop, height) = (document.BlockTop(block), document.BlockHeight(block));
        if (bottom >= blockTop && top <= blockTop + height + text.StrutLineHeight) return false;
        top = blockTop + height * offset / Math.Max(1, document.BlockCodepointCount(block));
        bottom = top + text.StrutLineHeight;
        return false;
    }

    void OnMoved()
    {
        if (text.Window is { IsWindowed: true } window && !window.CoversViewport()) window.Invalidate();
        else UpdateOffset();
        Moved?.Invoke();
    }

    /// <summary>Where what is drawn has to be for the place to be in view.</summary>
    public Vector2 OffsetFor(Rect box)
    {
        if (!IsKnown) return displacement;
        var (x, y, content) = (0d, 0d, text.CommittedContentBounds);
        if (text.Window is { IsWindowed: true } window)
        {
            x = window.Left + (text.WordWrap && !PositionsText ? 0 : Local.XMin - box.XMin) - Left;
            y = Top - window.Top - (box.YMax - Local.YMax);
        }
        else if (!text.PositionFollowsGeometry)
        {
            if (isLeftExplicit && !text.WordWrap && (!PositionsText || MaxLeft > 0)) x = Local.XMin - box.XMin - content.XMin - Left;
            if (read is not null && MaxTop > 0) y = content.YMin + (Local.YMax - box.YMax) + Top;
        }
        return new Vector2((float)x, (float)y) + displacement;
    }

    public void UpdateOffset()
    {
        if (!text.IsWindowed && !text.HasCommittedLayout) return;
        var offset = OffsetFor(text.LayoutBox);
        if (Vector2.DistanceSquared(offset, Offset) >= GlyphoraBase.NoDistance) SetOffset(offset);
        if (!text.IsProcessing && MeshStopsShort()) text.SetDirty(GlyphoraDirty.Mesh);
    }

    public void SetOffset(Vector2 offset)
    {
        Offset = offset;
        if (!text.RenderRootOffsetsGeometry)
        {
            text.SetDirty(GlyphoraDirty.Mesh);
            return;
        }
        text.ApplyWindowScroll(offset);
        isMoveOwed = true;
        if (!text.IsProcessing) TellMoves();
    }

    /// <summary>Tells of moves that happened while the text was processed.</summary>
    public void TellMoves()
    {
        while (isMoveOwed)
        {
            isMoveOwed = false;
            RenderPositionChanged?.Invoke();
        }
    }

    /// <summary>More is seen than the mesh was made for.</summary>
    public bool MeshStopsShort() => text.MeshGenerator is { } generator
        && generator.WindowRequiresRemesh(ShownWindow is { } shown ? ImageBounds.Translate(shown, -text.MeshLocalOffset) : null);
}
