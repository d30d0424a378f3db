/*
 * Checks when advertisements are shown, what their callers are told and how their revenue is
 * reported, against a scripted network instead of a real one. Start builds a game whose mediation
 * is m_network and whose limits come from the Interstitials text. Watch asks for a video and
 * writes its callbacks to m_calls, while Interrupts asks for an interstitial, closes it and tells
 * whether it came. Tests move time with Play and Skip, since cooldowns, reloads and bought days
 * depend on it.
 */
using Zarnock.Engine.Platform;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using static Zarnock.Game.Services.EInterstitialShowPlacement;

namespace Zarnock.Game.Tests.Shop;

public sealed class AdsTests
{
    /// <summary>
    /// This is one JSON property without the braces around it, which Start adds. The tests below
    /// count on its numbers: three interstitials a day, a global cooldown of 2, one of 5 after a
    /// video and one of 4 inside a level.
    /// </summary>
    const string Interstitials = """
        "interstitial_data_version2": {
          "interstitial_limit_day": 3, "interstitial_limit_session": -1,
          "global_interstitial_ad_cooldown": { "id": "global", "cooldown": 2 },
          "rewarded_interstitial_ad_cooldown": { "id": "video", "cooldown": 5 },
          "interstitial_cooldown_list": [
            { "id": "next", "trigger": { "show_placement": "NextLevel", "level_mode": "Endless" } },
            { "id": "exit", "behaviour": 1, "trigger": { "show_placement": "FailExitLevel" } },
            { "id": "late", "available_level": 1, "trigger": { "show_placement": "StartLevel" } }],
          "in_level_interstitial_cooldown_list": [{ "id": "inside", "cooldown": 4, "trigger": { "show_placement": "InsideLevel" } }]
        }
        """;

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so the network and the list of
    /// calls start fresh and need no clearing.
    /// </summary>
    readonly ScriptedNetwork m_network = new();
    readonly List<string> m_calls = [];

    /// <summary>
    /// A watched video gives success and then closed, one left early gives closed and then
    /// cancelled, and one that breaks gives only the error text.
    /// </summary>
    [Theory]
    [InlineData("watched", "success closed")]
    [InlineData("left", "closed cancelled")]
    [InlineData("broken", "AdDisplayFailed")]
    public void A_video_tells_how_it_ended_and_makes_room_for_the_next(string end, string calls)
    {
        using var game = Start();
        Watch(game);
        if (end == "broken") m_network.Break();
        else m_network.Close(isWatched: end == "watched");
        Assert.Equal(calls, string.Join(' ', m_calls));

        Watch(game);
        // Asked again at once, nothing is on screen, as the next video still has to load. After a
        // break the test allows 4 for that, otherwise 1.
        Assert.Null(m_network.OnScreen);
        game.Play(end == "broken" ? 4 : 1);
        Watch(game);
        Assert.NotNull(m_network.OnScreen);
    }

    [Fact]
    public void A_caller_that_throws_does_not_end_all_videos()
    {
        using var game = Start();
        // Both callbacks throw, yet a later request must find a video again: the module's state
        // may not depend on its caller behaving well.
        game.Get<IAdsModule>().RewardedAdsModule.TryShowRewardedVideo("hint", "", () => throw new InvalidOperationException(), () => throw new InvalidOperationException());
        m_network.Close();
        game.Play(1);
        Watch(game);
        Assert.NotNull(m_network.OnScreen);
    }

    [Fact]
    public void Of_several_loads_that_wait_only_the_last_is_done()
    {
        using var game = Start();
        var loads = 0;
        var reload = new AdReload(() => loads++, default);
        // Three retries are asked for before time moves. Only one load runs, but the attempts
        // still count to 3.
        for (var i = 0; i < 3; i++) reload.Retry(seconds: 1);
        game.Play(3);
        Assert.Equal((1, 3), (loads, reload.Attempts));
    }

