using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Engine.Assets;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Save;
using Zarnock.LocalServices;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>Somebody goes on with the next release of the game, in which sayings have other words.</summary>
public sealed class NewReleaseTests() : DatedGameTests("monthly_event_meta_data", "monthly_levels_loader_url")
{
    static LevelVariant Level => LevelDataProvider.CurrentData!.GetCurrentLevelVariant()!;

    [Fact]
    public void What_was_begun_stays_as_it_was_and_the_next_level_is_new()
    {
        Start(month: 5, day: 10, solved: 33);
        var boards = new List<string>();
        foreach (var open in (Action[])[Played.StartLevel, OpenToday])
        {
            open();
            for (var letter = 0; letter < 3; letter++) Played.TapRightLetter();
            Played.Wait(1);
            boards.Add(Played.BoardText);
            CloseAll();
        }

        Restart(Update);
        CloseAll();
        foreach (var (index, open) in ((Action[])[Played.StartLevel, OpenToday]).Index())
        {
            open();
            Assert.Equal(boards[index], Played.BoardText);
            Played.SolveLevel();
            Played.TapNext();
            CloseAll();
        }
        Played.StartLevel();
        Assert.EndsWith(NextRelease.Word, Level.CurrentTextOriginal);
    }

    void Update(LocalServer server)
    {
        WebCall.Handler = new NextRelease(server);
        Get<LevelsLoaderRemoteConfig>().LevelsLoaderCurrentVersion += NextRelease.Mark;
        Get<MonthlyEventLevelsConfig>().LevelsLoaderCurrentVersion += NextRelease.Mark;
    }

    void OpenToday()
    {
        Played.Tap(PlayedGame.Find<MonthlyEventPopupWidget>()!.Node);
        Played.WaitFor<MonthlyCalendarBundleWidget>();
        Played.Wait(2);
        Played.Tap(PlayedGame.Find<MonthlyCalendarController>()!.m_bundleWidget.m_playButton.Node);
        Played.WaitForScreen("level");
    }

    /// <summary>Gives out the same levels in another version, each with one more word.</summary>
    sealed class NextRelease(HttpMessageHandler server) : DelegatingHandler(server)
    {
        public const string Mark = "-next", Word = " indeed", Mask = " ######";

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            var address = request.RequestUri!.AbsoluteUri;
            request.RequestUri = new(address.Replace(Mark, ""));
            var answer = await base.SendAsync(request, token);
            if (!address.Contains(Mark) || !answer.IsSuccessStatusCode) return answer;
            var bundle = JToken.Parse(VelkLiteProcessor.DecryptCompress(await answer.Content.ReadAsStringAsync(token)));
            foreach (var text in ((JContainer)bundle).Descendants().OfType<JValue>().Where(static value => value.Type == JTokenType.String).ToArray())
            {
                if (text.Path.Contains("original")) text.Value += Word;
                else if (text.Path.Contains("encrypted") && (string?)text != "") text.Value += Mask;
                // In the campaign, a saying is called after its words.
                else if (text.Path.EndsWith(".id") && bundle is JArray) text.Value += Mark;
            }
            answer.Content = new StringContent(VelkLiteProcessor.EncryptCompress(bundle.ToString(Formatting.None)));
            return answer;
        }
    }
}
