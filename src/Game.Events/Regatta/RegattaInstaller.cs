using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Regatta;

/// <summary>The race of a few hours in which each level moves the player's boat.</summary>
public sealed class RegattaInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<RegattaRemoteConfig>();
        Container.BindSettings<RegattaBotsConfig>();
        Container.Bind<RegattaProvider>();
        Container.BindInterfaces<RegattaRestartDataProvider>();
        Container.Bind<RegattaAnalytics>();
        Container.Bind<RegattaBotsController>();
        Container.BindAll<RegattaController>();
        Container.BindInterfaces<RegattaNotifications>();
        Container.Bind<AbstractFinisherConfig, RegattaFinisherConfig>();
        Container.Bind<IEventEnterButtonSpawnController, UnlockRegattaButtonController>();
        Container.BindPart(ScreenPlace.ResultProgress, RegattaResultProgressItemWidget.Create);
        Container.BindDebugPage<RegattaEventDebugInitializer>();

        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.Regatta)
        {
            Schedule = static container => container.Create<RegattaEventScheduleDataProvider>(),
            Start = static container => container.Create<RegattaEventStartBehaviour>(),
            Finish = static container => container.Create<RegattaEventFinishBehaviour>(),
            Fixation = static container => container.Create<RegattaEventSettingsFixationController>(),
            AddProgress = static (container, count) => container.Resolve<RegattaController>().AddUserProgress(count),
        });
    }
}
