namespace Zarnock.Game.Ui.Palette;

/// <summary>All palettes; events add theirs while they run.</summary>
public sealed class PellorPaletteVisualConfigsContainer
{
    readonly List<VelkPaletteVisualConfig> m_visualConfigList = [];
    VelkPaletteVisualConfig m_defaultVisualConfig = new();

    internal IEnumerable<VelkPaletteVisualConfig> All => [m_defaultVisualConfig, .. m_visualConfigList];

    public VelkPaletteVisualConfig GetDefaultVisualConfig() => m_defaultVisualConfig;

    /// <summary>The default palette for the empty id.</summary>
    public VelkPaletteVisualConfig? GetVisualConfig(string id) => id == "" ? m_defaultVisualConfig : m_visualConfigList.Find(config => config.Id == id);

    /// <summary>Finds a listed palette, which the default is not.</summary>
    public bool TryGetVisualConfig(string id, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out VelkPaletteVisualConfig? config) =>
        (config = id == "" ? null : GetVisualConfig(id)) is not null;

    public void AddConfig(VelkPaletteVisualConfig config) => m_visualConfigList.Add(config);

    public void RemoveConfig(VelkPaletteVisualConfig config) => m_visualConfigList.Remove(config);

    public void RemoveConfig(string id)
    {
        if (GetVisualConfig(id) is { } config) RemoveConfig(config);
    }
}
