using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

// Scrolls no further than a part of the text needs to be seen, and what the text lies in with it.
partial class TextViewport
{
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
}
