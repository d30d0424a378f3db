/*
 * Checks three offers by playing them through: a pass that pays out hints, a subscription
 * explained in pages, and hints promised for allowing tracking. Apart from a plain check of
 * trigger data, the tests start a TradingGame, press the panels' own buttons through Press, and
 * read the result from models, providers or reported events. The pass tests share StartWithPass,
 * whose settings fix the numbers they expect. Skip passes hours without frames, while Play and
 * Press run the frames that panels need.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Shop;

public sealed class OfferTests
{
    [Fact]
    public void A_pass_gives_hints_once_a_day_and_is_offered_again_when_it_has_run_out()
    {
        using var game = StartWithPass();
        var (provider, hints) = (game.Get<VipSubscriptionOfferProvider>(), game.Get<HintStorageModel>().Data);
        var before = hints.HintCount;
        game.Get<VipSubscriptionOffer>().Open("main");
        Press(game, (VipSubscriptionOfferPanel panel) => panel.m_buyButton);
        game.Store.Deliver("pass", "a");
        Press(game, (VipSubscriptionOfferRewardPanel panel) => panel.m_claimButton);
        Assert.Equal((before + 3, true), (hints.HintCount, game.Get<NoAdsProvider>().IsNoAds()));

        // The skips add up, so the rows stand for 11, 12 and 48 hours after the first claim. The
        // next reward is due at 12 hours. At 48 the two days of the pass are over: the reward left
        // unclaimed is gone and the offer may be shown again.
        Assert.Equal([(false, false), (true, false), (false, true)], new[] { 11, 1, 36 }.Select(hours =>
        {
            game.Skip(TimeSpan.FromHours(hours));
            return (provider.IsRewardAvailableForReceive, provider.CanShowOffer);
        }));
    }

    [Fact]
    public void A_pass_gives_as_many_hints_as_it_says()
    {
        using var game = StartWithPass();
        var (provider, hints) = (game.Get<VipSubscriptionOfferProvider>(), game.Get<HintStorageModel>().Data);
        var before = hints.HintCount;
        game.Get<VipSubscriptionOffer>().Open("main");
        Press(game, (VipSubscriptionOfferPanel panel) => panel.m_buyButton);
        var said = game.Get<UIManager>().TryGetPanel<VipSubscriptionOfferPanel>()!.m_hintsCountText.CleanText.ToString();
        game.Store.Deliver("pass", "a");
        Press(game, (VipSubscriptionOfferRewardPanel panel) => panel.m_claimButton);
        // Walks through the whole pass an hour at a time and claims each reward as it falls due.
        // The clock moves in the loop's iterator, so the continue below still passes an hour and
        // the loop comes to its end.
        for (; provider.IsSubscriptionActive; game.Skip(TimeSpan.FromHours(1)))
        {
            if (!provider.IsRewardAvailableForReceive) continue;
            game.Get<UIManager>().ShowPanel<VipSubscriptionOfferRewardPanel>();
            Press(game, (VipSubscriptionOfferRewardPanel panel) => panel.m_claimButton);
        }
        // The spaces around the number keep a total of 6 from being found in a text that says 16.
        Assert.Contains($" {hints.HintCount - before} ", said);
    }

    [Theory, InlineData("marked", true), InlineData("other", false)]
    public void The_pass_interrupts_only_the_levels_that_are_named_and_not_twice(string levelId, bool isOffered)
    {
        using var game = StartWithPass();
        var signals = game.Get<SignalBus>();
        signals.Fire(new LevelEnterSignal(levelId));
        signals.Fire(new InterstitialShowedSignal(EInterstitialShowPlacement.StartLevel, ""));
        for (var i = 0; i < 2; i++)
        {
            signals.Fire(new InterstitialShowedSignal(EInterstitialShowPlacement.InsideLevel, ""));
            game.Play(1);
            // The panel is put away before the next interstitial, so that a missing second event
            // cannot be due to an offer that is still open.
            game.Get<UIManager>().HidePanel<VipSubscriptionOfferPanel>(hideInstant: true);
            game.Play(1);
        }
        Assert.Equal(isOffered ? ["level_interstitial_show"] : [], game.Events.Get("offer_show_popup", "trigger"));
    }

    /// <summary>
    /// Count decides alone when it is set: 51 fails against 50 though it lies within 0 to 99. At -1
    /// the range decides, where -1 leaves an end open and the upper end belongs to the range, so 60
    /// passes for a top of 60.
    /// </summary>
    [Theory]
    [InlineData(50, 0, 99, 51, false)]
    [InlineData(-1, 50, -1, 100, true)]
    [InlineData(-1, 50, 60, 49, false)]
    [InlineData(-1, -1, 60, 60, true)]
    public void A_count_wins_over_a_range_whose_ends_may_be_open(int count, int from, int to, int value, bool holds) =>
        Assert.Equal(holds, new VipSubscriptionOfferTriggerData { Count = count, CountFrom = from, CountTo = to }.CheckCondition(value));

    [Fact]
    public void The_subscription_is_explained_page_by_page_and_the_last_one_sells_it()
    {
        using var game = new TradingGame();
        var start = game.Game.Container.Create<SubscriptionOfferWaiter>().Execute(TestContext.Current.CancellationToken);
        // The third press is the one that starts the purchase, which leaves the waiter unfinished
        // and the loading image on until the store answers.
        for (var page = 0; page < 3; page++) Press(game, (SubscriptionPanel panel) => panel.CurrentWindow.m_mainButton);
        Assert.False(start.IsCompleted);
        var waiting = Scene.FindFirst<SubscriptionLogicWindow>()!.m_loadingImage;
        Assert.True(waiting.ActiveInHierarchy);
        game.Store.Listener.OnPurchaseFailed(game.Store.Order("zarnock.subscription", state: OrderState.Failed));
        game.Game.Until(() => !waiting.ActiveSelf);
        Press(game, (SubscriptionPanel panel) => ((SubscriptionLogicWindow)panel.CurrentWindow).m_closeButton);
        Assert.True(game.Game.Get(() => start));

        // After the refusal the waiter finishes at once at 11 hours and shows the panel again at
        // 12, this time with one press before the order comes.
        game.Skip(TimeSpan.FromHours(11));
        Assert.True(game.Game.Container.Create<SubscriptionOfferWaiter>().Execute(TestContext.Current.CancellationToken).IsCompleted);
        game.Skip(TimeSpan.FromHours(1));
        start = game.Game.Container.Create<SubscriptionOfferWaiter>().Execute(TestContext.Current.CancellationToken);
        Press(game, (SubscriptionPanel panel) => panel.CurrentWindow.m_mainButton);
        game.Store.Listener.OnPurchasePending(game.Store.Order("zarnock.subscription", "a") with { Subscription = new("", true) });
        Assert.True(game.Game.Get(() => start) && game.Get<NoAdsProvider>().IsNoAds());
    }

    [Fact]
    public void Hints_are_promised_for_tracking_after_a_while_and_given_once_it_is_allowed()
    {
        var system = new TrackingQuestion();
        using var game = new TradingGame(prepare: (_, container) =>
        {
            container.Bind<ITrackingAuthorization>().From(system);
            // StartCooldown is in minutes: the popup is not due at the start, but is after the
            // hour skipped below.
            GameSettings.Get<IdfaProjectConfig>().Popup = new() { IsEnable = true, RewardedCount = 4, StartCooldown = 60, Cooldown = 1440 };
        });
        var (provider, hints) = (game.Get<IdfaDataProvider>(), game.Get<HintStorageModel>().Data);
        var before = hints.HintCount;
        Assert.False(provider.CanShowOfferPopup);

        game.Skip(TimeSpan.FromHours(1));
        ShowPopups();
        Press(game, (IdfaPopupPanel panel) => panel.m_allowButton);
        Press(game, (IdfaPopupPanel panel) => panel.m_closeButton);
        ShowPopups();
        Press(game, (IdfaRewardPopupPanel panel) => panel.m_claimButton);
        Assert.Equal((before + 4, false), (hints.HintCount, provider.CanShowRewardPopup));

        void ShowPopups()
        {
            game.Play(1);
            game.Game.Get(async () =>
            {
                await game.Get<IPopupStackObservable>().NotifyObservers();
                // The popups' task is not awaited, so that Get returns and the caller can press
                // the buttons of the popup that came up.
                _ = game.Get<PopupStackManager>().ShowPopups();
                return true;
            });
        }
    }

    /// <summary>
    /// The numbers here carry the pass tests: two days, three hints a claim and one marked level.
    /// The list names an unheard trigger first, and the level test relies on the one after it
    /// working all the same.
    /// </summary>
    static TradingGame StartWithPass() => new(prepare: (_, _) =>
    {
        var config = GameSettings.Get<VipSubscriptionOfferConfig>();
        config.TriggerTypes = [];
        config.SetJsonToConfig("vip_subscription_offer_remote_data", """
            { "is_enabled": true, "level_to_available": 0, "show_delay": 3600, "days_duration": 2, "reward_hint_count": 3, "product_data": { "android_product_id": "pass" },
              "show_in_level_triggers": [{ "type": "Unheard" }, { "type": "InterstitialShowed" }], "level_mode_settings": [{ "level_mode": "Endless", "levels_id": ["marked"] }] }
            """);
    });

    /// <summary>
    /// T comes from the type written at the lambda's parameter. The half second afterwards lets the
    /// click take effect before the test goes on.
    /// </summary>
    static void Press<T>(TradingGame game, Func<T, UIButtonWidget> button) where T : AbstractUiPanel
    {
        game.Game.Until(game.Get<UIManager>().IsShow<T>);
        button(game.Get<UIManager>().TryGetPanel<T>()!).m_targetButton.Click();
        game.Play(0.5);
    }

    /// <summary>The player has said no once, and says yes in the settings.</summary>
    sealed class TrackingQuestion : ITrackingAuthorization
    {
        public TrackingStatus Status { get; private set; } = TrackingStatus.Denied;

        public Task<TrackingStatus> Request() => Task.FromResult(Status);
        public void OpenSettings() => Status = TrackingStatus.Authorized;
    }
}
