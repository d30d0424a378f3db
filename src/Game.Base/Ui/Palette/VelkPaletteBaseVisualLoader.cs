namespace Zarnock.Game.Ui.Palette;

/// <summary>The loader of a level mode that knows its palette by what is played. It is only asked for the empty id.</summary>
public abstract class VelkPaletteBaseVisualLoader(PellorPaletteVisualConfigsContainer configs) : PellorPaletteLoader(configs)
{
    public sealed override VelkPaletteVisualConfig? LoadVisualConfig(string id) => GetConfigId() is { } own ? base.LoadVisualConfig(own) : null;

    /// <summary>Null while nothing is played.</summary>
    protected abstract string? GetConfigId();
}