    /// <summary>
    /// At 0.012 against 0.010 the interstitial takes the video's place; at an equal 0.010 the video
    /// stays.
    /// </summary>
    [Theory, InlineData(0.012, AdFormat.Interstitial), InlineData(0.010, AdFormat.Rewarded)]
    public void An_interstitial_that_earns_more_stands_in_for_a_video(decimal interstitial, AdFormat shown)
    {
        using var game = Start();
        game.Get<ApplovinAdConfig>().EnableShowInterInsteadReward = true;
        (game.Get<VideoRewardsComparer>().RewardVideoReward, game.Get<VideoRewardsComparer>().InterstitialAdReward) = (0.010m, interstitial);
        Watch(game);
        Assert.Equal(shown, m_network.OnScreen?.Format);
        m_network.Pay(shown, 0.0123456);
        m_network.Close();

        // The caller is told the same whichever format was shown, so a reward does not depend on
        // the substitution.
        Assert.Equal(["success", "closed"], m_calls);
        Assert.Equal([shown == AdFormat.Interstitial ? 1 : 0], game.Events.Get("ad_impression_rv_show_max", "dynamic_format"));
        var data = game.Get<AnalyticsModel>().Data;
        // The payment of 0.0123456 is kept as 0.01235 in the running total and as 0.0123 for the
        // first reward. It counts as a reward even when an interstitial was shown, so the
        // interstitial value stays at -1.
        Assert.Equal((0.01235m, 0.0123m, -1m), (data.CumulativeRevenue, data.RewardCPM.First, data.InterCPM.First));
    }

    [Fact]
    public void What_cannot_be_loaded_is_asked_for_ever_more_rarely()
    {
        using var game = Start();
        Watch(game);
        m_network.IsEmpty = true;
        // Cleared before closing, so that only loads from the close onwards are counted. Over a
        // span of 13 there are three, as the waits between them grow.
        m_network.Loads.Clear();
        m_network.Close();
        game.Play(2 + 4 + 7);
        Assert.Equal(3, m_network.Loads.Count);

        Watch(game);
        Assert.Equal(["RewardedVideo is not ready"], game.Events.Get("ad_rewarded_fail", "fail_reason"));
        m_network.IsEmpty = false;
        // Retries have not stopped after the failures: once the network has something to offer
        // again, a video becomes available without another request.
        game.Play(2);
        Assert.True(game.Get<IAds>().IsRewardedVideoAvailable);
    }

    [Fact]
    public void A_blacklisted_device_has_its_rewards_without_videos()
    {
        // The entry differs from the device's model in case, a leading space and a trailing
        // carriage return, and still has to match.
        using var game = Start(() => GameSettings.Get<DeviceBlackRemoteConfig>().DeviceBlackList = ["", $" {Device.Current.Model.ToUpperInvariant()}\r"]);
        Watch(game);
        Assert.Equal(["success", "closed"], m_calls);
        Assert.False(m_network.IsInitialized);
    }

    [Fact]
    public void Interstitials_come_only_at_their_moments_and_keep_their_distance()
    {
        using var game = Start();
        // StartLevel is refused although it has an entry. For NextLevel, whose entry names
        // Endless, a MonthlyEvent is refused while SolitaireEndless is let through.
        Assert.False(Interrupts(game, StartLevel));
        Assert.False(Interrupts(game, NextLevel, ELevelMode.MonthlyEvent));
        Assert.True(Interrupts(game, NextLevel, ELevelMode.SolitaireEndless));
        Assert.False(Interrupts(game, NextLevel));
        // The global cooldown has just refused NextLevel, but InsideLevel has its own list and
        // comes anyway. Its own cooldown of 4 then refuses it after 2.
        Assert.True(Interrupts(game, InsideLevel));
        game.Play(2);
        Assert.False(Interrupts(game, InsideLevel));

        Watch(game);
        m_network.Close();
        game.Play(3);
        // Only 3 of the 5 that must follow a video have passed. The further 2 below complete them,
        // so the next refusal comes from the skip alone, which is used up by one request.
        Assert.False(Interrupts(game, NextLevel));
        game.Play(2);
        game.Get<IAdsModule>().InterstitialAdsModule.SetSkipInterstitial(true);
        Assert.False(Interrupts(game, NextLevel));
        Assert.True(Interrupts(game, NextLevel));

        game.Play(3);
        // The global cooldown of 2 is over, but three interstitials have been shown and the daily
        // limit is reached. A day later they come again.
        Assert.False(Interrupts(game, NextLevel));
        game.Skip(TimeSpan.FromDays(1));
        Assert.True(Interrupts(game, NextLevel));
        Assert.Empty(game.Game.Errors);
    }

