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
        public int Order => 0;

        public void PostLoadInit()
        {
            Add("lives", 70, new FullEnergyFireTime(), new NotFullEnergyCondition());
            Add("month", 60, new MonthlyEventFireTime(), new HasMonthlyEventCondition());
            Add("gift", 40, new FreeIapRewardFireTime(), new HasFreeIapRewardCondition());
        }

        void Add(string name, int priority, FireTimeData time, NotificationCondition condition) =>
            manager.AddNotificationConfig(new($"notification_{name}", $"reminder.{name}", $"reminder.{name}_note", time, condition) { Priority = priority });
    }
}
