/*
 * Checks the way of an event from CustomEvent to the services: which ones get it, in what form,
 * and what happens while the player has not agreed, a service fails or the pipeline is down. It
 * also covers what the start learns about the player's origin, the list of test devices and the
 * log of events. Each test has its own HeardServices, bound into the game before it starts, and
 * reads the outcome from it.
 */
using System.Net;
using Newtonsoft.Json.Linq;
using Zarnock.Engine.Assets;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.Testing;
using static Zarnock.Game.Analytics.AnalyticsType;

namespace Zarnock.Game.Tests.Analytics;

public sealed class SenderTests
{
    /// <summary>
    /// Heard answers in this order, whatever the order of arrival, so the expected lists must keep
    /// it.
    /// </summary>
    static readonly AnalyticsType[] s_services = [Facebook, Firebase, Appsflyer, RudderStack];

    readonly HeardServices m_services = new();

    /// <summary>
    /// All does not include Facebook, which gets an event only when it is named. That is why other
    /// tests send with All | Facebook.
    /// </summary>
    [Theory]
    [InlineData(Default, new[] { Firebase, RudderStack })]
    [InlineData(UA, new[] { Appsflyer, RudderStack })]
    [InlineData(All, new[] { Firebase, Appsflyer, RudderStack })]
    [InlineData(Facebook, new[] { Facebook })]
    public void An_event_goes_to_the_services_that_it_names(AnalyticsType type, AnalyticsType[] expected)
    {
        using var game = Start();
        Send(game, "won", type);
        Assert.Equal(expected, Heard("won"));
    }

    [Fact]
    public void Each_service_gets_the_values_in_its_own_form_after_the_callers_own()
    {
        using var game = Start();
        // Comes back as the value of 1.5 that is added along with the currency.
        game.Container.Resolve<AnalyticsModel>().Data.CumulativeRevenue = 1.5m;
        var told = new Dictionary<string, object?> { ["count"] = 7, ["share"] = 0.25f, ["is"] = true, ["none"] = null, ["list"] = new List<float> { 0.5f, 1 } };
        // Without the default parameters the keys are just the caller's five and the three that
        // are added behind them.
        game.Container.Resolve<IAnalytics>().CustomEvent("won", told, All, trackDefaultParams: false);

        Assert.Equal(["count", "share", "is", "none", "list", "appsflyer_device_id", "value", "currency"], m_services.Single("won").Keys);
        // Firebase gets whole numbers as long and fractions as double. Truth values and null
        // become words, and a list becomes JSON text.
        Assert.Equal([7L, 0.25, "True", "NULL", "[0.5,1]", "device-7", 1.5, "USD"], m_services.Single("won").Values);
        Assert.Equal(["7", "0.25", "True", "NULL", "[0.5,1]", "device-7", "1.5", "USD"], m_services.Single("won", Appsflyer).Values);
        Assert.True(Guid.TryParse($"{m_services.Single("won", RudderStack)["guid"]}", out _));
    }

    [Fact]
    public void Neither_a_broken_service_nor_a_name_told_twice_reaches_the_game()
    {
        using var game = Start();
        m_services.Broken = Firebase;
        // These names are also used by the game itself for values that it adds. The caller's value
        // must win, and the name must not be sent twice.
        game.Container.Resolve<IAnalytics>().CustomEvent("won", new() { ["lives"] = "mine", ["appsflyer_device_id"] = "mine", ["guid"] = "mine" }, All);

        Assert.Equal([Appsflyer, RudderStack], Heard("won"));
        Assert.Equal(("mine", "mine"), (m_services.Single("won", Appsflyer)["lives"], m_services.Single("won", Appsflyer)["appsflyer_device_id"]));
        // There is exactly one error, that of the broken service, so the doubled names caused
        // none.
        Assert.Contains("Broken.", Assert.Single(game.Errors));
    }

