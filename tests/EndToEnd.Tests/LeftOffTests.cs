/*
 * Turns on what is normally off, such as banners, notices, a subscription at the start, a survey
 * and an experiment, and plays the game with it. A test switches these on through the features it
 * passes, through the settings objects, or by a ChangedServer that alters what the game's server
 * answers. Where two games are started on the same folder, the second finds what the first has
 * stored, which is how purchases and groups are seen to last.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>What the shipped settings leave off, met by a player for whom it is on.</summary>
public sealed class LeftOffTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so no test meets the saves of another.
    /// </summary>
    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    [Fact]
    public void A_banner_lifts_the_menu_and_leaves_with_the_notices()
    {
        using var game = PlayedGame.AtLevel(8, m_folder.Path, features: ["town_notices", "banner_start_level_number", "banner_start_time"]);
        Assert.Equal(0, Foot());
        game.Container.Resolve<AdsConfig>().BannesStartTime = 0;
        game.Container.Resolve<IAdsModule>().BannerAdsModule.DisplayBanner();
        game.Wait(2);
        // The banner's top must be at least 10 and may pass the footer's lower edge by no more
        // than 0.5: with the footer at 100, a top of 100.5 still holds.
        Assert.InRange(game.Container.Resolve<IAds>().BannerLayout.YMax, 10, Foot() + 0.5f);

        game.Container.Resolve<NoAdsProcessor>().Grant();
        game.Wait(2);
        Assert.Equal(0, Foot());
        Assert.Empty(game.Errors);

        static float Foot()
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            PlayedGame.Find<MenuFooterWidget>()!.Rect.GetWorldCorners(corners);
            return UiScreen.ToScreen(corners[0]).Y;
        }
    }

    [Fact]
    public void A_notice_may_come_inside_a_level_which_then_goes_on()
    {
        using var game = new PlayedGame(m_folder.Path, features: ["town_notices"]);
        // The limits allow one notice a day and one a session, so the count checked below can
        // reach exactly 1.
        GameSettings.Get<AdsConfig>().SetJsonToConfig("interstitial_data_version2", """
            {
              "interstitial_limit_day": 1, "interstitial_limit_session": 1, "global_interstitial_ad_cooldown": { "id": "global", "cooldown": 0 },
              "in_level_interstitial_cooldown_list": [{ "id": "inside", "trigger": { "show_placement": "InsideLevel" } }]
            }
            """);
        game.WaitForMenu();
        game.StartLevel();
        var notices = game.Container.Resolve<NoAdsStorageModel>().Data;
        for (var step = 0; step < 20 && notices.InterstitialShowCount == 0; step++)
        {
            // Any screen other than the level is taken for a notice in the way, and Escape leaves
            // it; right letters go on until the notice has been counted, or until 20 steps are
            // spent.
            if (game.ScreenName == "level") game.TapRightLetter();
            else game.Press(Key.Escape);
            game.Wait(1);
        }
        Assert.Equal(1, notices.InterstitialShowCount);
        game.WaitForScreen("level");
        game.SolveLevel();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_comes_back_to_the_window_may_be_met_by_a_notice()
    {
        using var game = new PlayedGame(m_folder.Path, features: ["town_notices"]);
        GameSettings.Get<ApplovinAdConfig>().OpenAppAdsEnabled = true;
        game.WaitForMenu();
        game.Wait(60);
        game.Host.SetPaused(true);
        game.Wait(30);
        game.Host.SetPaused(false);
        // No screen has a name while the notice covers the game, so null is the sign that it came.
        game.WaitUntil(() => game.ScreenName is null, "for a notice");
        game.Wait(6);
        game.Press(Key.Return);
        game.WaitForMenu();
        game.StartLevel();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_subscription_can_be_had_at_the_first_start()
    {
        // The handler is added before the game is constructed, so that the flag is set while the
        // container is being filled and not after it.
        ProjectContext.Installing += static _ => GameSettings.Get<InAppPurchaseConfig>().m_bindSubscriptionWaiter = true;
        // The block disposes of the first game before the second one opens the same folder.
        using (var game = new PlayedGame(m_folder.Path))
        {
            foreach (var page in game.WaitFor<SubscriptionPanel>().m_windows) game.Tap(page.m_mainButton.Node);
            AbstractUiPanel? checkout = null;
            game.WaitUntil(() => (checkout = Scene.FindAll<AbstractUiPanel>().Find(panel => panel.Name == "Checkout")) is not null, "for the store");
            game.Tap(checkout!.Node.FindBelow<Button>()!.Node);
            game.WaitForMenu();
            Assert.True(game.Container.Resolve<PurchasesDataModel>().Data.HasSubscription);
            Assert.Empty(game.Errors);
        }
        // The game was killed: the store sells it only once.
        using var later = new PlayedGame(m_folder.Path);
        later.WaitForMenu();
        Assert.True(later.Container.Resolve<NoAdsProvider>().IsNoAds());
    }

    [Fact]
    public void A_survey_invites_from_the_menu_and_thanks_with_hints()
    {
        using var game = new PlayedGame(m_folder.Path);
        // The changed server wraps the game's own, so it can be put in only after the game is
        // constructed, and it must be there before the test waits for the survey.
        WebCall.Handler = new ChangedServer(game.Server)
        {
            Changes = new()
            {
                ["survey_remote_data"] = static surveys => surveys.AsArray().Add(JsonNode.Parse("""
                    {
                      "SurveyId": "owls", "SurveyLink": "https://example.org/owls", "StartTime": "01/01/2020 00:00:00", "EndTime": "01/01/2120 00:00:00", "HintsCount": 2,
                      "TitleText": [{ "Language": "English", "Text": "Owls" }]
                    }
                    """)),
            },
        };
        game.Tap(game.WaitFor<SurveyPanel>().m_surveyButton.Node);
        Assert.Equal(["https://example.org/owls"], ((ScriptedOpener)game.Host.Platform.Opener).Opened);
        game.Tap(game.WaitFor<RewardPanel>().m_rewardGiftWidget.m_openButton.Node);
        game.WaitForMenu();
        // Two hints come from the survey's HintsCount, on top of the one the player had.
        Assert.Equal(3, game.Container.Resolve<HintStorageModel>().Data.HintCount);
        game.StartLevel();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void An_experiment_keeps_its_players_in_their_groups()
    {
        var hints = 0;
        for (var start = 0; start < 2; start++)
        {
            using var game = new PlayedGame(m_folder.Path);
            WebCall.Handler = new ChangedServer(game.Server)
            {
                Rules = new() { ["start_hint_count"] = """[{ "key": "more-hints", "variations": [4, 7], "meta": [{ "name": "few" }, { "name": "many" }] }]""" },
            };
            game.WaitForMenu();
            var group = game.Container.Resolve<HintConfig>().m_startHintCount;
            Assert.Contains(group, (int[])[4, 7]);
            if (start == 0) hints = group;
            // The first start draws 4 or 7 and keeps it in hints. If it was 7, the second start
            // must again be configured with 7 and still hold 7 hints, not 4 and not 14.
            Assert.Equal((hints, hints), (group, game.Container.Resolve<HintStorageModel>().Data.HintCount));
            game.Quit();
            Assert.Empty(game.Errors);
        }
    }
}
