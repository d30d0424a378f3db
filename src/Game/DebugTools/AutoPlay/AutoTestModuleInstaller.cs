/*
 * Registers the automatic play, its factories and its debug page, and does so only where debug
 * settings are enabled.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.DebugTools;

public sealed class AutoTestModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        if (!DebugSettings.IsEnabled) return;
        Container.BindAll<AutoTestModule>();
        Container.Bind<LevelModeTestBehaviourFactory>();
        Container.Bind<AutoTestFactory>();
        Container.BindDebugPage<AutoTestDebugGameController>();
    }
}
