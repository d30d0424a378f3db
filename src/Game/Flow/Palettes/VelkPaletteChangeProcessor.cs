using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow.Palettes;

/// <summary>Has the palette chosen anew whenever another kind of level begins.</summary>
public sealed class VelkPaletteChangeProcessor(LevelModeProvider levelModeProvider, IPellorPaletteModule paletteModule) : IInitializable, ILateDisposable
{
    IDisposable? m_disposable;

    public void Initialize() => m_disposable = levelModeProvider.LevelModeChanged.Subscribe(_ => paletteModule.ResetPalette());

    public void LateDispose() => m_disposable?.Dispose();
}
