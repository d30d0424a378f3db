using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Testing;

public sealed class GraphicsPage : UiComponent;

/// <summary>What the Engine's graphics, masks and layouts can do, a row for each kind.</summary>
public sealed class GraphicsTemplate : Template<GraphicsPage>
{
    static readonly Color s_paper = Color.Hex("F5F0E6"), s_cardColor = Color.Hex("FFFDF8"), s_ink = Color.Hex("22304A"), s_teal = Color.Hex("2E7D76"),
        s_gold = Color.Hex("E3A93B"), s_goldEdge = Color.Hex("B98220"), s_coral = Color.Hex("D8574A"), s_plum = Color.Hex("6E5A9E"),
        s_plumEdge = Color.Hex("4E3F74"), s_paleSky = Color.Hex("E6F0F4");

    Sprite m_frame = null!, m_ball = null!;

    protected override Node Build(GraphicsPage page)
    {
        m_frame = new(Paint(64, (x, y) => Math.Max(Math.Abs(x - 31.5f), Math.Abs(y - 31.5f)) > 20 ? s_plum : s_paleSky), border: Edges.All(16));
        m_ball = new(Paint(128, (x, y) =>
        {
            var distance = Vector2.Distance(new(x, y), new(63.5f));
            return Color.Lerp(s_gold, s_coral, y / 127f).WithAlpha(Math.Clamp(63 - distance, 0, 1));
        }));
        return new Node("Graphics", rect: UiRect.Fill())
        {
            page,
            new Shape { Color = s_paper },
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
        foreach (var method in Enum.GetValues<FillMethod>())
            yield return Cell(new Image(m_ball) { Type = ImageType.Filled, FillMethod = method, FillAmount = 0.7f, FillOrigin = 1 });
    }

    IEnumerable<Node> Masks()
    {
        yield return Cell(new Shape { Color = Color.White.WithAlpha(0.3f) }, new RectMask { Softness = new(40, 0) }, Big(s_teal));
        yield return Cell(new Image(m_ball), new StencilMask(), Big(s_teal), Big(s_gold, 60));
        yield return Cell(new Image(m_ball), new StencilMask { ShowsGraphic = false }, new Node(rect: UiRect.Box(150, 150, 60))
        {
            new Image(m_ball), new StencilMask { ShowsGraphic = false }, Big(s_plum),
        });
        yield return Cell(new Shape { Corners = 40, Sprite = m_frame, BorderWidth = 6, BorderColor = s_ink });
    }

    static IEnumerable<Node> Shapes()
    {
        yield return Cell(new Shape { Color = s_cardColor, Corners = 40, Shadow = new(s_ink.WithAlpha(0.3f), new(0, -8), 30) });
        yield return Cell(new Shape { Color = s_teal, Corners = Corners.Round });
        yield return Cell(new Shape { Color = Color.Clear, Corners = new(60, 0, 60, 0), BorderWidth = 8, BorderColor = s_coral });
        yield return Turned(Cell(new Shape { Color = s_gold, Corners = 30, EdgeHeight = 10, EdgeColor = s_goldEdge }), 12);
        yield return Cell(new CanvasGroup { Alpha = 0.4f }, new Shape { Color = s_plum, Corners = 30, BorderWidth = 10, BorderColor = s_plumEdge });
    }

    static IEnumerable<Node> Layouts()
    {
        yield return Cell(new RowLayout { Spacing = 10, Alignment = Anchor.Center }, Small(30), Small(50), Small(40));
        yield return Cell(new ColumnLayout { Spacing = 10, Padding = Edges.All(10), ControlsWidth = true, ExpandsWidth = true }, Small(30), Small(50), Small(40));
        yield return Cell(new GridLayout { CellSize = new(40), Spacing = new(8), Alignment = Anchor.BottomRight },
            Small(1), Small(1), Small(1), Small(1), Small(1), Small(1), Small(1));
    }

    Node DarkLayer() => new("Dark", rect: UiRect.Fill())
    {
        new Shape { Color = s_ink.WithAlpha(0.6f), Corners = 30 },
        new HoleMask(),
        new Node(rect: UiRect.Box(160, 160, -200)) { new Shape { Corners = Corners.Round, Shadow = new(Color.White, default, 40) }, new Hole() },
        new Node(rect: UiRect.Box(300, 80, 150)) { new Shape { Corners = 20 }, new Hole() },
    };

    static Node Row(int row, IEnumerable<Node> cells)
    {
        var content = cells.ToArray();
        for (var i = 0; i < content.Length && content.Length > 1; i++) content[i].Rect!.AnchoredPosition = new((i - 2) * 200, 0);
        return new Node("Row", rect: UiRect.Row(300, -100 - row * 360, left: 40, right: 40)) { content };
    }

    static Node Cell(params EngineObject[] content) => Cell(180, content);

    static Node Cell(EngineObject content, float height) => Cell(height, content);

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

    static Node Big(Color color, float y = 0) => new(rect: UiRect.Box(260, 100, 0, y)) { new Shape { Color = color.WithAlpha(0.8f) } };

    static Node Small(float size) => new(rect: UiRect.Box(size, size)) { new Shape { Color = s_teal, Corners = 8 } };

    static Texture Paint(int size, Func<int, int, Color> color)
    {
        var picture = new Picture(size, size);
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
                picture[x, y] = (Color32)color(x, y);
        return picture.ToTexture();
    }

    static Node Turned(Node node, float degrees)
    {
        node.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degrees * MathF.PI / 180);
        return node;
    }
}
