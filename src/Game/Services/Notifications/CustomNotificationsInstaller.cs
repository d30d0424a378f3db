/*
 * Binds the notification settings and manager, and registers the standing reminders with that
 * manager once at PostLoadInit. Their times and conditions are only worked out when the manager
 * sets reminders up, so nothing here depends on the player's state at the start.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class CustomNotificationsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<NotificationsRemoteConfig>();
        Container.BindAll<CustomNotificationManager>();
        Container.BindInterfaces<StandingNotifications>();
    }

    /// <summary>Those that belong to no event. They tell of something that the player has waited for.</summary>
    sealed class StandingNotifications(CustomNotificationManager manager) : IPreLoadInit
    {
        const int LastHoursOfTasks = 8;
        static readonly TimeSpan s_evening = TimeSpan.FromHours(19), s_morning = TimeSpan.FromHours(10);

        public int Order => 0;

        public void PostLoadInit()
        {
            Add("lives", 70, new FullEnergyFireTime(), new NotFullEnergyCondition());
            Add("month", 60, new MonthlyEventFireTime(), new HasMonthlyEventCondition());
            Add("gift", 40, new FreeIapRewardFireTime(), new HasFreeIapRewardCondition());
            Add("tasks", 30, new DailyTaskFireTime(), new DailyTaskEnabledNotificationCondition());
            Add("kettle", 20, new ScheduleFireTimeData { Time = s_evening }, new HasMonthlyEventCondition(), new FirstDailySessionCondition(), new CustomNightModeCondition());
            // A day on, then forward to Sunday: leaving on Wednesday at 15:00 gives Thursday, plus
            // three days, Sunday at 15:00. The hour stays that of leaving, which is why the night
            // condition is needed.
            Add("harbour", 15, new DeltaFireTimeData(DayOfWeek.Sunday) { Time = TimeSpan.FromDays(1) }, new FirstSessionCondition(), new NightModeCondition(s_evening, s_morning));
            // Both uses of the constant must agree: with a reset at midnight it is due at 16:00,
            // and leaving at 17:00, with seven hours left, sets none.
            Add("task_begun", 50, new DailyTaskProgressFireTime(LastHoursOfTasks),
                new DailyTaskEnabledNotificationCondition(), new DailyTaskEndHoursCondition(LastHoursOfTasks), new DailyTaskHasTaskInProgressCondition());
        }

        void Add(string name, int priority, FireTimeData time, params NotificationCondition[] conditions) =>
            manager.AddNotificationConfig(new($"notification_{name}", $"reminder.{name}", $"reminder.{name}_note", time, conditions) { Priority = priority });
    }
}
