/*
 * Registers what the tournament of a few days needs: settings, providers, rivals, controller,
 * result bar, reminder and one signal. The category definition ties them to
 * EEventCategory.Tournament through callbacks that get the container when they are called, so no
 * schedule or start behaviour is built during installation. The reminder is held to
 * TournamentEnabledCondition, which asks the provider bound here.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events;

/// <summary>The tournament of a few days, and the rivals of all tournaments.</summary>
public sealed class TournamentInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<BotsRemoteConfig>();
        Container.BindSettings<TournamentBotsConfig>();
        Container.Bind<BotsProvider>();

        Container.BindSettings<TournamentRemoteConfig>();
        Container.Bind<TournamentRewardVisualConfig>();
        Container.Bind<TournamentProvider>();
        Container.Bind<TournamentAnalyticsProvider>();
        Container.BindAll<TournamentBotsFactory>();
        Container.BindAll<TournamentController>();
        // The nested class is private, so it is bound by its interfaces, and PostLoadInit is
        // reached through them.
        Container.BindInterfaces<TournamentReminders>();
        Container.BindPart(ScreenPlace.ResultProgress, static () => ContestKit.ResultItem<TournamentResultPopupProgressItemWidget>("reward-cup", isLeft: false));
        Container.Signals.Declare<LeaderboardUpdatedSignal>(SignalRule.Optional);
        // Progress goes to the resolved TournamentController, while the other callbacks have their
        // object created by the container.
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.Tournament)
        {
            Schedule = static container => container.Create<TournamentEventScheduleDataProvider>(),
            Start = static container => container.Create<TournamentEventStartBehaviour>(),
            Finish = static container => container.Create<TournamentEventFinishBehaviour>(),
            Fixation = static container => container.Create<TournamentEventSettingsFixationController>(),
            AddProgress = static (container, count) => container.Resolve<TournamentController>().AddPlayerPoints(count),
        });
    }

    /// <summary>Only those who take part are reminded, shortly before the end.</summary>
    sealed class TournamentReminders(CustomNotificationManager manager) : IPreLoadInit
    {
        /// <summary>
        /// Shared by the fire time and the start condition, so both speak of the same event.
        /// </summary>
        const string Name = TournamentController.EventName;

        public int Order => 0;

        public void PostLoadInit() => manager.AddNotificationConfig(new("notification_tournament_end", "tournament.title", "tournament.reminder",
            new SpecialEventEndedFireTime(Name, hoursToEnd: 8),
            new TournamentEnabledCondition(), new EventStartedCondition(Name), new FireTimeAvailableCondition())
        {
            Priority = 55,
        });
    }
}

public sealed class TournamentEnabledCondition : NotificationCondition
{
    [Inject] TournamentProvider Provider { get; set; } = null!;

    /// <summary>
    /// Read anew at each query, so a change in the provider counts without registering the reminder
    /// again.
    /// </summary>
    public override bool IsCanSendNotification(PriorityNotificationData notification) => Provider.IsTournamentEnabled;
}