    [Theory]
    [InlineData(AnalyticsStatus.Enabled)]
    [InlineData(AnalyticsStatus.Disabled)]
    public void Events_wait_for_the_players_word(AnalyticsStatus word)
    {
        using var game = Start();
        var analytics = game.Container.Resolve<IAnalytics>();
        analytics.OnShareAnalyticsDataValueSet(AnalyticsStatus.Awaiting);
        // Held back until the player decides; nothing may arrive and nothing may be collected
        // before that.
        Send(game, "held 1", All | Facebook);
        Send(game, "held 2", All | Facebook);
        Assert.Empty(Heard("held 1"));
        Assert.False(m_services.IsCollecting);

        analytics.OnShareAnalyticsDataValueSet(word);
        Assert.Equal(word == AnalyticsStatus.Disabled, m_services.IsAnonymous);
        // After a refusal this shows that the held events were dropped and do not come later.
        // After a consent it shows that they are not sent a second time.
        analytics.OnShareAnalyticsDataValueSet(AnalyticsStatus.Enabled);
        Assert.All(s_services, service => Assert.Equal(word == AnalyticsStatus.Enabled ? ["held 1", "held 2"] : [], m_services.Names(service, "held")));
    }

    [Fact]
    public void What_the_pipeline_can_not_take_outlasts_the_run_and_stays_until_it_has_arrived()
    {
        using var folder = new TestFolder();
        var tries = new List<double>();
        using (var game = new StartedGame(folder, bindings: m_services.Bind))
        {
            // Set before UntilMenu, as the pipeline is started on the way to the menu.
            m_services.StartPipeline = () =>
            {
                tries.Add(game.Host.Time.Now);
                // The try is already in the list, so the first eight fail with a WebException and
                // the ninth with another kind of error, which ends the trying.
                throw tries.Count < 9 ? new WebException() : new InvalidOperationException();
            };
            game.UntilMenu();
            Send(game, "kept 1");
            Send(game, "kept 2");
            // Makes 600 seconds. The eight waits add up to 429, so a tenth try 120 seconds later
            // would still fall inside and would make the list below too long.
            for (var second = 0; second < 1200; second++) game.Host.Step(0.5);
            // The wait doubles from 3 seconds up to a limit of 120. The tolerance of 0.6 covers
            // the half-second steps of the clock.
            Assert.Equal([3, 6, 12, 24, 48, 96, 120, 120], tries.Zip(tries.Skip(1), (a, b) => b - a), (a, b) => Math.Abs(a - b) < 0.6);
            game.Quit();
        }

        // The next run has the same folder and a pipeline that works, so the events of the first
        // run must be sent from the save.
        m_services.StartPipeline = () => Task.CompletedTask;
        using (var game = Start(folder))
        {
            Assert.Equal(["kept 1", "kept 2"], m_services.Names(RudderStack, "kept"));
            m_services.Deliver("kept 2");
            // Makes the game send it again, which is the third entry below.
            m_services.Lose("kept 1");
            game.Host.Step();
            Send(game, "next");
            Assert.Equal(["kept 1", "kept 2", "kept 1"], m_services.Names(RudderStack, "kept"));
            var kept = game.Container.Resolve<RudderStackCacheDataModel>().Data.UnsentEvents.Values.Where(unsent => unsent.Name.StartsWith("kept") || unsent.Name == "next");
            // Only the event that was lost is still stored, under the same guid as at its first
            // sending. The delivered one is gone, and "next" was not stored, as the running
            // pipeline took it.
            Assert.Equal(m_services.Tracked.Find(tracked => tracked.Name == "kept 1")!.Guid, Assert.Single(kept).Guid);
        }
    }

    [Theory]
    [InlineData("answer", "facebook ads", "")]
    [InlineData("link", "friend", "gift")]
    [InlineData("silence", "", "")]
    public void The_start_learns_what_brought_the_player_or_goes_on_without(string what, string source, string link)
    {
        var answer = new TaskCompletionSource<IReadOnlyDictionary<string, object?>>();
        m_services.Conversion = answer.Task;
        using var game = new StartedGame(bindings: m_services.Bind);
        // The first of two such events shows that the start is now waiting for the answer, so a
        // link or an answer given from here on comes in the middle of that wait.
        game.Until(() => m_services.Names(RudderStack, "appsflyer").Length == 1);
        if (what == "link") m_services.OpenLink(new() { ["media_source"] = "friend", ["deep_link_value"] = "gift" });
        // Comes after the link, which must still win: "friend" stays. Without a link, "restricted"
        // is told as "facebook ads".
        if (what != "silence") answer.SetResult(new Dictionary<string, object?> { ["media_source"] = "restricted" });
        // In silence the menu is reached only through the timeout, which leaves the warning
        // checked below.
        game.UntilMenu();

        Assert.Equal((source, link), (m_services.UserProperties["media_source"], game.Container.Resolve<ConversionData>().DeepLinkValue));
        Assert.Equal(2, m_services.Names(RudderStack, "appsflyer").Length);
        Assert.Equal(what == "silence", game.Warnings.Exists(warning => warning.Contains("ConversionData timeout")));

        // The name in this signal decides the network that is put on the revenue record.
        game.Container.Signals.Fire(new AdsInitedSignal("LevelPlay"));
        game.Container.Resolve<AppsFlyerManager>().LogAdRevenue("net", 0.02, "USD", null);
        Assert.Equal(new("net", MediationNetwork.LevelPlay, "USD", 0.02), Assert.Single(m_services.Revenue));
    }

