using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.UI;

/// <summary>The order in which Tab leads through controls: row by row, and through a list from its beginning to its end, however far it is scrolled.</summary>
static class ReadingOrder
{
    readonly record struct Place(Rect Area, List<Selectable> Controls);

    /// <param name="within">The list that scrolls all of them.</param>
    public static List<Selectable> Of(IEnumerable<Selectable> controls, ScrollRect? within = null)
    {
        var places = new List<Place>();
        foreach (var group in controls.GroupBy(control => FindList(control.Node, within)))
        {
            if (group.Key is { } list) places.Add(new(list.Viewport.GetBounds(), Of(group, list)));
            else places.AddRange(group.Select(static control => new Place(control.Rect.GetBounds(), [control])));
        }
        return Read(places);
    }

    /// <summary>The outermost list that scrolls a control. What lies beside its content, as a button on its edge, stays where it is.</summary>
    static ScrollRect? FindList(Node control, ScrollRect? within)
    {
        ScrollRect? found = null;
        for (var list = control.FindAbove<ScrollRect>(); list is not null && list != within; list = list.Node.Parent?.FindAbove<ScrollRect>())
            if (list.IsContent(control)) found = list;
        return found;
    }

    static List<Selectable> Read(List<Place> found)
    {
        var order = new List<Selectable>();
        var places = found.OrderByDescending(static place => place.Area.Center.Y).ToList();
        for (var (from, to) = (0, 0); from < places.Count; from = to)
        {
            // What has its middle beside the first of a row belongs to that row.
            while (to < places.Count && places[to].Area.Center.Y >= places[from].Area.YMin) to++;
            order.AddRange(places[from..to].OrderBy(static place => place.Area.XMin).SelectMany(static place => place.Controls));
        }
        return order;
    }
}
