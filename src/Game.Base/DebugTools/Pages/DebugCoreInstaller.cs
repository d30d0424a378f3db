/*
 * Registers the console's page list, its waiter and three built-in pages, and lets other
 * installers add pages through BindDebugPage, all under the same switch.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.DebugTools;

public sealed class DebugCoreInstaller : Installer
{
    public override void InstallBindings()
    {
        // The switch is read while bindings are installed; turning it on afterwards adds nothing.
        if (!DebugSettings.IsEnabled) return;
        Container.Bind<OptionsService>();
        Container.BindInterfaces<DebugGameWaiter>();
        Container.BindDebugPanel<UserDebugPanel>();
        Container.BindDebugPanel<UIDebugPanel>();
        Container.BindDebugPanel<DebugTools>();
    }
}

public static class DebugPageBindings
{
    /// <summary>Adds a page to the debug console, if there is one.</summary>
    public static void BindDebugPage<TController>(this Container container) where TController : IDebugGameController
    {
        if (DebugSettings.IsEnabled) container.BindAll<TController>();
    }
}
