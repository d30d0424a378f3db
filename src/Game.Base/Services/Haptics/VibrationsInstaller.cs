/*
 * Binds the settings, manager, controller and debug panel of the haptics; manager and panel also
 * need an IHaptics, which isn't bound here.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

public sealed class VibrationsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<VibrationsConfig>();
        Container.Bind<VibrationManager>();
        Container.BindAll<VibrationController>();
        Container.BindDebugPanel<VibrationDebug>();
    }
}