    [Fact]
    public void The_cover_goes_with_an_interstitial_that_fails()
    {
        using var game = Start();
        game.Get<IAdsModule>().InterstitialAdsModule.ShowInterstitial(FailExitLevel, ELevelMode.DailyTask, () => m_calls.Add("closed"));
        // The advertisement does not appear at once, so the test waits for it before checking that
        // the cover is up. Breaking it must both remove the cover and call the caller back once.
        game.Game.Until(() => m_network.OnScreen is not null);
        Assert.True(game.Get<UIManager>().IsShow<AdsBlindPanel>());
        m_network.Break();
        game.Play(1);
        Assert.Equal(["closed"], m_calls);
        Assert.Null(game.Get<UIManager>().TryGetPanel<AdsBlindPanel>());
    }

    /// <summary>
    /// A segment excludes its lower bound and includes its upper one: 0.5 is still low, 0.5000001
    /// is high. Values outside the segments, such as -1 and 3, give the default.
    /// </summary>
    [Theory, InlineData(-1, "default"), InlineData(0.5, "low"), InlineData(0.5000001, "high"), InlineData(3, "default")]
    public void The_first_interstitial_puts_a_player_in_a_segment(decimal first, string segment)
    {
        using var game = Start();
        game.Get<AdsConfig>().SetJsonToConfig("cpm_segmentation", """[{ "id": "low", "cmp_from": "x", "cmp_to": " 0.5" }, { "id": "high", "cmp_from": "0.5", "cmp_to": "2" }]""");
        game.Get<AnalyticsModel>().Data.InterCPM.First = first;
        Assert.Equal(segment, game.Get<AdModuleDataProvider>().GetSegmentationId());
    }

    [Fact]
    public void Revenue_is_reported_in_the_portions_that_are_asked_for()
    {
        using var game = Start();
        var config = game.Get<ApplovinAdConfig>();
        (config.MaxAdRevenueNAllAdTypes, config.MaxAdNImpressionsWithBannerValues, config.MaxAdNFirstImpressions, config.AdImpressionRoasValueCacheCount) = ([0.5f], [3], [1, 5],
            6);
        m_network.Pay(AdFormat.Banner, 0.4);
        // With the banner this makes eight payments of 0.4. A portion of 0.5 is passed at every
        // second one, giving four reports of 0.8; portions of three impressions give 1.2 twice and
        // leave two over; the cache of six gives 2.4 once.
        for (var i = 0; i < 7; i++) m_network.Pay(AdFormat.Interstitial, 0.4);

        Assert.Equal([0.8m, 0.8m, 0.8m, 0.8m], game.Events.Get("ad_revenue_0_5_all_ad_types", "value"));
        Assert.Equal([1.2m, 1.2m], game.Events.Get("max_ad_3_impressions_with_banner", "value"));
        Assert.Equal([1.6m], game.Events.Get("max_ad_5_first_impressions", "value"));
        Assert.Equal([2.4m], game.Events.Get("ad_impression_roas_value", "af_revenue"));
        Assert.Equal([1d, 2d], game.Events.Get("ad_value_actual_1", "value"));
    }

    [Fact]
    public void Coming_back_is_met_by_an_advertisement_but_not_coming_back_from_one()
    {
        using var game = Start(() => GameSettings.Get<ApplovinAdConfig>().OpenAppAdsEnabled = true);
        var rule = GameSettings.Get<CustomAppOpenSessionAndLevelNumberCondition>();
        (rule.m_appOpenAdsMinSession, rule.m_appOpenAdsCompletedLevels) = (3, 0);
        game.Get<AnalyticsModel>().Data.SessionsCount = 1;
        game.Get<IAds>().StopCooldowns(AdType.AppOpen);
        Watch(game);
        // The game comes back from a pause while the video is on screen, so no opening
        // advertisement may replace it. The same signal after the video has closed does bring one.
        game.Game.Host.PauseChanged.Run(false);
        Assert.Equal(AdFormat.Rewarded, m_network.OnScreen?.Format);
        m_network.Close();
        game.Game.Host.PauseChanged.Run(false);
        Assert.Equal(AdFormat.AppOpen, m_network.OnScreen?.Format);
    }

