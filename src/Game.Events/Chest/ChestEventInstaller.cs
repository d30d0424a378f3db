/*
 * Registers the parts of the chest event with the container: its remote settings, the service that
 * applies them, its notifications and the definition of its category. The definition ties the
 * category to the classes that schedule, start, finish and fix the settings of such an event.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Chest;

/// <summary>The sea chest: an event of the campaign in which tokens fill a chest.</summary>
public sealed class ChestEventInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<ChestEventRemoteConfig>();
        Container.BindInterfaces<ChestEventInitializeService>();
        Container.Bind<IEventReskinDataCreator, ChestNotificationsCreator>(EventsConstants.EventsNames.Chest);
        Container.BindInterfaces<CurrencyEventNotifications>().WithArguments(EventsConstants.EventsNames.Chest, "chest");
        // The factories get the container as an argument, so making the definition creates none of
        // these objects yet.
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.Chest)
        {
            HasTokens = true,
            Schedule = static container => container.Create<ChestEventScheduleDataProvider>(),
            Start = static container => container.Create<ChestEventStartBehaviour>(),
            Finish = static container => container.Create<RegularEventFinishBehaviour>(),
            Fixation = static container => container.Create<RegularEventSettingsFixationController>(),
        });
    }
}
