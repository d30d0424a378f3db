using System.Globalization;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

public static partial class Kit
{
    static readonly (char Letter, int Number)[] s_name = [('Z', 14), ('A', 3), ('R', 21), ('N', 8), ('O', 17), ('C', 5), ('K', 11)];

    /// <summary>The harbour town in the evening: the head of the menu, and of the way there.</summary>
    public static Node Landscape() => new("Landscape", rect: UiRect.Row(1600, Overlap))
    {
        new Image(Resources.Load<Sprite>("evening")) { RaycastTarget = false }, new WideView(isOpenLeft: false, isOpenRight: false),
        new SideViews("evening-west", "evening-east"),
    };

    /// <summary>Above the edge of the screen, so that no pixel of it is only half covered.</summary>
    const float Overlap = 4;

    /// <summary>How much of the skyline's picture lies on each side of the canvas.</summary>
    const float SkylineSide = 2400;

    /// <summary>The town from far away, in one colour. Its ground reaches down to the lower edge, in one piece with it: no line shows between the two.</summary>
    /// <param name="ground">How high the town stands.</param>
    public static Node Skyline(float ground, Color color, float y = 0, float anchor = 0) =>
        new("Skyline", rect: UiRect.Row(400 + ground, y, anchor, left: -SkylineSide, right: -SkylineSide))
    {
        new Image(Resources.Load<Sprite>("skyline")) { Type = ImageType.Sliced, Color = color, RaycastTarget = false }, new WideView(),
    };

    /// <summary>The same, hardly seen, at the foot of a page whose list may be short.</summary>
    public static Node FarTown() => Skyline(300, Teal.WithAlpha(0.09f));

    /// <summary>The awning of the harbour's store, over the whole width of the window.</summary>
    public static Node Awning()
    {
        // Whole pairs of stripes at the sides, so that the canvas begins with one.
        const float Pair = 240, Side = 20 * Pair;
        return new("Awning", rect: UiRect.Row(230, left: -Side, right: -Side))
        {
            new Image(Resources.Load<Sprite>("awning")) { Type = ImageType.Tiled, RaycastTarget = false }, new WideView(),
        };
    }

    /// <summary>The game's name as it is written everywhere: seven tiles, each a letter over its number. Each tile holds both as "Letter" and "Number".</summary>
    public static Node GameName(UiRect rect) => new("Name", rect: rect)
    {
        s_name.Select((tile, i) => Plate(UiRect.Box(112, 140, (i - 3) * 126), CardColor, Ink.WithAlpha(0.16f), 8, 24,
            new Node("Letter", rect: UiRect.Fill(bottom: 36)) { Text(tile.Letter.ToString(), 80, FontWeight.ExtraBold) },
            new Node("Number", rect: UiRect.Row(40, 10, 0)) { Text(tile.Number.ToString(CultureInfo.InvariantCulture), 26, FontWeight.SemiBold, SoftInk) })),
    };
}