    [Fact]
    public void A_remote_unit_counts_only_if_it_is_allowed()
    {
        using var game = Start();
        var config = game.Get<AdsConfig>();
        config.SetJsonToConfig("ad_unit_id_data", """{ "banners": { "m_androidKey": "new" }, "inters": { "m_androidKey": "strange" } }""");
        // "strange" is not among the allowed interstitial keys, so the built-in one is used. The
        // banner takes its remote key, and the rewarded unit, absent from the remote data, keeps
        // its own.
        config.AdUnitInterstitialKeys = ["known"];
        var keys = game.Game.Get(game.Get<IApplovinKeysProvider>().GetKeysAsync);
        Assert.Equal(("new", "town.between", "town.asked"), (keys.BannerAdUnitId.GetKey(), keys.InterstitialAdUnitId.GetKey(), keys.RewardedlAdUnitId.GetKey()));
    }

    [Fact]
    public void Bought_days_end_banners_and_interstitials_until_they_run_out()
    {
        using var game = Start(() => GameSettings.Get<NoAdsRemoteConfig>().SetJsonToConfig("no_ads_remote_data", """
            { "enabled": true, "levels_to_show_popup": 0, "interstitials_count_to_show_popup": 2, "show_popup_interstitial_placements": ["NextLevel"],
              "no_ads_subscription_data": { "is_infinity": false, "disable_ads_days_count": 3, "android_product_id": "days" } }
            """));
        var (panels, banner) = (game.Get<UIManager>(), game.Get<IBannerAdsModule>());
        banner.DisplayBanner();
        Assert.False(m_network.IsBannerShown);
        // The banner was refused above until its start time is set to 0.
        game.Get<AdsConfig>().BannesStartTime = 0;
        banner.DisplayBanner();
        Assert.True(m_network.IsBannerShown);

        Interrupts(game, NextLevel);
        game.Play(3);
        // The offer is set to come after two interstitials, so it must not be there after the
        // first.
        Assert.False(panels.IsShow<NoAdsPopupPanel>());
        Interrupts(game, NextLevel);
        game.Play(3);
        panels.TryGetPanel<NoAdsPopupPanel>()!.m_buyButton.m_targetButton.Click();
        game.Store.Deliver("days", "a");
        game.Play(1);
        // The purchase closes the offer, hides the banner and stops interstitials. Videos are no
        // longer shown either, but Watch still gets success and closed, so the reward is not lost.
        Assert.False(panels.IsShow<NoAdsPopupPanel>() || m_network.IsBannerShown || Interrupts(game, NextLevel));
        Watch(game);
        Assert.Null(m_network.OnScreen);
        Assert.Equal(["success", "closed"], m_calls);

        // Three days is the length bought, so interstitials return. The offer must still have been
        // reported just once.
        game.Skip(TimeSpan.FromDays(3));
        Assert.True(Interrupts(game, NextLevel));
        game.Play(1);
        Assert.Equal(["first"], game.Events.Get("offer_show_popup", "reason"));
    }

    /// <summary>
    /// The test's own configure runs after the shared settings are in place, so it can override
    /// them. In the interpolated string the doubled braces give the literal ones that turn the
    /// fragment into a JSON object.
    /// </summary>
    TradingGame Start(Action? configure = null) => new(features: ["town_notices", "ad_cooldown_value_rewards_video_cooldown"], prepare: (_, container) =>
    {
        container.Rebind<IMediationSdk, ScriptedNetwork>().From(m_network);
        GameSettings.Get<AdsConfig>().SetJsonToConfig($"{{{Interstitials}}}");
        configure?.Invoke();
    });

    /// <summary>
    /// The error callback adds its text to m_calls directly, so a failure shows up there in its own
    /// words, such as "AdDisplayFailed".
    /// </summary>
    void Watch(TradingGame game) => game.Get<IAdsModule>().RewardedAdsModule.TryShowRewardedVideo(
        "hint", "rewards_video_cooldown", () => m_calls.Add("success"), () => m_calls.Add("closed"), () => m_calls.Add("cancelled"), m_calls.Add);

    /// <summary>Whether one came. In any case the game has to go on, once.</summary>
    bool Interrupts(TradingGame game, EInterstitialShowPlacement placement, ELevelMode mode = ELevelMode.Endless)
    {
        var closings = 0;
        game.Get<IAdsModule>().InterstitialAdsModule.ShowInterstitial(placement, mode, () => closings++);
        var isShown = m_network.OnScreen is not null;
        // A shown interstitial must be closed before the count is checked, as only then is the
        // callback due; a refused one must have called back already.
        if (isShown) m_network.Close();
        Assert.Equal(1, closings);
        return isShown;
    }
}
