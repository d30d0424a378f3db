using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Palette;

/// <summary>Applies a palette to everything below it.</summary>
public class PellorPaletteBindersContainer : Component
{
    internal bool m_initializeAtStart;

    [Inject(Optional = true)] IPellorPaletteModule? PaletteModule { get; set; }

    /// <summary>Applies the current palette.</summary>
    public virtual void Initialize() => Initialize(PaletteModule?.GetCurrentVisualConfig());

    public void Initialize(string id) => Initialize(PaletteModule?.GetVisualConfig(id));

    /// <summary>Without a palette everything stays as it is.</summary>
    public void Initialize(VelkPaletteVisualConfig? config)
    {
        if (config is null) return;
        foreach (var binder in Node.FindAllBelow<PellorPaletteBinder>(inactive: true)) binder.Initialize(config);
    }

    protected override void OnAwake()
    {
        if (m_initializeAtStart) Initialize();
    }
}
