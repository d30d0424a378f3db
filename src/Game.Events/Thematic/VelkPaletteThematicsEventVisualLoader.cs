using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Thematic;

/// <summary>An event with levels of its own brings a palette of its name.</summary>
public sealed class VelkPaletteThematicsEventVisualLoader(PellorPaletteVisualConfigsContainer configs, ThematicsEventController thematicsEventController)
    : VelkPaletteBaseVisualLoader(configs)
{
    protected override string GetConfigId() => thematicsEventController.GetCurrentThematicsEventName();
}
