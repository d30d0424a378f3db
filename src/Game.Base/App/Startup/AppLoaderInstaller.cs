/*
 * Registers the services of the start with the container, from the runner of the steps to the
 * progress relay, and declares the signal that CoreLoader fires when loading starts and when it is
 * completed.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Binds what runs the start.</summary>
sealed class AppLoaderInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AppLoaderConfig>();
        Container.Bind<LoadingReport>();
        Container.Bind<IWaitersController, WaitersController>().Eager();
        Container.Bind<AppSubLoadersController>().Eager();
        Container.Bind<IAppLoadingProgress, AppLoadingProgress>().Eager();
        Container.BindInterfaces<SaveFailureNotice>();
        Container.Signals.Declare<LoadingScreenStateChangedSignal>(SignalRule.Optional);
    }
}
