using Zarnock.Engine.Composition;

namespace Zarnock.Game.DebugTools;

/// <summary>The pages of the debug console that know levels.</summary>
sealed class GamePagesInstaller : Installer
{
    public override void InstallBindings()
    {
        if (!DebugSettings.IsEnabled) return;
        Container.BindDebugPanel<LevelResourcesDebugPanel>();
        Container.BindDebugPage<MainModuleDebugController>();
    }
}
