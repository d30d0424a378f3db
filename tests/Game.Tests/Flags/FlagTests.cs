/*
 * Checks how remote feature definitions reach the game's settings, from the download through what
 * is saved of them to the fields of a RemoteConfig. Start makes a game on the test's folder, sets
 * the server's answers and runs it to the menu, so repeated starts within a test see what earlier
 * ones saved. Steered is a config of these tests whose fields show which values arrived. Other
 * tests cover the history of groups, the attributes sent for a player, and a tester's choice of
 * definitions.
 */
using System.Net;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.LocalServices;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Flags;

public sealed class FlagTests : IDisposable
{
    const int Hour = 3600, Day = 24 * Hour;

    readonly TestFolder m_folder = new();

    public void Dispose()
    {
        // This switch is static, and one test turns it on; left on, it would affect the tests that
        // follow.
        DebugSettings.IsEnabled = false;
        m_folder.Dispose();
    }

    [Fact]
    public void Definitions_are_downloaded_once_for_each_version_and_older_ones_serve_when_that_fails()
    {
        (int Version, string? Served, int Value, bool IsActual)[] starts =
        [
            (1, null, 0, false),
            (1, Number(1), 1, true),
            (1, Number(2), 1, true),
            (2, "{ broken", 1, false),
            (2, null, 1, false),
            (2, Number(3), 3, true),
        ];
        // Number(2) never arrives, because version 1 was already downloaded. For version 2 the
        // broken and the failed answer both leave the saved value 1, marked as not actual, until
        // Number(3) comes. The very first start has nothing saved and keeps the field's 0.
        foreach (var (version, served, value, isActual) in starts)
        {
            using var game = Start(served, version);
            Assert.Equal((value, isActual), (GameSettings.Get<Steered>().Number, game.Container.Resolve<RuntimeVars>().Get<bool>("GrowthbookHasActualFeatures")));
            // An error is logged just in the starts that end without actual definitions.
            Assert.Equal(isActual, game.Errors.Count == 0);
            game.Quit();
        }
    }

