using System.IO.Compression;
using System.Text;
using System.Text.Json.Nodes;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Events;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>A server that means well and sends what can be read, but makes no sense.</summary>
public sealed class OddAnswerTests : IDisposable
{
    const int PlayerLevel = 64;

    static readonly Dictionary<string, Action<JsonNode>> s_oddities = new()
    {
        ["quote_choice_remote_data"] = static value => value["quote_charge_data"]!["quote_charge_max"] = 50_000_000,
        ["bots_remote_data"] = static value =>
        {
            foreach (var category in value.AsArray().SelectMany(static contest => contest!["BotsCategoriesData"]!.AsArray())) category!["AnalysisWeekCount"] = int.MaxValue;
        },
        ["interstitial_data_version2"] = static value =>
        {
            value["rewarded_interstitial_ad_cooldown"] = null;
            value["interstitial_cooldown_list"]!.AsArray().Add(null);
        },
        ["daily_task_first_list"] = static value => value.AsArray().Add(null),
        ["daily_task_all_list"] = static value =>
        {
            foreach (var tier in value.AsArray()) tier!["tasks"]!.AsArray().Insert(0, null);
        },
        ["event_schedule_data_list_chest"] = AddOddRuns,
    };

    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    [Fact]
    public void Numbers_beyond_all_bounds_and_gaps_in_lists_cost_nobody_the_menu_or_what_is_sound_beside_them()
    {
        using (var before = PlayedGame.AtLevel(PlayerLevel, m_folder.Path)) { }
        // The reels run, and both tournaments are on the calendar.
        using var game = new PlayedGame(m_folder.Path, clock: new ManualClock(new(2026, 2, 10, 12, 0, 0, TimeSpan.Zero)), features: PlayedGame.AllFeatures);
        WebCall.Handler = new ChangedServer(game.Server) { Changes = s_oddities };
        game.WaitForMenu();

        Assert.Equal(9, game.Container.Resolve<EventScheduleRemoteConfig>().EventScheduleDataListChest.Count(entry => entry.EventId.StartsWith("odd", StringComparison.Ordinal)));
        Assert.Equal(3, game.Container.Resolve<IDailyTaskModule>().GetCurrentTasks().Count);
        game.StartLevel();
        game.SolveLevel();
        game.GoOn();
        // The dates that are none.
        Assert.Single(game.Errors.Distinct());
    }

    [Fact]
    public void A_bundle_without_the_next_level_and_an_event_without_a_name_cost_nobody_the_menu_nor_the_next_start_anything()
    {
        using (var before = PlayedGame.AtLevel(PlayerLevel, m_folder.Path)) { }
        var clock = new ManualClock(new(2026, 3, 16, 12, 0, 0, TimeSpan.Zero));
        string campaign;
        using (var game = new PlayedGame(m_folder.Path, clock: clock, features: PlayedGame.AllFeatures))
        {
            game.WaitForMenu();
            campaign = new Uri(game.Container.Resolve<EndlessLevelLoaderPathCreator>().GetRemotePath("6")).AbsolutePath;
            game.Quit();
        }
        // All that was fetched is asked for anew.
        foreach (var fetched in (string[])["remoteLevels", "Bundles"]) Directory.Delete(Path.Combine(Folders.Persistent, fetched), recursive: true);
        using (var game = new PlayedGame(m_folder.Path, clock: clock, features: PlayedGame.AllFeatures))
        {
            WebCall.Handler = new OddContent(game.Server) { Changes = { [campaign] = KeepTwoLevels, ["/Zarnock/Bundles/ThematicsEvent/Lanterns.zip"] = ForgetName } };
            game.WaitFor<NoEndlessLevelsRootWidget>();
            game.Tap(PlayedGame.Find<MonthlyEventPopupWidget>()!.Node);
            game.WaitFor<MonthlyEventPanel>();
            Assert.Contains(game.Errors, error => error.Contains("The bundle of Lanterns can't be used"));
        }
        using var next = new PlayedGame(m_folder.Path, clock: clock, features: PlayedGame.AllFeatures);
        next.WaitForMenu();
        next.StartLevel();
        Assert.Empty(next.Errors);

        static byte[] KeepTwoLevels(byte[] bundle)
        {
            var levels = LevelsJson.ReadBundle(VelkLiteProcessor.DecryptCompress(Encoding.UTF8.GetString(bundle)));
            return Encoding.UTF8.GetBytes(VelkLiteProcessor.EncryptCompress(LevelsJson.Write(levels[..2])));
        }

        static byte[] ForgetName(byte[] bundle)
        {
            var bytes = new MemoryStream();
            bytes.Write(bundle);
            using (var archive = new ZipArchive(bytes, ZipArchiveMode.Update, leaveOpen: true))
            {
                var settings = archive.Entries.Single(static entry => entry.Name == "EventSettings.txt");
                using var text = new StreamWriter(settings.Open());
                text.BaseStream.SetLength(0);
                text.Write("{}");
            }
            return bytes.ToArray();
        }
    }

    /// <summary>Changes what lies under some addresses.</summary>
    sealed class OddContent(HttpMessageHandler server) : DelegatingHandler(server)
    {
        public Dictionary<string, Func<byte[], byte[]>> Changes { get; } = [];

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            var answer = await base.SendAsync(request, token);
            if (Changes.TryGetValue(request.RequestUri!.AbsolutePath, out var change))
                answer.Content = new ByteArrayContent(change(await answer.Content.ReadAsByteArrayAsync(token)));
            return answer;
        }
    }

    static void AddOddRuns(JsonNode calendar)
    {
        var (runs, sound) = (calendar.AsArray(), calendar[0]!);
        (string Key, string? Value)[] oddities =
        [
            ("start_time", "2000000000"), ("start_time", "-5"), ("start_time", "99/99/9999"), ("end_time", "99999999999999999999"), ("end_time", null),
            ("currency", "plenty"), ("currency", "-1"), ("version", ""), ("custom_data", "{"),
            ("events_type", ""), ("events_type", "a\0b"), ("events_type", "../saves"),
        ];
        foreach (var (index, (key, value)) in oddities.Index())
        {
            var run = sound.DeepClone();
            (run["event_id"], run[key]) = ($"odd{index}", value);
            runs.Add(run);
        }
    }
}
