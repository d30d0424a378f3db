/*
 * Builds a menu tile with an unlocked and a locked face and wires the parts of both into the
 * widget. Create makes the faces first, because the widget only comes out of ContestKit.Tile, and
 * fills most of the widget's fields after that. SetLevelProgress later rewrites the win count.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Streak;

public sealed class OpenStreakTournamentWidget : OpenEventMenuOfferView
{
    [Wired] internal Glyphora m_currentLevelText = null!;

    public static Node Create(BaseBoosterBubbleWidget bubble, out OpenStreakTournamentWidget widget)
    {
        var locked = new LockedEventMenuOfferWidget { m_lockedBubbleWidget = bubble, m_canvasGroup = new() };
        var unlocked = new Node("Unlocked", rect: UiRect.Fill())
        {
            EventEnterButtonTemplates.Sign("bolt"), EventEnterButtonTemplates.Count(out var wins), ContestKit.TileLabel("streak.short", out var time),
        };
        var tile = ContestKit.Tile(Kit.DeepBlue, out widget, unlocked, new Node("Locked", active: false, rect: UiRect.Fill())
        {
            locked, locked.m_canvasGroup, new Shape { Color = EventEnterButtonTemplates.LockedColor, Corners = 44, RaycastTarget = false },
            EventLock.Create(UiRect.Box(84, 84, 0, 12), EventEnterButtonTemplates.PadlockColor, out locked.m_eventUnlockAnimation),
            ContestKit.TileLabel("streak.short", out locked.m_noteText),
        });
        (widget.m_unlockedRoot, widget.m_lockedEventMenuOfferWidget, widget.m_currentLevelText, widget.m_timerField) = (unlocked, locked, wins, time);
        // The bubble is handed in from outside, so it has to be pointed at this tile on each
        // press.
        widget.PointerDown += () => bubble.Node.PointAt(tile.Rect!);
        return tile.Colored("enter_button_color").InStreakStyle();
    }

    /// <summary>
    /// Goes through the same formatter as the other win counters, so a negative count shows as 0.
    /// </summary>
    public void SetLevelProgress(int wins) => m_currentLevelText.SetText(StreakTournamentKit.Wins(wins));
}
