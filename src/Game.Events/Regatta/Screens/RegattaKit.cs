using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Regatta;

/// <summary>What the screens of the regatta have in common.</summary>
static class RegattaKit
{
    public static readonly Color Water = Color.Hex("D5E7F0");

    /// <summary>A boat whose sail has a colour.</summary>
    public static Node Boat(UiRect rect, Color sail, out Image sailImage)
    {
        var sailNode = Kit.Icon("regatta-sail", UiRect.Fill(), sail);
        sailImage = sailNode.GetComponent<Image>()!;
        return new("Boat", rect: rect) { sailNode, Kit.Icon("regatta-hull", UiRect.Fill(), Color.White) };
    }

    /// <summary>The chest of a winning place.</summary>
    public static string Prize(int place) => place switch { 1 => "prize-gold", 2 => "prize-silver", _ => "prize-bronze" };

    /// <summary>Three boats off the harbour.</summary>
    public static Node Picture(params IEnumerable<Node> more) => EventKit.Stage(UiRect.Box(100, 380),
    [
        Kit.Box(UiRect.Box(110, 110, 250, 90), Kit.Gold.WithAlpha(0.45f), Corners.Round),
        Kit.Box(UiRect.Row(130, anchor: 0), Kit.Sky, new(0, 0, 40, 40)),
        Boat(UiRect.Box(140, 140, -250, -10), Kit.Plum, out _), Boat(UiRect.Box(160, 160, -80, -30), Kit.Coral, out _),
        Boat(UiRect.Box(230, 230, 140, -35), Kit.Teal, out _), .. more,
    ]);

    public static Node Medal(UiRect rect, out RegattaMedalWidget medal)
    {
        medal = new();
        return new("Medal", rect: rect)
        {
            medal, (medal.m_disc = new Shape { Corners = Corners.Round, RaycastTarget = false }),
            Kit.Text("", rect.Height * 0.56f, out medal.m_numberText, FontWeight.ExtraBold),
        };
    }
}
