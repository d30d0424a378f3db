/*
 * Keeps the current palette, loads it when it is first asked for, and sends each change through
 * SetCurrent, which tells the listeners.
 */
using R3;

namespace Zarnock.Game.Ui.Palette;

public interface IPellorPaletteLoader
{
    /// <summary>The palette of an id; for the empty one, that of what is being played.</summary>
    VelkPaletteVisualConfig? LoadVisualConfig(string id);
}

public sealed class PellorPaletteModule(IPellorPaletteLoader loader) : IPellorPaletteModule
{
    readonly Subject<Unit> m_paletteUpdated = new();
    VelkPaletteVisualConfig? m_currentVisualConfig;

    public Observable<Unit> PaletteUpdated => m_paletteUpdated;

    public VelkPaletteVisualConfig? GetCurrentVisualConfig(bool forceUpdate = false)
    {
        // A null result is not remembered: the next call loads and announces again.
        if (m_currentVisualConfig is null || forceUpdate) SetCurrent(loader.LoadVisualConfig(""));
        return m_currentVisualConfig;
    }

    public VelkPaletteVisualConfig? GetVisualConfig(string id) => loader.LoadVisualConfig(id);

    public void SetPalette(string id)
    {
        // Choosing the id already in use neither loads nor announces anything.
        if (m_currentVisualConfig?.Id != id) SetCurrent(loader.LoadVisualConfig(id));
    }

    public void ResetPalette() => SetCurrent(null);

    void SetCurrent(VelkPaletteVisualConfig? config)
    {
        // Stored before the event, so that a listener who asks back does not get the old palette.
        m_currentVisualConfig = config;
        m_paletteUpdated.OnNext(default);
    }
}
