using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.AdaptiveChest;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Services;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class ReminderTests
{
    static readonly double[] s_zones = [-12, -9.5, -3.5, -2, -1, 0, 2, 5.75, 14];

    /// <summary>Asks the game, at the time of each reminder, whether what that says is so.</summary>
    /// <param name="expected">Parts of the ids of some that come.</param>
    [Theory]
    [InlineData(3, 31, "gift lives month tasks task_begun kettle cycled adaptive_chest_start")]
    [InlineData(4, 8, "adaptive_chest_restart streak_tournament_start stars_start")]
    [InlineData(4, 17, "regatta_middle regatta_ending event_end_Fair")]
    [InlineData(4, 24, "words_excavation_end")]
    [InlineData(6, 12, "chest_end streak_tournament_middle streak_tournament_end words_excavation_start fireworks_start")]
    public void Reminders_tell_only_of_what_is_there_whenever_and_wherever_the_player_left(int month, int day, string expected)
    {
        using var folder = new TestFolder();
        var (clock, center, date) = (new ManualClock(new(2026, month, day, 12, 0, 0, TimeSpan.Zero)), new Center(), new DateTime(2026, month, day));
        using (var before = new PlayedGame(folder.Path, clock: clock))
        {
            before.WaitForMenu();
            before.SkipToLevel(130);
            before.Quit();
        }
        using var game = new PlayedGame(folder.Path, clock: clock, features: PlayedGame.AllFeatures, with: [center]);
        game.WaitForMenu();
        // The first level of the day begins its events. The chest has been opened, and comes again.
        game.StartLevel();
        clock.Advance(TimeSpan.FromHours(1));
        game.Wait(1);
        var (shop, energy, events, chest) = (Get<InAppShopController>(), Get<EnergyController>(), Get<EventsModuleDataProvider>(), Get<AdaptiveChestStorageModel>().ActivityData);
        if (events.GetEventByName("AdaptiveChest") is { } opened) Get<IEventModule>().FinishEvent(opened.EventId, sendCompletedEvent: true);
        foreach (var task in Get<IDailyTaskModule>().GetCurrentTasks()) task.IncreaseTaskCurrentValue();
        var (seen, wrong) = (new SortedSet<string>(), new List<string>());
        foreach (var zone in s_zones)
        {
            clock.Zone = TimeZoneInfo.CreateCustomTimeZone($"{zone}", TimeSpan.FromHours(zone), null, null);
            for (var hour = 0; hour < 24; hour += 3)
            {
                var left = date.AddHours(hour);
                SetLocal(left);
                shop.PurchaseProduct(shop.GetFreeProduct(), "", null, applyRewardImmediate: false);
                energy.RecoverLife(energy.MaxEnergyCount - energy.CurrentEnergyCount, updateView: false);
                energy.RemoveLife(1, updateView: false);
                (chest.CanRestart, chest.RestartDate) = (true, TimeExtensions.GetTimestampFromDate(clock.UtcNow.UtcDateTime.AddHours(12)));
                center.Sent.Clear();
                Get<CustomNotificationManager>().SetupNotifications();
                foreach (var reminder in center.Sent)
                {
                    SetLocal(reminder.FireTime);
                    seen.Add(reminder.IntentData);
                    if (!IsTrue(reminder.IntentData, left) || Get<NotificationsRemoteConfig>().IsNight(reminder.FireTime))
                        wrong.Add($"UTC{zone:+0.##;-0.##;+0}, left at {left:d HH:mm}, {reminder.FireTime:d HH:mm}: {reminder.Title} · {reminder.Text}");
                }
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.All(expected.Split(' '), id => Assert.Contains(seen, other => other.Contains(id, StringComparison.Ordinal)));

        void SetLocal(DateTime time) => clock.UtcNow = new(time.Ticks - clock.Zone.BaseUtcOffset.Ticks, TimeSpan.Zero);

        T Get<T>() where T : class => game.Container.Resolve<T>();

        bool IsTrue(string id, DateTime left)
        {
            var now = game.Host.Time.LocalNow;
            var name = events.GetEventFromCalendarList().Select(entry => entry.EventName).Distinct().OrderByDescending(name => name.Length)
                .FirstOrDefault(name => id.Replace("_", "").Contains(name, StringComparison.OrdinalIgnoreCase));
            return id switch
            {
                "notification_gift" => shop.HasAdProductAvailableNotify(),
                "notification_lives" => energy.GetFullRecoveryTime() <= now,
                "notification_month" => now.Month != left.Month,
                "notification_tasks" => now.Date > left.Date,
                "notification_task_begun" => now.Date == left.Date,
                "notification_adaptive_chest_restart" => Get<AdaptiveChestEventProvider>().GetDurationToRestart() <= TimeSpan.Zero,
                _ when name is null => true,
                _ when id.Contains("start", StringComparison.Ordinal) => events.GetEventFromCalendarList().Any(entry => entry.EventName == name && entry.IsScheduleOnDate()),
                _ => events.GetEventByName(name) is { } run && !run.IsEventExpired(),
            };
        }
    }

    /// <summary>Notes what is sent.</summary>
    sealed class Center : Installer, INotificationCenter
    {
        public List<Notification> Sent { get; } = [];
        public bool IsAllowed => true;
        public Notification? OpenedBy => null;

        public override void InstallBindings()
        {
            Container.Unbind<INotificationCenter>();
            Container.Bind<INotificationCenter, Center>().From(this);
        }

        public Task<bool> RequestPermission() => Task.FromResult(true);

        public int Send(Notification notification)
        {
            Sent.Add(notification);
            return Sent.Count;
        }

        public void CancelAll() { }
    }
}
