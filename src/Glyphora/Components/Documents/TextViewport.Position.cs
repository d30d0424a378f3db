using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

// The place of the text that is seen. It is kept as a distance from a block of the document, so that it stays when blocks above it turn out to be
// higher than they were taken for.
partial class TextViewport
{
    const int MostSeekTries = 4;

    int anchorBlock;
    double anchorOffset;

    /// <summary>Somebody scrolled here. Otherwise the place follows from where the rectangles lie.</summary>
    bool isTopExplicit, isLeftExplicit;

    /// <summary>The end stays in view when the text grows.</summary>
    bool isPinnedToEnd;

    /// <summary>A block that was scrolled to by moving the text's rectangle: it is followed when it turns out to lie elsewhere.</summary>
    int revealBlock = -1;

    /// <summary>What was scrolled to before it was laid out, and how often that was done already: only then is it known where it stands.</summary>
    (ScrollGoal Goal, int Tries)? sought;

    /// <summary>What was scrolled to before anything was laid out is in view since the last layout.</summary>
    bool hasOpened;

    /// <summary>What comes back to the top once the text is laid out again.</summary>
    ReadPlace? held;

    /// <summary>The letter that came back last, until somebody scrolls. It counts while it is in the line at the top, though it may no longer be the first
    /// there: by that one, the text would move down a little with each other size of its font.</summary>
    int? returned;

    Action<double, double>? scrollOwner;
    Vector2 displacement;
    bool isMoveOwed;

    /// <summary>The place was scrolled to before its lines were there: who was told of it could not see yet what stands there.</summary>
    bool isAhead;

    public event Action? Moved, RenderPositionChanged;
    public event Action<double>? ScrollRequested;

    public double Left { get; private set; }

    public double Top => text.Document is not { } document ? anchorOffset
        : anchorBlock < document.BlockCount ? document.BlockTop(anchorBlock) + anchorOffset : 0;

    /// <summary>Where the text is seen, or was when it was last shown.</summary>
    public double SeenTop => LastSeen?.Top ?? Top;
    public double SeenLeft => LastSeen?.Left ?? Left;

    SeenPlace? LastSeen => text.IsRunning ? null : held?.Seen;

    /// <summary>The place at the top, or the one that is on its way there.</summary>
    public double WantedTop => sought is ({ Kind: ScrollGoalKind.Top } goal, _) ? goal.Value : SeenTop;

    /// <summary>Where the line at the top begins. One that is gone but for a hair is over.</summary>
    public int TopCodepoint => sought is ({ Kind: ScrollGoalKind.Line } goal, _) ? (int)goal.Value
        : held is { } read ? LastSeen?.Codepoint ?? text.CodepointOf(read)
        : FirstAt(Top);

    int FirstAt(double top) => text.TryGetLineAt(top + SizeTolerance, out var codepoint, out _) ? codepoint : 0;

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

    public bool IsPositionExplicit => isTopExplicit || held is not null || sought is not null;

    /// <summary>Some of the text at hand was shown, and not of one before it. An editor lays its text out when it needs that.</summary>
    bool HasLayout => text.IsRunning && (text.IsDocumentHost
        ? text.Window is { Origin: DocumentOrigin.View, IsCurrent: true }
        : text.HasCommittedLayout && text.Window is not { FirstBlock: < 0 });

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

    public void ScrollTo(double top)
    {
        sought = null;
        if (top > 0 && !HasLayout && !text.PositionFollowsGeometry) sought = (new(ScrollGoalKind.Top, top), 0);
        else GoTo(top);
    }

