/*
 * Builds the button that leads into the event, from the shared tile with this event's progress and
 * sign. The palette container and the gold mark are handed to the widget's fields as they are
 * added.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventEnterProgressWidget : BookEventEnterProgressWidget<SolitaireEventController>;

sealed class SolitaireEnterButtonTemplate : Template<SolitaireEventEnterButtonWidget>
{
    protected override Node Build(SolitaireEventEnterButtonWidget widget)
    {
        var tile = EventEnterButtonTemplates.Tile(widget, new SolitaireEventEnterProgressWidget(), EventEnterButtonTemplates.Sign("cards"));
        tile.Add(widget.m_pellorPaletteBindersContainer = new());
        // Whether this mark is seen is decided in the widget's Initialize.
        tile.Add(widget.m_majorUpdateRoot = Kit.Box(
            UiRect.Box(52, 52, -10, 10, Anchor.TopLeft), Kit.Gold, Corners.Round, Kit.Icon("spark", UiRect.Box(34, 34), Color.White)));
        return tile.Colored("accent_color");
    }
}