    [Fact]
    public void A_testers_device_is_marked_by_a_list_that_is_kept_for_a_day()
    {
        // The list names "id-1" at the first request and "id-2" at the second, while the source
        // would give a new id at each read. So a flag that turns false proves both that the list
        // was fetched again and that the id was not.
        var (source, asked) = (new IdSource(), 0);
        using var game = new StartedGame(bindings: container =>
        {
            m_services.Bind(container);
            container.BindAll(source);
        });
        var config = game.Container.Resolve<TestDeviceConfig>();
        (config.TestDeviceFlagEnabled, config.ListUrl) = (true, "https://services.zarnock.local/testers");
        game.Server.Answer("testers", _ => new(HttpStatusCode.OK) { Content = new StringContent($$"""[{ "device_id": "id-{{++asked}}" }]""") });
        game.UntilMenu();
        Assert.Equal((true, "id-1", 1), (m_services.Context["is_test_device"], m_services.Context["android_adid"], source.Reads));

        // The hours add up: after 23 the kept list still holds, after 25 it is fetched anew.
        foreach (var (hours, expected) in (ReadOnlySpan<(int, bool)>)[(23, true), (2, false)])
        {
            game.Host.Step(hours * 3600);
            game.Host.Finish(game.Container.Resolve<TestDeviceFlagResolver>().Run());
            Assert.Equal(expected, m_services.Context["is_test_device"]);
        }
    }

    [Fact]
    public void The_log_has_a_line_for_each_service_that_got_an_event_while_it_was_on()
    {
        using var game = Start();
        var (logger, writer) = (game.Container.Resolve<IAnalyticsLogger>(), game.Container.Resolve<IAnalyticsLogWriter>());
        // Until StartWrite, the events of the start have not even created the folder.
        Assert.False(Directory.Exists(Path.Combine(Folders.Persistent, "app_logs")));
        logger.StartWrite();
        game.Container.Resolve<IAnalytics>().CustomEvent("won", new() { ["count"] = 3, ["none"] = null, ["list"] = new[] { 1, 2 } }, trackDefaultParams: false);
        logger.StopWrite();
        Send(game, "later");

        var lines = File.ReadAllLines(Assert.Single(writer.SavedLogsPaths)).Select(JObject.Parse).ToArray();
        Assert.Equal(["won firebase", "won rudderstack"], lines.Select(line => $"{line["EventName"]} {line["AnalyticsType"]}"));
        // Only the beginning is compared, as values that the game adds may follow the caller's
        // own.
        Assert.StartsWith("""[{"Name":"count","Value":3,"Type":"System.Int32"},{"Name":"none","Value":null,"Type":null},{"Name":"list","Value":[1,2],""",
            lines[0]["Parameters"]!.ToString(Newtonsoft.Json.Formatting.None));
    }

    StartedGame Start(TestFolder? folder = null)
    {
        var game = new StartedGame(folder, bindings: m_services.Bind);
        game.UntilMenu();
        return game;
    }

    static void Send(StartedGame game, string name, AnalyticsType type = Default) => game.Container.Resolve<IAnalytics>().CustomEvent(name, null, type);

    /// <summary>
    /// Names goes by beginnings, so "won" would also find a longer name that starts with it.
    /// </summary>
    AnalyticsType[] Heard(string name) => Array.FindAll(s_services, service => m_services.Names(service, name).Length > 0);

    sealed class IdSource : IAdvertisingIdSource
    {
        public int Reads { get; private set; }

        public string ReadId() => $"id-{++Reads}";
    }
}
