/*
 * Builds the menu button of a token event as a tile with a regular progress widget and the sign
 * that the subclass names, coloured by the event's palette.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Shared;

abstract class CurrencyEnterButtonTemplate(string icon) : Template<DefaultEventEnterButtonWidget>
{
    protected override Node Build(DefaultEventEnterButtonWidget widget)
    {
        var tile = EventEnterButtonTemplates.Tile(widget, new RegularEventEnterProgressWidget(), EventEnterButtonTemplates.Sign(icon));
        tile.Add(widget.m_eventsPaletteBindersContainer = new());
        return tile.Colored("enter_button_color");
    }
}
