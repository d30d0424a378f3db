using System.Numerics;
using Zarnock.Engine;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Shared;

/// <summary>The ways in which the picture of a chapter is cut into pieces. Places are shares of the picture.</summary>
static class BookPuzzleRoots
{
    /// <summary>The number of a way, less one, is its place here.</summary>
    static readonly Func<int, IEnumerable<Rect>>[] s_roots = [CutIntoRows, CutIntoBricks, CutBesideTower];

    /// <summary>In the order in which they open. Of an order that names others than there are, the rest counts. Without settings it is a plain grid.</summary>
    public static Rect[] Cut(int pieces, BookPageSettingsData? settings)
    {
        if (pieces == 0) return [];
        settings ??= new();
        var root = s_roots.ElementAtOrDefault(settings.PuzzleRootNumber - 1) ?? CutIntoRows;
        Rect[] places = [.. root(pieces).Select(place => Place(place, settings))];
        var numbers = Enumerable.Range(1, pieces);
        return [.. settings.OrderOfOpeningPuzzles.Intersect(numbers).Union(numbers).Select(number => places[number - 1])];
    }

    /// <summary>Mirrored, and then turned clockwise by whole quarters.</summary>
    static Rect Place(Rect place, BookPageSettingsData settings)
    {
        var (x, y, width, height) = (place.X, place.Y, place.Width, place.Height);
        if (settings.HorizontalMirror) x = 1 - x - width;
        if (settings.VerticalMirror) y = 1 - y - height;
        for (var quarters = (int)Math.Round(settings.AngleOfRotation / 90f) & 3; quarters > 0; quarters--) (x, y, width, height) = (y, 1 - x - width, height, width);
        return new(x, y, width, height);
    }

    /// <summary>As many in a row as there are rows. Those of a last row that isn't full are wider.</summary>
    static IEnumerable<Rect> CutIntoRows(int pieces) => CutIntoRows(new(0, 0, 1, 1), pieces, (int)Math.Ceiling(Math.Sqrt(pieces)));

    /// <summary>Narrow and wide ones take turns, also from row to row.</summary>
    static IEnumerable<Rect> CutIntoBricks(int pieces)
    {
        const float Wide = 1.6f;
        var rows = Enumerable.Range(0, pieces).Chunk((int)Math.Ceiling(Math.Sqrt(pieces))).ToArray();
        foreach (var (y, row) in rows.Index())
        {
            float[] widths = [.. row.Select((_, x) => (x + y) % 2 == 0 ? Wide : 1)];
            var left = 0f;
            foreach (var width in widths)
            {
                yield return new(left / widths.Sum(), 1 - (y + 1f) / rows.Length, width / widths.Sum(), 1f / rows.Length);
                left += width;
            }
        }
    }

    /// <summary>High ones on the left, flat ones on the right.</summary>
    static IEnumerable<Rect> CutBesideTower(int pieces)
    {
        const float Width = 0.42f;
        var high = pieces / 3;
        if (high == 0) return CutIntoRows(pieces);
        var flat = pieces - high;
        return CutIntoRows(new(0, 0, Width, 1), high, perRow: 1).Concat(CutIntoRows(new(Width, 0, 1 - Width, 1), flat, perRow: flat > 5 ? 2 : 1));
    }

    static IEnumerable<Rect> CutIntoRows(Rect area, int pieces, int perRow)
    {
        var rows = (pieces + perRow - 1) / perRow;
        for (var i = 0; i < pieces; i++)
        {
            var (row, count) = (i / perRow, Math.Min(perRow, pieces - i / perRow * perRow));
            var size = area.Size / new Vector2(count, rows);
            yield return new(area.Position + size * new Vector2(i % perRow, rows - 1 - row), size);
        }
    }
}
