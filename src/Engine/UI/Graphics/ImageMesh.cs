/*
 * Turns an image's rectangle and its uv rectangle into quads or a triangle fan in a MeshBuilder.
 * Image enters by one of three methods: AddSliced makes up to nine parts, AddTiled fills the same
 * nine cells with repeated tiles, and AddFilled shows a share by a cut quad or, through AddFan, by
 * a fan. The first two get their border widths from BordersOf and pass their quads through
 * AddPart, which drops empty ones. No state is kept between calls.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>Cuts a sprite into the quads and fans that an <see cref="Image"/> shows.</summary>
static class ImageMesh
{
    /// <summary>More tiles than this on one axis grow larger instead.</summary>
    const int MostTiles = 100;

    public static void AddSliced(MeshBuilder mesh, Rect area, Sprite sprite, float scale, Color32 color, bool fillsCenter)
    {
        var (border, uvBorder) = BordersOf(area, sprite, scale);
        // Four points on the diagonal from lower left to upper right; the X of one and the Y of
        // another give each point of the grid. uvAt must keep the same order, as both are read
        // with the same numbers.
        Span<Vector2> at = [area.Position, area.Position + new Vector2(border.Left, border.Bottom),
            area.Position + area.Size - new Vector2(border.Right, border.Top), area.Position + area.Size];
        var uv = sprite.UvRect;
        Span<Vector2> uvAt = [uv.Position, uv.Position + new Vector2(uvBorder.Left, uvBorder.Bottom),
            uv.Position + uv.Size - new Vector2(uvBorder.Right, uvBorder.Top), uv.Position + uv.Size];
        for (var x = 0; x < 3; x++)
        {
            for (var y = 0; y < 3; y++)
            {
                if (x == 1 && y == 1 && !fillsCenter) continue;
                AddPart(mesh, new(at[x].X, at[y].Y), new(at[x + 1].X, at[y + 1].Y), new(uvAt[x].X, uvAt[y].Y), new(uvAt[x + 1].X, uvAt[y + 1].Y), color);
            }
        }
    }

    public static void AddTiled(MeshBuilder mesh, Rect area, Sprite sprite, float scale, Color32 color, bool fillsCenter)
    {
        var (border, uvBorder) = BordersOf(area, sprite, scale);
        var (inner, innerUv) = (border.Shrink(area), uvBorder.Shrink(sprite.UvRect));
        var tile = (sprite.Size - sprite.Border.Sum) / scale;
        // A step of zero would keep the loops of AddTiles from ending, and a tiny one would flood
        // the mesh. An inner width of 1000 with tiles of 4 gets steps of 1000 / 100 = 10, each
        // showing the whole tile enlarged.
        tile = Vector2.Max(Vector2.Max(tile, inner.Size / MostTiles), new Vector2(0.01f));

        // The border's own parts are tiled along their edge, the corners are not.
        for (var x = -1; x <= 1; x++)
        {
            for (var y = -1; y <= 1; y++)
            {
                if (x == 0 && y == 0 && !fillsCenter) continue;
                var (fromX, toX, uvFromX, uvToX) = Span(x, area.XMin, inner.XMin, inner.XMax, area.XMax, sprite.UvRect.XMin, innerUv.XMin, innerUv.XMax, sprite.UvRect.XMax);
                var (fromY, toY, uvFromY, uvToY) = Span(y, area.YMin, inner.YMin, inner.YMax, area.YMax, sprite.UvRect.YMin, innerUv.YMin, innerUv.YMax, sprite.UvRect.YMax);
                // Across a border strip the step is the strip's full thickness, which gives one
                // tile there; a corner gets one on both axes.
                var step = new Vector2(x == 0 ? tile.X : toX - fromX, y == 0 ? tile.Y : toY - fromY);
                AddTiles(mesh, new(fromX, fromY), new(toX, toY), new(uvFromX, uvFromY), new(uvToX, uvToY), step, color);
            }
        }

        static (float, float, float, float) Span(int part, float a, float b, float c, float d, float uvA, float uvB, float uvC, float uvD) => part switch
        {
            < 0 => (a, b, uvA, uvB),
            0 => (b, c, uvB, uvC),
            _ => (c, d, uvC, uvD),
        };
    }

    public static void AddFilled(MeshBuilder mesh, Rect area, Rect uv, Color32 color, FillMethod method, int origin, float amount, bool clockwise)
    {
        if (amount < 0.001f) return;
        if (amount >= 1)
        {
            mesh.AddQuad(area, uv, color);
            return;
        }
        if (method is FillMethod.Horizontal or FillMethod.Vertical)
        {
            var size = method == FillMethod.Horizontal ? new Vector2(amount, 1) : new Vector2(1, amount);
            // The same share cuts the area and the uv, so the picture is not squeezed. Horizontal
            // with amount 0.25 and origin 1 gives size (0.25, 1) and start (0.75, 0): the right
            // quarter.
            var start = origin == 0 ? Vector2.Zero : Vector2.One - size;
            mesh.AddQuad(Part(area, start, size), Part(uv, start, size), color);
            return;
        }
        AddFan(mesh, area, uv, color, method, origin, amount, clockwise);
    }

    /// <summary>
    /// A fan in a square whose corners lie at 45 degrees and whose hub is the middle of its lower edge, its lower left corner or its centre;
    /// quarter turns bring it to the wanted origin.
    /// </summary>
    static void AddFan(MeshBuilder mesh, Rect area, Rect uv, Color32 color, FillMethod method, int origin, float amount, bool clockwise)
    {
        // Angles run counterclockwise from the right, so a full circle begins at -90, the bottom:
        // clockwise from -450 + 360 = -90 down, otherwise from -90 up. A turn in Add goes
        // clockwise, from bottom to left, while these origins count bottom, right, top, left;
        // hence 4 - origin.
        var (span, low, turns) = method switch
        {
            FillMethod.Radial90 => (90f, 0f, origin),
            FillMethod.Radial180 => (180f, 0f, origin),
            _ => (360f, clockwise ? -450f : -90f, 4 - origin),
        };
        var start = clockwise ? low + span : low;
        var end = start + (clockwise ? -amount : amount) * span;
        // Sorted, so that the triangles wind the same way for both directions of filling.
        var (from, to) = (Math.Min(start, end), Math.Max(start, end));

        var hub = Add(Vector2.Zero);
        var previous = Add(OnEdge(from));
        // Corners of the square between the two ends need vertices of their own, or a triangle
        // would cut straight across them. From -90 to 0 the first is floor(-45 / 90) * 90 + 45 =
        // -45, which gives the two triangles of the lower right quarter.
        for (var corner = MathF.Floor((from + 45) / 90) * 90 + 45; corner < to; corner += 90)
            if (corner > from) Next(OnEdge(corner));
        Next(OnEdge(to));

        void Next(Vector2 point)
        {
            var added = Add(point);
            mesh.AddTriangle(hub, previous, added);
            previous = added;
        }

        int Add(Vector2 point)
        {
            var at = method switch
            {
                FillMethod.Radial90 => point,
                FillMethod.Radial180 => new Vector2((point.X + 1) / 2, point.Y),
                _ => (point + Vector2.One) / 2,
            };
            // One clockwise quarter turn in the unit square: (0.5, 0) at the bottom becomes (0,
            // 0.5) at the left. Four turns count as none.
            for (var i = 0; i < turns % 4; i++) at = new(at.Y, 1 - at.X);
            return mesh.AddVertex(area.Position + area.Size * at, color, uv.Position + uv.Size * at);
        }

        static Vector2 OnEdge(float degrees)
        {
            var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
            // Dividing by the larger coordinate moves a point from the circle out to the square:
            // 45 degrees gives (1, 1).
            return new Vector2(cos, sin) / Math.Max(MathF.Abs(cos), MathF.Abs(sin));
        }
    }

    static void AddTiles(MeshBuilder mesh, Vector2 from, Vector2 to, Vector2 uvFrom, Vector2 uvTo, Vector2 step, Color32 color)
    {
        if (to.X - from.X <= 0 || to.Y - from.Y <= 0) return;
        // The tolerance keeps rounding in the summed steps from adding a sliver at the end. Room
        // of 25 with steps of 10 gives tiles at 0, 10 and 20, the last with a share of 0.5.
        for (var y = from.Y; y < to.Y - 0.001f; y += step.Y)
        {
            for (var x = from.X; x < to.X - 0.001f; x += step.X)
            {
                // The last tile of a line is cut where the room ends.
                var share = Vector2.Min(Vector2.One, (to - new Vector2(x, y)) / step);
                AddPart(mesh, new(x, y), new Vector2(x, y) + step * share, uvFrom, uvFrom + (uvTo - uvFrom) * share, color);
            }
        }
    }

    static void AddPart(MeshBuilder mesh, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, Color32 color)
    {
        if (max.X > min.X && max.Y > min.Y) mesh.AddQuad(Engine.Rect.FromMinMax(min, max), Engine.Rect.FromMinMax(uvMin, uvMax), color);
    }

    /// <summary>The sprite's border in units, narrower where the rectangle has no room for it, and as a part of the texture.</summary>
    static (Edges Border, Edges Uv) BordersOf(Rect area, Sprite sprite, float scale)
    {
        var border = sprite.Border;
        var sum = border.Sum / scale;
        // Opposite borders that are too wide together shrink by one factor until they meet: 20 and
        // 20 at scale 1 in a width of 30 get 30 / 40 = 0.75, so 15 each. The uv border stays
        // whole, so its picture is squeezed and not cut.
        var fit = new Vector2(sum.X > area.Width ? area.Width / sum.X : 1, sum.Y > area.Height ? area.Height / sum.Y : 1) / scale;
        var texel = new Vector2(sprite.TexelsPerUnit) / new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        return (Scaled(fit), Scaled(texel));

        Edges Scaled(Vector2 by) => new(border.Left * by.X, border.Bottom * by.Y, border.Right * by.X, border.Top * by.Y);
    }

    static Rect Part(Rect whole, Vector2 start, Vector2 size) => new(whole.Position + whole.Size * start, whole.Size * size);
}
