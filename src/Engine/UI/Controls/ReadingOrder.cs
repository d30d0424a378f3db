using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>The order in which Tab leads through controls: row by row, and through a list from its beginning to its end, however far it is scrolled.</summary>
static class ReadingOrder
{
    readonly record struct Place(Rect Area, List<Selectable> Controls);

    public static List<Selectable> Of(IEnumerable<Selectable> controls)
    {
        var places = new List<Place>();
        foreach (var group in controls.GroupBy(static control => control.Node.FindAbove<ScrollRect>()))
        {
            var single = group.Select(static control => new Place(control.Rect.GetBounds(), [control]));
            if (group.Key is null) places.AddRange(single);
            else places.Add(new(group.Key.Viewport.GetBounds(), Read([.. single])));
        }
        return Read(places);
    }

    static List<Selectable> Read(List<Place> places)
    {
        var order = new List<Selectable>();
        places.Sort(static (a, b) => b.Area.Center.Y.CompareTo(a.Area.Center.Y));
        for (var (from, to) = (0, 0); from < places.Count; from = to)
        {
            // What has its middle beside the first of a row belongs to that row.
            while (to < places.Count && places[to].Area.Center.Y >= places[from].Area.YMin) to++;
            order.AddRange(places[from..to].OrderBy(static place => place.Area.XMin).SelectMany(static place => place.Controls));
        }
        return order;
    }
}
