/*
 * Shows the engine's images, fills, masks, shapes, layouts and hole masks in six rows. Build first
 * paints two small sprites in memory, so that the page needs no picture files, and the image, fill
 * and mask rows draw from them. Methods such as Images yield their cells, and Row collects and
 * places them. Cell wraps mixed components and child nodes in a box of fixed width.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class GraphicsPage : UiComponent;

/// <summary>What the Engine's graphics, masks and layouts can do, a row for each kind.</summary>
sealed class GraphicsTemplate : Template<GraphicsPage>
{
    /// <summary>
    /// Painted at the start of Build. The methods that yield cells read them only when Row runs
    /// through the cells, so they must be set before the first Row call.
    /// </summary>
    Sprite m_frame = null!, m_ball = null!;

    protected override Node Build(GraphicsPage page)
    {
        // The centre of 64 pixels is 31.5. Pixel 11 is 20.5 away and plum, pixel 12 is 19.5 away
        // and pale, so the frame is 12 wide. The border of 16 holds all of it, which keeps the
        // frame from being stretched when sliced.
        m_frame = new(Paint(64, (x, y) => Math.Max(Math.Abs(x - 31.5f), Math.Abs(y - 31.5f)) > 20 ? Kit.Plum : Kit.PaleSky), border: Edges.All(16));
        m_ball = new(Paint(128, (x, y) =>
        {
            // The alpha falls from 1 to 0 over the last pixel of the radius: at a distance of 62.5
            // it is 0.5. This gives the disc a smooth edge.
            var distance = Vector2.Distance(new(x, y), new(63.5f));
            return Color.Lerp(Kit.Gold, Kit.Coral, y / 127f).WithAlpha(Math.Clamp(63 - distance, 0, 1));
        }));
        return new Node("Graphics", rect: UiRect.Fill())
        {
            page,
            new Shape { Color = Color.White },
            new GradientEffect { Gradient = new([new(Kit.Paper, 0), new(Color.Hex("F0DFC4"), 0.6f), new(Color.Hex("F8D9A8"), 1)]) },
            Row(0, Images()),
            Row(1, Fills()),
            Row(2, Masks()),
            Row(3, Shapes()),
            Row(4, Layouts()),
            Row(5, [DarkLayer()]),
        };
    }

    IEnumerable<Node> Images()
    {
        yield return Cell(new Image(m_ball));
        yield return Cell(new Image(m_frame) { Type = ImageType.Sliced }, height: 100);
        yield return Cell(new Image(m_frame) { Type = ImageType.Sliced, FillsCenter = false, PixelsPerUnitMultiplier = 2 });
        yield return Cell(new Image(m_frame) { Type = ImageType.Tiled });
        yield return Cell(new Image(m_ball) { PreservesAspect = true }, height: 90);
    }

    IEnumerable<Node> Fills()
    {
        // One cell for each value of the enum. Row centres five of them, so a sixth would go off
        // to the right.
        foreach (var method in Enum.GetValues<FillMethod>())
            yield return Cell(new Image(m_ball) { Type = ImageType.Filled, FillMethod = method, FillAmount = 0.7f, FillOrigin = 1 });
    }

    IEnumerable<Node> Masks()
    {
        yield return Cell(new Shape { Color = Color.White.WithAlpha(0.3f) }, new RectMask { Softness = new(40, 0) }, Big(Kit.Teal));
        yield return Cell(new Image(m_ball), new StencilMask(), Big(Kit.Teal), Big(Kit.Gold, 60));
        // A mask within a mask: the strip shows only where the outer disc and the smaller one, 60
        // to the right, overlap. Neither disc is drawn itself.
        yield return Cell(new Image(m_ball), new StencilMask { ShowsGraphic = false }, new Node(rect: UiRect.Box(150, 150, 60))
        {
            new Image(m_ball), new StencilMask { ShowsGraphic = false }, Big(Kit.Plum),
        });
        yield return Cell(new Shape { Corners = 40, Sprite = m_frame, BorderWidth = 6, BorderColor = Kit.Ink });
        yield return Cell(new Image(m_ball), new ShadowEffect { Color = Kit.Ink.WithAlpha(0.4f), Distance = new(8, -8) });
    }

    static IEnumerable<Node> Shapes()
    {
        yield return Cell(new Shape { Color = Kit.CardColor, Corners = 40, Shadow = new(Kit.Ink.WithAlpha(0.3f), new(0, -8), 30) });
        yield return Cell(new Shape { Color = Color.White, Corners = Corners.Round }, new GradientEffect(Kit.Teal, Kit.Sky, 45));
        yield return Cell(new Shape { Color = Color.Clear, Corners = new(60, 0, 60, 0), BorderWidth = 8, BorderColor = Kit.Coral });
        yield return Cell(new Shape { Color = Kit.Gold, Corners = 30, EdgeHeight = 10, EdgeColor = Kit.GoldEdge }).Turned(12);
        yield return Cell(new CanvasGroup { Alpha = 0.4f }, new Shape { Color = Kit.Plum, Corners = 30, BorderWidth = 10, BorderColor = Kit.PlumEdge });
    }

    static IEnumerable<Node> Layouts()
    {
        yield return Cell(new RowLayout { Spacing = 10, Alignment = Anchor.Center }, Small(30), Small(50), Small(40));
        yield return Cell(new ColumnLayout { Spacing = 10, Padding = Edges.All(10), ControlsWidth = true, ExpandsWidth = true }, Small(30), Small(50), Small(40));
        // The grid's CellSize decides the size, not the 1 given here. Three cells take 3 * 40 + 2
        // * 8 = 136 of the 180; a fourth would need 184, so seven squares take three lines.
        yield return Cell(new GridLayout { CellSize = new(40), Spacing = new(8), Alignment = Anchor.BottomRight },
            Small(1), Small(1), Small(1), Small(1), Small(1), Small(1), Small(1));
    }

    /// <summary>
    /// The mask goes on the dark node and a Hole on each child whose shape is to be cut out of it.
    /// </summary>
    Node DarkLayer() => new("Dark", rect: UiRect.Fill())
    {
        new Shape { Color = Kit.Ink.WithAlpha(0.6f), Corners = 30 },
        new HoleMask(),
        new Node(rect: UiRect.Box(160, 160, -200)) { new Shape { Corners = Corners.Round, Shadow = new(Color.White, default, 40) }, new Hole() },
        new Node(rect: UiRect.Box(300, 80, 150)) { new Shape { Corners = 20 }, new Hole() },
    };

    static Node Row(int row, IEnumerable<Node> cells)
    {
        var content = cells.ToArray();
        // Places cells 200 apart around the third, from -400 to 400 for five. A single cell is
        // left alone, since DarkLayer fills the whole row and must not be moved.
        for (var i = 0; i < content.Length && content.Length > 1; i++) content[i].Rect!.AnchoredPosition = new((i - 2) * 200, 0);
        return new Node("Row", rect: UiRect.Row(300, -100 - row * 360, left: 40, right: 40)) { content };
    }

    static Node Cell(params EngineObject[] content) => Cell(180, content);

    static Node Cell(EngineObject content, float height) => Cell(height, content);

    /// <summary>
    /// Nodes become children and the rest are added as components, in the order given. An
    /// EngineObject that is neither makes the cast throw.
    /// </summary>
    static Node Cell(float height, params EngineObject[] content)
    {
        var cell = new Node("Cell", rect: UiRect.Box(180, height));
        foreach (var part in content)
        {
            if (part is Node node) cell.Add(node);
            else cell.Add((Component)part);
        }
        return cell;
    }

    /// <summary>
    /// At 260 it is wider than a cell of 180 and sticks out 40 on both sides, which makes the
    /// masks' clipping visible.
    /// </summary>
    static Node Big(Color color, float y = 0) => new(rect: UiRect.Box(260, 100, 0, y)) { new Shape { Color = color.WithAlpha(0.8f) } };

    static Node Small(float size) => new(rect: UiRect.Box(size, size)) { new Shape { Color = Kit.Teal, Corners = 8 } };

    /// <summary>
    /// Asks for the colour of each pixel by column and row, then turns the picture into a texture.
    /// </summary>
    static Texture Paint(int size, Func<int, int, Color> color)
    {
        var picture = new Picture(size, size);
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
                picture[x, y] = (Color32)color(x, y);
        return picture.ToTexture();
    }
}
