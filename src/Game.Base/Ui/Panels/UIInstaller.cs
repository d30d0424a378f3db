/*
 * Registers the panel system in the container: the manager with its template, the factories for
 * its commands, the signals and the services around them. UIManager does its work through commands
 * from these factories, while PoolablePanelsPresenter passes them by and uses the manager only to
 * instantiate panels on its layers.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Binds what shows panels, for the whole program.</summary>
public sealed class UIInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<CoreUIConfig>();
        Container.BindAll<UIManager>().FromTemplate(new UIManagerTemplate());
        Container.Bind<Camera>("UI").From(c => c.Resolve<UIManager>().UiCamera);
        // Learns of the loading panel only through signals it subscribes to in its constructor;
        // made too late, it would miss the show, and Wait would call back at once.
        Container.Bind<UILoadingAwaiter>().Eager();

        Container.Bind<LoadPanelCommand.Factory>();
        Container.Bind<ShowPanelCommand.Factory>();
        // ShowPanelCommand takes this factory too, to hide what a failed or canceled show has
        // left.
        Container.Bind<HidePanelCommand.Factory>();
        Container.Bind<UnloadPanelCommand.Factory>();
        Container.Bind<ChangePanelCommand.Factory>();
        Container.Bind<UpdatePanelCommand.Factory>();

        Container.Signals.Declare<ShowPanelSignal>(SignalRule.Optional);
        Container.Signals.Declare<HidePanelSignal>(SignalRule.Optional);
        Container.Signals.Declare<StartHidePanelSignal>(SignalRule.Optional);
        Container.Signals.Declare<TransactPanelAnimCompeted>(SignalRule.Optional);

        Container.BindAll<EscapeInputHandler>();
        Container.BindInterfaces<KeyboardChoiceHandler>();
        Container.BindInterfaces<KeyboardScrollHandler>();
        Container.BindInterfaces<DesktopKeys>();
        Container.Bind<PoolablePanelsPresenter>();
        Container.BindAll<PanelsPoolingWaiter>();
        Container.Bind<UIDebugPanel>();
        Container.BindAll<TimeManager>();
        Container.Bind<ProjectRoutineProvider>().FromNewNode();
        Container.Bind<IManualLayoutsContainer, ManualLayoutsContainer>();
        Container.Bind<IRaycastBlockerService, RaycastBlockerService>();
    }
}
