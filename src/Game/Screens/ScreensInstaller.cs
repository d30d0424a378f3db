/*
 * Registers three settings objects and two services of the win panel with the container, each
 * service under its interface, so that classes which ask for them depend on no concrete class.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Services;

namespace Zarnock.Game.Screens;

/// <summary>Binds what results and settings ask for.</summary>
public sealed class ScreensInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<ShareConfig>();
        Container.BindSettings<SupportConfig>();
        Container.BindSettings<RemoteABGroupConfig>();
        Container.Bind<IWinPanelElementConflictResolver, WinPanelElementConflictResolver>();
        Container.Bind<IWinPanelElementsContainer, WinPanelElementsContainer>();
    }
}
