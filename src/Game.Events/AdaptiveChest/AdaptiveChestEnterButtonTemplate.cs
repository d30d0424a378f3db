/*
 * Builds the menu button of the adaptive chest: the regular tile, and on it a "Restart" node with
 * the countdown and the video button. Building also fills the widget's fields, on which its later
 * view updates rely.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.AdaptiveChest;

sealed class AdaptiveChestEnterButtonTemplate : Template<AdaptiveChestEventEnterButtonWidget>
{
    protected override Node Build(AdaptiveChestEventEnterButtonWidget widget)
    {
        // Kept in a local as well, because the node below takes it as a child and also fills its
        // timer and button fields.
        var restart = widget.m_restartWidget = new();
        var tile = EventEnterButtonTemplates.Tile(widget, new RegularEventEnterProgressWidget(), EventEnterButtonTemplates.Sign("chest"));
        tile.Add(widget.m_eventsPaletteBindersContainer = new());
        // It begins inactive, and the widget's UpdateView turns it on during a wait. The button is
        // taken from this node itself, which fills the tile, and not from a smaller one inside it.
        tile.Add(new Node("Restart", active: false, rect: UiRect.Fill())
        {
            restart,
            new TouchArea(),
            new Button { Transition = ControlTransition.None },
            Kit.Text("", 30, FontWeight.Bold, Color.White, UiRect.Row(38, 50, 0, left: 8, right: 8)).OneLine(),
            EventEnterButtonTemplates.Sign("chest"),
            Kit.Box(UiRect.Box(48, 48, 10, 10, Anchor.TopRight), Kit.Gold, Corners.Round, NoticeSign.Create(UiRect.Box(30, 30))),
            EventEnterButtonTemplates.Plate("adaptive_chest.short", out _, out restart.m_timerText),
        }.Lit(44).With(out restart.m_rewardButton));
        return tile.Colored("enter_button_color");
    }
}