    void GoTo(double top)
    {
        if (text.PositionFollowsGeometry)
        {
            var target = Math.Clamp(top, 0, MaxTop);
            revealBlock = text.Document is { BlockCount: > 0 } document ? document.BlockAtY(target) : -1;
            text.ScrollViewport(0, target - Top);
        }
        else if (scrollOwner is null)
        {
            var previous = Top;
            SetAnchor(top);
            if (previous != Top) OnMoved();
        }
        else
        {
            isTopExplicit = true;
            if (top == Top) SetAnchor(top);
            text.ScrollViewport(0, top - Top);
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
        sought = null;
        var hasContent = text.Document is not null || text.HasCommittedLayout;
        if (hasContent && MaxLeft <= 0) x = 0;
        if (x == 0 && y == 0) return;
        var (top, left) = (Top, Left);
        if (y != 0) SetAnchor(top + y);
        if (x != 0)
        {
            isLeftExplicit = true;
            Left = Math.Clamp(left + x, 0, hasContent ? MaxLeft : double.PositiveInfinity);
        }
        if (top != Top || left != Left) OnMoved();
    }

    /// <summary>How far to scroll to have a span in view, as far as it fits.</summary>
    public static double RevealOffset(double min, double max, double viewMin, double viewMax, double margin)
    {
        var slack = viewMax - viewMin - (max - min);
        if (slack <= 0) return min > viewMin ? min - viewMin : Math.Min(max - viewMax, 0);
        margin = Math.Min(margin, slack / 2);
        return min - margin < viewMin ? min - margin - viewMin : Math.Max(max + margin - viewMax, 0);
    }

    public void Reveal(double top, double bottom, float margin)
    {
        if (IsListed)
        {
            var viewTop = Top + Local.YMax - Shown.YMax;
            ScrollBy(0, RevealOffset(top, bottom, viewTop, viewTop + Shown.Height, margin));
            return;
        }
        var target = Math.Clamp(Top + RevealOffset(top, bottom, Top, Top + Local.Height, margin), 0, MaxTop);
        if (target != Top) ScrollTo(target);
    }

    public void Reveal(Rect rect, float margin) => Reveal(rect, margin, Local);

    void Reveal(Rect rect, float margin, Rect view)
    {
        if (!IsListed) ShowField();
        // A list may show more than the text.
        else view = Shown;
        ScrollBy(RevealOffset(rect.XMin, rect.XMax, view.XMin, view.XMax, margin), -RevealOffset(rect.YMin, rect.YMax, view.YMin, view.YMax, margin));
    }

    /// <summary>Has a line that somebody writes in view, or a link, whatever of the text its surroundings show: what it lies in is scrolled after the text itself.</summary>
    public void RevealPart(Rect rect, float margin)
    {
        var previous = Offset;
        Reveal(rect, margin, FindReachable());
        // Below the last line of a text there may be no margin: to have one, a form would move a little with each new line.
        ShowInLists(ImageBounds.Translate(rect, OffsetFor(text.LayoutBox) - previous), margin: 0);
    }

    /// <summary>Who writes in a field after the form was scrolled past it has it back, with a little of what is around it.</summary>
    public void ShowField()
    {
        if (isExternal && ImageBounds.IsEmpty(Shown)) ShowInLists(text.Rect.Rect, text.Rect.Height / 2);
    }

    /// <summary>Scrolls all that the text lies in, from the inside out, as far as a part of it needs to be seen.</summary>
    void ShowInLists(Rect part, float margin)
    {
        for (var around = ScrollRect.Above(text.Node); around is not null; around = ScrollRect.Above(around.Node))
        {
            // A field for searching may stand still above its list.
            if (!around.IsContent(text.Node)) continue;
            var view = ImageBounds.Transform(around.Viewport.Node, around.Viewport.Rect, text.Node);
            var x = RevealOffset(part.XMin, part.XMax, view.XMin, view.XMax, margin);
            var y = -RevealOffset(part.YMin, part.YMax, view.YMin, view.YMax, margin);
            if (x != 0 || y != 0) ScrollRectRangeViewport.Scroll(around, text.Node, x, y);
        }
    }

    public void Seek(ScrollGoal goal)
    {
        if (goal.Kind is ScrollGoalKind.Top) ScrollTo(goal.Value);
        // Who sets the place along with another size of the font needn't: it is kept, and more exactly.
        else if (goal.Kind is not ScrollGoalKind.Line || held is null || !HasLayout || FirstAt(Top) != (int)goal.Value) Seek(goal, tries: 0);
    }

    void Seek(ScrollGoal goal, int tries)
    {
        sought = null;
        if (!HasLayout) sought = (goal, 0);
        else if (goal.Kind is ScrollGoalKind.Top)
        {
            GoTo(goal.Value);
            // The parts above may turn out to be of another size.
            if (text.CurrentDirtyFlags != GlyphoraDirty.None) TryAgain();
        }
        else if (text.PlaceOf(goal) is { } codepoint)
        {
            if (text.TryGetLineOf(codepoint, out var top, out var bottom))
            {
                Reveal(top, goal.IsAtTop ? top + Local.Height : bottom, 0);
                if (!text.WordWrap && text.TryGetLocalRectOf(codepoint, out var rect)) Reveal(rect with { Y = Local.Y, Height = Local.Height }, 0);
                return;
            }
            if (text.Document is { BlockCount: > 0 } document)
            {
                (top, bottom) = Guess(document, codepoint, goal);
                Reveal(top, bottom, 0);
                if (!text.WordWrap)
                {
                    var block = document.BlockAtCodepoint(codepoint, out _);
                    var left = document.BlockLeftInParagraph(block);
                    ScrollBy(RevealOffset(left, left + document.BlockWidth(block), Left, Left + Local.Width, 0), 0);
                }
            }
            TryAgain();
        }

        void TryAgain() => sought = tries < MostSeekTries ? (goal, tries + 1) : null;
    }

    /// <summary>Where a code point should stand, as far as the sizes of the blocks are known.</summary>
    (double Top, double Bottom) Guess(Rope document, int codepoint, ScrollGoal goal)
    {
        var block = document.BlockAtCodepoint(codepoint, out var offset);
        var top = document.BlockTop(block) + document.BlockHeight(block) * offset / Math.Max(1, document.BlockCodepointCount(block));
        return (top, top + (goal.IsAtTop ? Local.Height : text.StrutLineHeight));
    }

    /// <summary>A document is about to be laid out for the first time: begins near the place that was scrolled to before.</summary>
    public void ApproachSought()
    {
        if (sought is not ({ } goal, 0) || text.Document is not { BlockCount: > 0 } document) return;
        isAhead = true;
        if (goal.Kind is ScrollGoalKind.Top) SetAnchor(goal.Value);
        else if (text.PlaceOf(goal) is { } codepoint && Guess(document, codepoint, goal) is var (top, bottom))
            SetAnchor(Top + RevealOffset(top, bottom, Top, Top + Local.Height, 0));
    }

    /// <summary>The text is about to get other lines, or to be hidden: what is read stays in view.</summary>
    public void Hold()
    {
        if (held is not null || !isTopExplicit || !text.TryGetLineAt(Top, out var codepoint, out var gone)) return;
        if (returned is { } letter && text.TryGetLineOf(letter, out var own, out _) && text.TryGetLineOf(codepoint, out var top, out _) && own == top)
            codepoint = letter;
        held = new(codepoint, gone, isPinnedToEnd, Seen: new(Top, Left, FirstAt(Top)));
    }

    /// <summary>What is held, for an editor that takes the text over or gives it back: it would begin anew.</summary>
    public ReadPlace? Held
    {
        get
        {
            Hold();
            return held;
        }
        set => held = value;
    }

    /// <summary>The sizes of all blocks are only guessed again.</summary>
    public void ApproachHeld()
    {
        if (held is not { } place || text.Document is not { BlockCount: > 0 } document) return;
        anchorBlock = document.BlockAtCodepoint(Math.Min(text.CodepointOf(place), document.CodepointCount), out var offset);
        anchorOffset = document.BlockHeight(anchorBlock) * offset / Math.Max(1, document.BlockCodepointCount(anchorBlock));
    }

    void ReturnToHeld()
    {
        if (held is not { } place) return;
        (held, returned) = (null, text.CodepointOf(place));
        if (MaxTop <= 0 || !text.TryGetLineOf(returned.Value, out var top, out var bottom)) return;
        (isTopExplicit, isPinnedToEnd) = (true, place.IsEnd);
        // Above the first line there may be some room.
        var target = place is { Index: 0, Gone: 0 } ? 0 : top + place.Gone * (bottom - top);
        PlaceAnchor(place.IsEnd ? double.PositiveInfinity : Math.Clamp(target, 0, MaxTop));
    }

    /// <summary>Forgets where somebody scrolled to.</summary>
    public void ReleasePosition()
    {
        if (!isTopExplicit && !isLeftExplicit) return;
        var (top, left) = (Top, Left);
        isTopExplicit = isLeftExplicit = isPinnedToEnd = false;
        RestoreAnchor(text.GetPaddedRect());
        if (top != Top || left != Left) OnMoved();
    }

    /// <summary>Another document begins at its start, or where somebody wanted to scroll to before anything was laid out: he means what will be seen.</summary>
    public void Reset()
    {
        if (sought is not (_, 0)) sought = null;
        (hasOpened, returned) = (false, null);
        (anchorBlock, anchorOffset, held, revealBlock, isPinnedToEnd, isTopExplicit, isLeftExplicit, Left, IsKnown) = (0, 0, null, -1, false, false, false, 0, false);
    }

    /// <summary>Keeps the place when the document goes. The next one opens there.</summary>
    public void KeepPosition()
    {
        (anchorOffset, anchorBlock, revealBlock) = (Top, 0, -1);
        if (held is null && isTopExplicit && !isPinnedToEnd) sought ??= (new(ScrollGoalKind.Top, Top), 0);
    }

    public void ForgetRevealFrom(int block)
    {
        if (revealBlock >= block) revealBlock = -1;
    }

    public (double Top, double Left, double Revealed) Remember() => (Top, Left, RevealTop);

    /// <summary>Blocks have got other heights since then: the same content stays in view.</summary>
    public void Restore((double Top, double Left, double Revealed) place)
    {
        var moved = RevealTop - place.Revealed;
        RestoreAnchor(text.GetPaddedRect());
        ReturnToHeld();
        UpdateOffset();
        if (moved != 0) text.ScrollViewport(0, moved);
        else revealBlock = -1;
        Publish();
        var wasAhead = isAhead;
        isAhead = false;
        if (wasAhead) Moved?.Invoke();
        else RaiseMoved(place.Top, place.Left);
        SeekAgain();
    }

    /// <summary>More of the text is laid out.</summary>
    void SeekAgain()
    {
        if (sought is not var (goal, tries)) return;
        hasOpened |= tries == 0;
        Seek(goal, tries);
    }

    /// <summary>Whether the text has just been opened at a place that somebody chose: an editor leaves it there, wherever its caret is.</summary>
    public bool TakeOpening()
    {
        var result = hasOpened;
        hasOpened = false;
        return result;
    }

    double RevealTop => revealBlock >= 0 && revealBlock < text.Document?.BlockCount ? text.Document.BlockTop(revealBlock) : 0;

    void PlaceAnchor(double top)
    {
        if (double.IsPositiveInfinity(top)) top = EndTop;
        if (PositionsText) top = Math.Clamp(top, 0, MaxTop);
        if (text.Document is not { BlockCount: > 0 } document)
        {
            (anchorBlock, anchorOffset) = (0, text.Document is null ? top : 0);
            return;
        }
        anchorBlock = document.BlockAtY(top);
        // A block of which the size is only guessed would take what is seen below it along when it is laid out.
        for (var i = anchorBlock; i < document.BlockCount && document.BlockTop(i) < top + Local.Height; i++)
        {
            if (!document.IsBlockExact(i)) continue;
            anchorBlock = i;
            break;
        }
        anchorOffset = top - document.BlockTop(anchorBlock);
    }

    /// <summary>Somebody writes before the end: the lines above stay, and those below give way.</summary>
    public void LetGoOfEnd() => isPinnedToEnd = false;

    void SetAnchor(double top)
    {
        (held, returned) = (null, null);
        isPinnedToEnd = !text.PositionFollowsGeometry && (double.IsPositiveInfinity(top) || MaxTop > 0 && top >= MaxTop && hiddenBelow == 0);
        if (MaxTop > 0 || text.PositionFollowsGeometry)
        {
            isTopExplicit = true;
            PlaceAnchor(Math.Clamp(top, 0, MaxTop));
        }
        else isTopExplicit |= isPinnedToEnd;
    }

    /// <summary>Sizes, or the viewport, are others. What somebody scrolled to stays; otherwise the place follows from the rectangles.</summary>
    public void RestoreAnchor(Rect box)
    {
        if (!text.IsWindowed && !text.HasCommittedLayout) return;
        isTopExplicit &= !text.PositionFollowsGeometry && MaxTop > 0;
        isLeftExplicit &= !text.PositionFollowsGeometry && MaxLeft > 0;
        var content = text.CommittedContentBounds;
        if (isTopExplicit) PlaceAnchor(isPinnedToEnd ? double.PositiveInfinity : Math.Min(Top, MaxTop));
        else
        {
            isPinnedToEnd = false;
            PlaceAnchor(!text.IsWindowed ? box.YMax - content.YMin - Local.YMax : PositionsText ? 0 : box.YMax - Local.YMax);
        }
        if (!isLeftExplicit) Left = !text.IsWindowed ? Local.XMin - box.XMin - content.XMin : PositionsText ? 0 : Local.XMin - box.XMin;
        if (text.WordWrap) Left = 0;
        else if (PositionsText) Left = Math.Clamp(Left, 0, MaxLeft);
    }

    void OnMoved()
    {
        isAhead = text.Window is { IsWindowed: true } window && !window.CoversViewport();
        if (isAhead) text.Window!.Invalidate();
        else UpdateOffset();
        Moved?.Invoke();
    }

    void RaiseMoved(double top, double left)
    {
        if (top != Top || left != Left) Moved?.Invoke();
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
            if (isTopExplicit && (!PositionsText || MaxTop > 0)) y = content.YMin + (Local.YMax - box.YMax) + Top;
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