    [Fact]
    public void A_value_that_does_not_fit_leaves_its_field_alone_and_costs_no_other()
    {
        using var game = Start("""
            { "features": { "list": { "defaultValue": "many" }, "number": { "defaultValue": 1.5 }, "share": { "defaultValue": 0.25 }, "flag": { "defaultValue": true },
              "text": { "defaultValue": "" }, "object": { "defaultValue": "{ \"Name\": \"é\" }" }, "nothing": { "defaultValue": "null" }, "other": { "defaultValue": 9 } } }
            """);
        var steered = GameSettings.Get<Steered>();
        // "many" is no list and 1.5 no whole number, so both fields keep their defaults; empty
        // text and "null" change nothing either. The object comes as JSON inside a string. "other"
        // stays 0, as its attribute is not one of the Growthbook kind.
        Assert.Equal((1, 0, 0.25f, true, "kept", "é", "", 0),
            (steered.List.Count, steered.Number, steered.Share, steered.Flag, steered.Text, steered.Object.Name, steered.Nothing.Name, steered.Other));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Each_group_is_noted_once_and_a_change_is_reported()
    {
        // The index serves as version and as part of the experiment's key, so each start downloads
        // a new experiment. Weights of 0 and 1 always pick the second variation, which bears the
        // group's name.
        foreach (var (version, group) in ((string[])["first", "second", "first"]).Index())
        {
            using var game = Start($$"""
                { "features": { "enable_send_changing_growthbook_group_info": { "defaultValue": true },
                  "number": { "rules": [{ "key": "test-{{version}}", "variations": [1, 2], "weights": [0, 1], "meta": [{}, { "name": "{{group}}" }] }] } } }
                """, version);
            var history = game.Container.Resolve<GrowthbookHistoryStorageModel>().ReadHistory();
            // The third start returns to "first", which is already in the history, so no entry is
            // added.
            Assert.Equal(version == 0 ? ["first"] : ["first", "second"], history.Select(item => item.GroupId));
            Assert.Equal(Device.Current.Id, history[0].Attributes["id"]);
            game.Quit();
        }
        // Three starts leave a single line: the first has no group before it, and going back to a
        // group already noted is not reported.
        Assert.EndsWith("[GB-Group] GroupId: first->second, SegmentId: 1->1, ExperimentKey: test-0->test-1.", Assert.Single(File.ReadAllLines(LocalCloud.ReportsPath)));
    }

    [Fact]
    public void The_attributes_sum_up_the_players_history()
    {
        using var game = Start(Number(1));
        var (data, today) = (game.Container.Resolve<AnalyticsModel>().Data, game.Host.Time.Clock.GetUtcNow());
        var now = today.ToUnixTimeSeconds();
        // The spans leave out their far edge: the purchase exactly 72 hours old is not in the last
        // 3 days, nor the one exactly 7 days old in the last 7. The one dated ahead counts for
        // these and for the total of 31.005, but not for LTV: 1 + 2 + 4 + 8.005 is 15.005, given
        // as 15.00.
        data.InappPurchases = new() { [now - 9 * Day] = 1, [now - 9 * Day + 1] = 2, [now - 7 * Day] = 4, [now - 72 * Hour] = 8.005m, [now + 2 * Day] = 16 };
        // The mean of 10 and 5 is cut to 7. The session exactly a day old is outside the last day,
        // which leaves 5, but it belongs to the last active day before today, which gives 10.
        data.GameSessions = new() { [now - Day] = 10, [now - Hour] = 5 };
        // Today's 9 videos are not counted among the active days. The three before it have 2, 0
        // and 5, so their sum is 7 and their median 2; over 14 active days the median is 0, as so
        // few have any videos.
        foreach (var (daysAgo, videos) in (ReadOnlySpan<(int, int)>)[(0, 9), (1, 2), (4, 0), (6, 5)])
        {
            data.AddActiveDay(today.AddDays(-daysAgo));
            data.RewardVideoWatches.AddRange(Enumerable.Repeat(now - daysAgo * Day, videos));
        }

        var provider = game.Container.Resolve<IGrowthbookAttributesProvider>();
        var attributes = provider.GetAttributes();
        Dictionary<string, object?> expected = new()
        {
            ["inapp_revenue_last_3"] = "16", ["number_of_inapp_last_7"] = 2, ["inapp_revenue"] = "31.005", ["LTV"] = "15.00", ["check_inapp_median_lt"] = "3",
            ["check_inapp_max_lt"] = "8.00", ["interval_between_payments_average_lt"] = "3", ["rv_views_sum_active_days_last_3"] = 7,
            ["rv_views_median_active_days_last_3"] = 2, ["rv_views_median_active_days_last_14"] = 0, ["session_duration_average_lt"] = 7,
            ["session_duration_average_last_1"] = 5, ["session_duration_average_active_days_last_1"] = 10, ["rw_ecpm_first"] = "0", ["lifetime"] = 0,
        };
        // Only the attributes named above are compared; the line below checks the number of all of
        // them.
        Assert.Equal(expected, expected.ToDictionary(entry => entry.Key, entry => attributes[entry.Key]));
        Assert.Equal(91, game.Container.Create<GrowthbookAttributesProvider>().GetAttributes().Count);
        // In the history they stay as they are, also one that looks like a moment.
        var history = game.Container.Resolve<GrowthbookHistoryStorageModel>();
        history.SaveHistory([new() { Attributes = new() { ["campaign"] = "2026-05-01T00:00:00" } }]);
        Assert.Equal("2026-05-01T00:00:00", history.ReadHistory()[0].Attributes["campaign"]);

        // Begins the saved list with today's number. A day later the provider joins the next one
        // to it, so 5 would become "5,6", and lifetime goes from 0 to 1.
        game.Container.Resolve<GrowthbookDataModel>().Data.SignUpList = $"{attributes["signUp"]}";
        game.Host.Step(Day);
        var first = int.Parse($"{attributes["signUp"]}");
        Assert.Equal(($"{first},{first + 1}", 1), (provider.GetAttributes()["signUp"], provider.GetAttributes()["lifetime"]));
    }

    [Fact]
    public void A_tester_chooses_once_whose_definitions_lie_over_those_of_the_players_and_has_them_without_a_server()
    {
        DebugSettings.IsEnabled = true;
        // At last the development's server answers with a page.
        foreach (var (isFirst, isOnline, answer, number) in ((bool, bool, string, int)[])[(true, true, Number(2), 2), (false, false, "", 2), (false, true, "<html>", 1)])
        {
            using var game = new StartedGame(m_folder, isOnline: isOnline, bindings: _ =>
            {
                // The callback binds nothing; it is used to change the config while the game is
                // being made, before it can read it.
                var config = GameSettings.Get<GrowthbookConfig>();
                (config.EnableDebug, config.ConnectionsUrlDev) = (true, [new() { Url = $"{LocalServer.Address}dev.json" }]);
            });
            var steered = GameSettings.Get<Steered>();
            Serve(game, "features.json", """{ "features": { "number": { "defaultValue": 1 }, "flag": { "defaultValue": true } } }""");
            Serve(game, "dev.json", answer);
            if (isFirst)
            {
                // The popup is awaited in the first start only. The later ones click nothing, so
                // they would not get on if the choice were asked for again.
                game.Until(() => Scene.FindFirst<GrowthbookDebugPopup>() is not null);
                Scene.FindFirst<GrowthbookDebugPopup>()!.m_card.Children.Last().GetComponent<Button>()!.Click();
            }
            // Waits for the entry to exist, whatever its value, because it is written as false too
            // when a download fails.
            game.Until(() => game.Container.Resolve<RuntimeVars>().TryGet<bool>("GrowthbookHasActualFeatures", out _));
            Assert.Equal((number, true), (steered.Number, steered.Flag));
            // Quit isn't called in this test, so the preferences are written out here for the next
            // start to find the choice and the definitions.
            Preferences.Flush();
        }
    }

    static string Number(int value) => $$"""{ "features": { "number": { "defaultValue": {{value}} } } }""";

    /// <summary>
    /// A null text stands for a server that fails, which differs from one that answers with
    /// something unreadable.
    /// </summary>
    static void Serve(StartedGame game, string path, string? text) =>
        game.Server.Answer(path, _ => text is null ? new(HttpStatusCode.InternalServerError) : new(HttpStatusCode.OK) { Content = new StringContent(text) });

    StartedGame Start(string? features, int version = 1)
    {
        var game = new StartedGame(m_folder);
        // Asked for before any frame runs, so that the config exists when the definitions are laid
        // over the settings.
        GameSettings.Get<Steered>();
        Serve(game, "remote-values.json", $$"""{ "growthbook_config_version": {{version}} }""");
        Serve(game, "features.json", features);
        game.UntilMenu();
        return game;
    }

    /// <summary>
    /// The attributes are put on the backing fields of the properties. Defaults such as [1] and
    /// "kept" differ from an empty value, so a test can tell a field left alone from one that was
    /// overwritten.
    /// </summary>
    sealed class Steered : RemoteConfig
    {
        [field: RemoteIntListFieldGrowthbook("list")] public List<int> List { get; set; } = [1];
        [field: RemoteIntFieldGrowthbook("number")] public int Number { get; set; }
        [field: RemoteFloatFieldGrowthbook("share")] public float Share { get; set; }
        [field: RemoteBoolFieldGrowthbook("flag")] public bool Flag { get; set; }
        [field: RemoteStringFieldGrowthbook("text")] public string Text { get; set; } = "kept";
        [field: RemoteJSONFieldGrowthbook("object", typeof(GrowthbookUrl))] public GrowthbookUrl Object { get; set; } = new();
        [field: RemoteJSONFieldGrowthbook("nothing", typeof(GrowthbookUrl))] public GrowthbookUrl Nothing { get; set; } = new();
        [field: RemoteIntField("other")] public int Other { get; set; }
    }

    [Fact]
    public void A_rule_reaches_the_calendars_and_the_daily_tasks()
    {
        // A rule with only "force" applies to everybody; the one for the daily tasks also needs
        // its condition to be met by the player's id. None of the features has a default, so the
        // values below can come only from the rules.
        using var game = Start("""
            { "features": {
              "event_schedule_data_list_chest": { "rules": [{ "force": [{ "events_type": "Chest", "event_id": "from_a_rule" }] }] },
              "daily_task_remote_data": { "rules": [{ "condition": { "id": { "$ne": "nobody" } }, "force": { "is_enabled": true, "start_iq": 77 } }] },
              "tutorial_finger_type": { "rules": [{ "force": 0 }] } } }
            """);
        Assert.Equal("from_a_rule", Assert.Single(game.Container.Resolve<EventScheduleRemoteConfig>().EventScheduleDataListChest).EventId);
        Assert.Equal(77, game.Container.Resolve<DailyTaskConfig>().RemoteData.StartIQ);
        // The number 0 from the rule arrives as a member of the enum.
        Assert.Equal(ETutorialFingerType.Default, game.Container.Resolve<TutorialRemoteConfig>().TutorialFingerType);
    }
}
