/*
 * Shows the build version after loading when debug settings are enabled, through an initializer
 * that is bound only in that case.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Ui.Panels;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Services;

/// <summary>Only testers are told the version.</summary>
public sealed class BuildVersionInstaller : Installer
{
    public override void InstallBindings()
    {
        if (DebugSettings.IsEnabled) Container.BindInterfaces<BuildVersionInitializer>();
        // Bound whatever the debug setting says; the condition above covers only the automatic
        // showing.
        Container.BindDebugPage<BuildVersionDebugGameController>();
    }
}

public sealed class BuildVersionInitializer(UIManager uiManager) : IPreLoadInit
{
    public int Order => -10;

    public void PostLoadInit() => uiManager.ShowPanel<BuildVersionPanel>();
}
