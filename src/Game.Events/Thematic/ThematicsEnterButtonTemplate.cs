/*
 * Builds the enter button of the picture book from the shared event tile, with a book sign and a
 * progress widget tied to the book controller.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Thematic;

public sealed class ThematicsEventEnterProgressWidget : BookEventEnterProgressWidget<ThematicsEventController>;

sealed class ThematicsEnterButtonTemplate : Template<ThematicsEventEnterButtonWidget>
{
    protected override Node Build(ThematicsEventEnterButtonWidget widget)
    {
        var tile = EventEnterButtonTemplates.Tile(widget, new ThematicsEventEnterProgressWidget(), EventEnterButtonTemplates.Sign("book"));
        // The same new node goes into the tile and into the widget's field, so the widget holds
        // the one that is shown.
        tile.Add(widget.m_pellorPaletteBindersContainer = new());
        return tile.Colored("accent_color");
    }
}
