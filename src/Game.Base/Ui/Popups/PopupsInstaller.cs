/*
 * Registers the popup stack, the offers queue, their settings and signals, and a debug panel in
 * the container.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Ui.Conditions;

namespace Zarnock.Game.Ui.Popups;

/// <summary>Binds what decides which popups appear in the menu.</summary>
public sealed class PopupsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<PopupStackConfig>();
        Container.BindSettings<PopupsQueueConfig>();
        Container.Bind<PopupStackProvider>();
        Container.Bind<PopupStackManager>();
        // PopupStackManager asks for this module as IPopupsQueueModule, not by its class, so a
        // binding of the class alone would not serve it.
        Container.BindAll<PopupsQueueModule>();
        Container.Bind<ConditionsFactory>();
        Container.Signals.Declare<PopupTriggerSignal>(SignalRule.Optional);
        Container.Signals.Declare<ForceUpdatePopupQueueSignal>(SignalRule.Optional);
        Container.BindDebugPanel<PopupsModuleDebug>();
    }
}
