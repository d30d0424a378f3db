using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.App;

/// <summary>Binds what everything else may rely on. It runs before all other installers.</summary>
sealed class CoreInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<SequenceCommand.Factory>();
        Container.Bind<ParallelCommand.Factory>();
        Container.Bind<ActionCommand.Factory>();
        Container.Bind<MacroCommandsFactory, CustomMacroCommandsFactory>();

        Container.Bind<RuntimeVars>();
        Container.BindInterfaces<AppLifecycleEvents>();
        Container.BindInterfaces<LogHistory>();
        Container.Bind<SdkVersionsInfoContainer>();
        if (DebugSettings.IsEnabled) InitDebug();
    }

    /// <summary>First of all, so that the console has the whole log.</summary>
    void InitDebug() => Container.Bind<PellorDebugRuntime>().FromTemplate(new PellorDebugRuntimeTemplate()).Eager();
}
