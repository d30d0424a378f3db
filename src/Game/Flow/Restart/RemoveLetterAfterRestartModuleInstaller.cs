/*
 * Registers the feature's config, core, data provider and activation element, and adds its warning
 * panel to the resources of the lose-progress popup.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

public sealed class RemoveLetterAfterRestartModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<RemoveLetterAfterRestartRemoteConfig>();
        Container.BindAll<RemoveLetterAfterRestartCore>();
        Container.Bind<RemoveLetterAfterRestartDataProvider>();
        Container.BindInterfaces<RemoveLetterAfterRestartActivationElement>();
        // The condition takes its game model, config and data provider through its constructor, so
        // the container creates it.
        Container.Bind<LoseProgressPopupResourcesData>().From(static container =>
            new LoseProgressPopupResourcesData(typeof(RemoveLetterAfterRestartLoseProgressPanel), Priority: 0, container.Create<RemoveAllCharactersReviveWithTimerCondition>()));
    }
}
