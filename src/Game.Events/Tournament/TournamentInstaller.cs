/*
 * Binds the tournament's settings, provider, controllers, reminder and screen parts, and describes
 * the event to the shared event code. That description holds delegates which create the schedule,
 * start, finish and fixation objects from the container when they are called. Progress from
 * outside takes the same way in as a won level, through TournamentController.AddPlayerPoints. The
 * reminder is registered in PostLoadInit, with conditions that are asked about it later.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Tournament;

/// <summary>The tournament of a few days.</summary>
public sealed class TournamentInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<TournamentRemoteConfig>();
        Container.Bind<TournamentRewardVisualConfig>();
        Container.Bind<TournamentProvider>();
        Container.Bind<TournamentAnalyticsProvider>();
        Container.BindAll<TournamentBotsFactory>();
        Container.BindAll<TournamentController>();
        // The name is taken from the storage model, so that what is saved there is also what
        // others read.
        Container.Bind<IContestantName>().From(static container => container.Resolve<TournamentStorageModel>());
        Container.BindInterfaces<TournamentReminders>();
        Container.BindDebugPage<TournamentDebugInitializer>();
        Container.BindPart(ScreenPlace.ResultProgress, static () => ContestKit.ResultItem<TournamentResultPopupProgressItemWidget>("reward-cup", isLeft: false));
        Container.Bind<FinisherAbstractItemConfig>().From(new FinisherTournamentNewPlaceItemConfig { Id = "tournament_place", Icon = "trophy" });
        Container.Signals.Declare<LeaderboardUpdatedSignal>(SignalRule.Optional);
        // The delegates receive the container and capture nothing, so no tournament object is
        // resolved while binding. AtStake gives the points of one win, 20 by default, while a
        // tournament runs, and null otherwise.
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.Tournament)
        {
            Schedule = static container => container.Create<TournamentEventScheduleDataProvider>(),
            Start = static container => container.Create<TournamentEventStartBehaviour>(),
            Finish = static container => container.Create<TournamentEventFinishBehaviour>(),
            Fixation = static container => container.Create<TournamentEventSettingsFixationController>(),
            AddProgress = static (container, count) => container.Resolve<TournamentController>().AddPlayerPoints(count),
            AtStake = static container =>
                container.Resolve<TournamentController>().IsTournamentActive() ? container.Resolve<TournamentProvider>().GetPointCountByWin() : null,
        });
    }

    /// <summary>Only those who take part are reminded, shortly before the end.</summary>
    sealed class TournamentReminders(CustomNotificationManager manager) : IPreLoadInit
    {
        const string Name = TournamentController.EventName;

        public int Order => 0;

        /// <summary>
        /// Aims at eight hours before the end. The conditions tie it to the switch, to a started
        /// event and to a moment that still lies before that end.
        /// </summary>
        public void PostLoadInit() => manager.AddNotificationConfig(new("notification_tournament_end", "tournament.title", "tournament.reminder",
            new SpecialEventEndedFireTime(Name, hoursToEnd: 8),
            new TournamentEnabledCondition(), new EventStartedCondition(Name), new FireTimeAvailableCondition(), new FireTimeBeforeEventEndCondition(Name))
        {
            Priority = 55,
        });
    }
}

public sealed class TournamentEnabledCondition : NotificationCondition
{
    [Inject] TournamentProvider Provider { get; set; } = null!;

    /// <summary>
    /// Asks the provider and not the config, so a tournament that has recorded settings is judged
    /// by those.
    /// </summary>
    public override bool IsCanSendNotification(PriorityNotificationData notification) => Provider.IsTournamentEnabled;
}
