using System.Globalization;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Events;

/// <summary>What all tabs of the collection are made of: small cards, three in a row.</summary>
static class CollectionTiles
{
    public const float Gap = 24, RowWidth = PerRow * Width + (PerRow - 1) * Gap;
    public const float PictureWidth = 448, PictureHeight = 384, PictureCorner = 22;

    const int PerRow = 2;
    const float Width = 480, Height = 548;

    public static Node Grid(params IEnumerable<Node> tiles)
    {
        var grid = new ManualGridLayoutGroup
        {
            CellSize = new(Width, Height), Spacing = new(Gap), Constraint = GridConstraint.FixedColumnCount, ConstraintCount = PerRow, VerticalSizing = ManualSizingMode.FitContent,
        };
        var node = new Node("Tiles", rect: UiRect.Box(RowWidth, Height)) { grid, tiles };
        grid.Recalculate();
        return node;
    }

    /// <param name="picture">Fills the place of the picture.</param>
    public static Node Tile(Color ground, string name, Color nameColor, string note, params IEnumerable<Node> picture) =>
        Kit.Plate(UiRect.Box(Width, Height), ground, Kit.Ink.WithAlpha(0.1f), 4, 36,
            new Node("Picture", rect: UiRect.Box(PictureWidth, PictureHeight, 0, -16, Anchor.Top)) { picture },
            Kit.Text(name, 40, FontWeight.Bold, nameColor, UiRect.Row(60, 66, 0, 24, 24)).OneLine(),
            Kit.Text(note, 34, color: Kit.SoftInk, rect: UiRect.Row(44, 16, 0, 10, 10)).OneLine());

    /// <summary>Where a picture is still to come.</summary>
    public static Node Blank(string icon, Color? ground = null, Color? color = null) =>
        Kit.Box(UiRect.Fill(), ground ?? Kit.UsedUp, PictureCorner, Kit.Icon(icon, UiRect.Box(96, 96), color ?? Kit.UsedUpText));

    /// <summary>A picture that is read or fetched as soon as it is on the screen. Until it has come, its place says what it is.</summary>
    public static Node Picture(CollectionPictureWidget widget) => new("Illustration", rect: UiRect.Fill())
    {
        Blank("picture"),
        (widget.m_edge = new("Edge", rect: UiRect.Box(0, 0, anchor: Anchor.Top))),
        new Node("Picture", rect: UiRect.Fill()) { (widget.m_pictureImage = new Shape { Color = Color.Clear, Corners = PictureCorner, RaycastTarget = false }) },
        widget,
    };

    public static string Date(DateTime date) => date.ToString("dd.MM.yyyy", CultureInfo.InvariantCulture);
}
