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

        public int Order => 0;

        public void PostLoadInit()
        {
            Add("lives", 70, new FullEnergyFireTime(), new NotFullEnergyCondition());
            Add("month", 60, new MonthlyEventFireTime(), new HasMonthlyEventCondition());
            Add("gift", 40, new FreeIapRewardFireTime(), new HasFreeIapRewardCondition());
            Add("tasks", 30, new DailyTaskFireTime(), new DailyTaskEnabledNotificationCondition());
            Add("task_begun", 50, new DailyTaskProgressFireTime(LastHoursOfTasks),
                new DailyTaskEnabledNotificationCondition(), new DailyTaskEndHoursCondition(LastHoursOfTasks), new DailyTaskHasTaskInProgressCondition());
        }

        void Add(string name, int priority, FireTimeData time, params NotificationCondition[] conditions) =>
            manager.AddNotificationConfig(new($"notification_{name}", $"reminder.{name}", $"reminder.{name}_note", time, conditions) { Priority = priority });
    }
}
