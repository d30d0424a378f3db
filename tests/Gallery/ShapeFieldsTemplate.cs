/*
 * Computes a picture pixel by pixel from distance functions and shows it as one image. Plain,
 * Deformed and Path each give functions that turn a point, measured from the middle of a cell,
 * into a colour. Build strings them together, gives each a cell of the grid and calls it for each
 * pixel there. A new sample is thus one more function in one of these sequences, as long as the
 * grid has room.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class ShapeFieldsPage : UiComponent;

/// <summary>
/// Each kind of shape with round, bevelled and notched corners and a dashed outline; then a square deformed in each way, and a path.
/// </summary>
sealed class ShapeFieldsTemplate : Template<ShapeFieldsPage>
{
    /// <summary>
    /// The grid holds 81 cells. Deformed takes 22 and Path one, which leaves 58 for Plain at three
    /// a kind, so 19 kinds fit. An index of 81 would give row -1, outside the picture.
    /// </summary>
    const int Cell = 110, Columns = 9, Rows = 9;

    /// <summary>
    /// Half the width and height of a shape. In a cell that reaches 55 from its middle, this leaves
    /// 13 free at the sides and 19 above and below.
    /// </summary>
    static readonly Vector2 half = new(42, 36);

    protected override Node Build(ShapeFieldsPage page)
    {
        var picture = new Picture(Columns * Cell, Rows * Cell);
        // Index 10 is column 1 of row 1 and starts at pixel (110, 770), as row 0 gets the highest
        // y. Points are taken at pixel centres, so x runs from -54.5 to 54.5. Cell / 2 drops
        // fractions, so keep Cell even.
        foreach (var (index, ink) in Plain().Concat(Deformed()).Append(Path()).Index())
            for (var y = 0; y < Cell; y++)
                for (var x = 0; x < Cell; x++)
                    picture[index % Columns * Cell + x, (Rows - 1 - index / Columns) * Cell + y] =
                        (Color32)ink(new Vector2(x + 0.5f, y + 0.5f) - new Vector2(Cell / 2));
        return new("ShapeFields", rect: UiRect.Fill()) { page, new HVRawImage { Texture = picture.ToTexture(), PreserveAspectRatio = true } };
    }

    /// <summary>
    /// Distances are negative inside a shape. At -0.5 or less the colour covers fully, at 0 by
    /// half, and from 0.5 on not at all, which gives a soft edge one pixel wide.
    /// </summary>
    static Color Over(Color below, Color color, float distance) => Color.Lerp(below, color, Math.Clamp(0.5f - distance, 0, 1));

    static IEnumerable<Func<Vector2, Color>> Plain()
    {
        foreach (var kind in Enum.GetValues<ShapeKind>().Where(kind => !ShapeField.IsStored(kind)))
            foreach (var style in (float[])[0, 1, 2])
                yield return p =>
                {
                    var (prm, aux) = (ParametersOf(kind), kind == ShapeKind.RoundedRect ? 0 : 7);
                    var distance = ShapeField.Evaluate(kind, p, half, prm, aux, style);
                    // The way along the outline, as a share of its length, is cut into 16
                    // stretches, each a dash for its first 0.6. A share of 0.2 gives 3.2 and lies
                    // in a dash, 0.3 gives 4.8 and lies in a gap.
                    var isDash = ShapeField.Along(kind, p, half, prm, aux, style, out var total) / total * 16 % 1 < 0.6f;
                    // Taking 1.5 from the absolute distance makes an outline three pixels wide,
                    // centred on the edge. In gaps the distance is 1, which Over turns into no
                    // ink.
                    return Over(Over(Kit.CardColor, Color.Hex("9FD8CF"), distance), Kit.Ink, isDash ? Math.Abs(distance) - 1.5f : 1);
                };
    }

    static IEnumerable<Func<Vector2, Color>> Deformed()
    {
        (ShapeModifierKind, ShapeModifierParams)[] modifiers =
        [
            .. Enumerable.Range(0, 15).Select(style => (ShapeModifierKind.Warp, new ShapeModifierParams(new(style, 0.4f, 0, 0), default))),
            (ShapeModifierKind.Noise, new(new(5, 0.1f, 0, 0), default)),
            (ShapeModifierKind.Twist, new(new(2, 0, 0, 0), default)),
            (ShapeModifierKind.PuckerBloat, new(new(0.4f, 0, 0, 0), default)),
            (ShapeModifierKind.ZigZag, new(new(3, 16, 0, 0), default)),
            (ShapeModifierKind.FreeDistort, new(new(0.5f, 0, 0, -0.3f), new(0.3f, 0.4f, 0, 0))),
            (ShapeModifierKind.Skew, new(new(0.4f, 0, 0, 0), default)),
            (ShapeModifierKind.Repeat, new(new(2, 5, 0, 0), default)),
        ];
        // Smaller than half, 31.5 by 27, to leave room for deformations that push outwards.
        var box = half * 0.75f;
        foreach (var (kind, parameters) in modifiers)
            yield return p =>
            {
                // Moves the point that is looked up, not the square, so all that follows must use
                // the moved point; the checks then bend along with the edge.
                p = ShapeModifierField.ModifyPoint(kind, p, parameters, new(0, 0, box.X, box.Y), Vector2.UnitY);
                // ZigZag also needs a height that depends on the way along the edge. Taking it
                // from the distance below pushes the edge outwards where it is positive.
                var ridge = kind == ShapeModifierKind.ZigZag
                    ? ShapeModifierField.Ridge(parameters, ShapeField.AlongRoundedRect(p, box, default, out var total), total)
                    : 0;
                // Checks of 10.5 by 9 fit the box exactly, six each way. An odd negative sum
                // leaves -1, which isn't 0 either, so the pattern holds on both sides of the
                // middle.
                var isDark = (MathF.Floor(p.X / 10.5f) + MathF.Floor(p.Y / 9)) % 2 == 0;
                return Over(Kit.CardColor, Color.Hex(isDark ? "D8574A" : "E3A93B"), ShapeField.RoundedBox(p, box, default, 0) - ridge);
            };
    }

    static Func<Vector2, Color> Path()
    {
        var (path, points) = (new BezierPath(), new List<Vector2>());
        // The order of the corners makes the closed path run along both diagonals and cross itself
        // in the middle.
        path.Replace([new(new(0, 0)), new(new(4, 3)), new(new(4, 0)), new(new(0, 3))], isClosed: true);
        for (var i = 0; i < path.Count; i++) path.SetMode(i, TangentMode.Auto);
        path.FitInto(new(-half, 2 * half), padding: 0);
        // Flattened after fitting, so that the tolerance is measured in the picture's pixels and
        // not in the small units of the points above.
        path.Flatten(points, tolerance: 0.2f);
        // Pairs each point with the next one and takes the nearest segment; less 2, that draws a
        // line four pixels wide. The points are computed once and kept by the function.
        return p => Over(Kit.CardColor, Kit.Ink, points.Zip(points[1..], (a, b) => ShapeField.Segment(p, a, b)).Min() - 2);
    }

    /// <summary>
    /// A kind without a case of its own falls through to 0.4 and zeros.
    /// </summary>
    static Vector4 ParametersOf(ShapeKind kind) => kind switch
    {
        ShapeKind.RoundedRect => new(8, 20, 0, 14),
        ShapeKind.Triangle => new(1, 0.8660254f, 0.28867513f, 0),
        ShapeKind.Pentagon => new(1.1755705f, 1.118034f, 0.118034f, 0),
        ShapeKind.Hexagon => new(1.1547005f, 1, 0, 0),
        ShapeKind.Star => new(5, 3.5f, 0.9510565f, 0.9045085f),
        ShapeKind.Pie or ShapeKind.Arc => new(2, 0.4f, 0, 0),
        ShapeKind.Heart => new(0.6035534f, 0.5517767f, 0.5517767f, 0),
        _ => new(0.4f, 0, 0, 0),
    };
}
