/*
 * Holds small pieces that the streak tournament's screens share: the text of the win counter, the
 * badge, the style and the faces.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Streak;

static class StreakTournamentKit
{
    /// <summary>
    /// Never below 0, since the progress panel passes wins - 1. There is no upper limit.
    /// </summary>
    public static string Wins(int count) => $"{Math.Max(count, 0)}/{StreakTournamentRemoteConfig.StreakCountToComplete}";

    public static Node Badge(string icon = "bolt") => Kit.Badge(icon, Kit.DeepBlue).Colored("enter_button_color");

    public static Node InStreakStyle(this Node root)
    {
        var binders = new EventsPaletteBindersContainer();
        // The palette below gets this same container and tells it the event when it starts.
        root.Add(binders);
        root.Add(new StreakTournamentPalette(binders));
        return root;
    }

    /// <summary>A rival: one of the town's people, in a ring of their colour.</summary>
    public static Node Face(int index, UiRect rect)
    {
        // Shifted by one and wrapped round: with six people, index 5 gives the first.
        var person = Townsperson.All[(index + 1) % Townsperson.All.Count];
        return new("Face", rect: rect)
        {
            new Shape { Color = person.Color, Corners = Corners.Round, RaycastTarget = false },
            new Node("Portrait", rect: UiRect.Fill(4, 4, 4, 4)) { new Shape { Sprite = person.Portrait, Corners = Corners.Round, RaycastTarget = false } },
        };
    }

    public static Node PlayerFace(UiRect rect) => Kit.Icon("player-glad", rect, Color.White);
}
