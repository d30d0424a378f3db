using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Duels;

/// <summary>What the screens of the duels have in common.</summary>
static class DuelKit
{
    /// <summary>The player, as round as the portraits of the opponents.</summary>
    public static Node Player(UiRect rect) => Player(rect, out _);

    public static Node Player(UiRect rect, out Image face)
    {
        var picture = Kit.Icon("player-glad", rect, Color.White);
        face = picture.GetComponent<Image>()!;
        return picture;
    }

    /// <summary>The sign between the two.</summary>
    public static Node Versus(UiRect rect, out Node text) => new("Versus", rect: rect)
    {
        new Shape { Color = Kit.Plum, Corners = Corners.Round, BorderWidth = rect.SizeDelta.X / 16, BorderColor = Kit.CardColor, RaycastTarget = false },
        (text = Kit.Text("VS", rect.SizeDelta.X * 0.36f, FontWeight.ExtraBold, Color.White)),
    };

    /// <summary>Is given to the winner; nothing until then.</summary>
    public static Node WinLabel(UiRect rect) => Kit.Box(rect, Kit.Gold, Corners.Round,
        Kit.Text("duel.winner", rect.SizeDelta.Y * 0.56f, FontWeight.Bold, rect: UiRect.Fill(left: 14, right: 14)).OneLine()).Shrunk();

    /// <summary>The chest on the last tower, shut.</summary>
    public static Node Chest(UiRect rect, out Node lid) => new("Chest", rect: rect)
    {
        Kit.Icon("sea-chest", UiRect.Box(384, 208, 0, 0, Anchor.Bottom), Color.White),
        (lid = Kit.Icon("sea-chest-lid", UiRect.Box(384, 176, 0, 176, Anchor.Bottom), Color.White)),
    };
}
