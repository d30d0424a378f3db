/*
 * Binds the parts of the adaptive chest and describes its category to the events system. The
 * definition holds functions that are given the container when called, so the behaviours are
 * created on demand, while the report and the style read the state of that moment.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>The adaptive chest: several short runs in the days of one, with as many hints in it as the player seems to need.</summary>
public sealed class AdaptiveChestEventInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AdaptiveChestRemoteConfig>();
        Container.Bind<AdaptiveChestEventProvider>();
        // The panel, the restart widget and the finish behaviour ask for the controller by its own
        // type, while its start, its ticks and its place among the popups come through its
        // interfaces. They must share one object, for IsAutoRestartActive lives in it and isn't
        // saved.
        Container.BindAll<AdaptiveChestEventController>();
        Container.BindAll<AdaptiveChestRewardController>();
        Container.Bind<IEventEnterButtonSpawnController, AdaptiveChestEnterButtonSpawnController>();
        Container.Bind<IEventReskinDataCreator, AdaptiveChestNotificationsCreator>(EventsConstants.EventsNames.AdaptiveChest);
        Container.BindInterfaces<AdaptiveChestPlainNotifications>();

        // The style id is the StartId of the chain, so later runs share that of the first. The
        // report counts the reward with the same method as the panel.
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.AdaptiveChest)
        {
            HasTokens = true,
            Schedule = static container => container.Create<AdaptiveChestEventScheduleDataProvider>(),
            Start = static container => container.Create<AdaptiveChestEventStartBehaviour>(),
            Finish = static container => container.Create<AdaptiveChestEventFinishBehaviour>(),
            Fixation = static container => container.Create<AdaptiveChestEventSettingsFixationController>(),
            Report = static (container, run, parameters) =>
                parameters["adaptive_reward_result"] = container.Resolve<AdaptiveChestRewardController>().CalculateFinalRewardCount(run.RewardConfigId),
            StyleId = static container => container.Resolve<AdaptiveChestStorageModel>().ActivityData.StartId,
        });
    }
}
