using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

/// <summary>How the cards above the button into the next level look: quiet, of one height, a picture on the left and a few lines beside it.</summary>
static class MenuCard
{
    public const float Height = 216;

    /// <summary>The margins of what stands beside the picture.</summary>
    public const float Left = 190, Right = 28;

    /// <summary>Takes what the others leave free.</summary>
    public static Node Wide(params IEnumerable<Node> parts)
    {
        var card = Kit.Card(UiRect.Box(0, Height), parts);
        card.Add(new LayoutElement { FlexibleWidth = 1 });
        return card;
    }

    public static Node Tile(Color color, params IEnumerable<Node> parts) => Kit.Box(UiRect.Box(132, 132, 32, anchor: Anchor.Left), color, 32, parts);

    public static Node Icon(string name, Color color) => Kit.Icon(name, UiRect.Box(76, 76), color);

    public static Node Title(string text, float y, out Glyphora label, Color? color = null) => Line(text, 42, y, out label, FontWeight.Bold, color ?? Kit.Ink);

    public static Node Note(string text, float y, out Glyphora label) => Line(text, 35, y, out label, FontWeight.Regular, Kit.SoftInk);

    static Node Line(string text, float size, float y, out Glyphora label, FontWeight weight, Color color) =>
        Kit.Text(text, size, out label, weight, color, UiRect.Row(size * 1.4f, y, left: Left, right: Right), HorizontalAlignment.Left).OneLine();
}
