/*
 * Checks buying against a scripted store: orders that repeat, fail, are deferred or come late, and
 * what the shop, prices, rates and buyer groups make of them. A test starts a purchase with Buy or
 * BuyInShop, and the store's part is played with Deliver or by calling the listener itself. Buy
 * writes success and failure alike into m_answers, as the product's id or the reason, so the list
 * shows the answers in their order. Changes needed before the game starts go through prepare.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.Shop;

public sealed class PurchaseTests
{
    const string Small = "zarnock.hints_small", Large = "zarnock.hints_large", NoAds = "zarnock.no_ads";

    readonly List<string> m_answers = [];

    [Fact]
    public void A_paid_order_is_granted_once_and_confirmed_each_time_it_comes()
    {
        using var game = new TradingGame();
        // The price of 10 euros at a rate of 2 is reported as 5. The store's price replaces the
        // caller's "mine", while "pack" is passed through.
        game.Get<CurrencyRatesData>().Rates["EUR"] = 2;
        Buy(game, Small, new() { ["type"] = "pack", ["price"] = "mine" });
        game.Store.Deliver(Small, "a");
        Buy(game, Small);
        // The transaction is the same as before, so this purchase is answered as already granted
        // and adds no completed event, yet it is confirmed again.
        game.Store.Deliver(Small, "a");

        Assert.Equal([Small, "AlreadyGranted"], m_answers);
        Assert.Equal(["a", "a"], game.Store.Confirmations);
        Assert.Equal(["10"], game.Events.Get("inapp_purchase_completed", "price"));
        Assert.Equal(["pack"], game.Events.Get("inapp_purchase_completed", "type"));
        Assert.Equal([5m], game.Events.Get("inapp_purchase", "value"));
    }

    [Fact]
    public void A_store_that_the_start_left_alone_is_connected_by_the_first_purchase_that_is_tried()
    {
        using var game = new TradingGame(prepare: (_, _) => GameSettings.Get<InAppPurchaseConfig>().m_bindInitWaiter = false);
        // This purchase is turned down but sets the connection going, so only the second one can
        // reach the store.
        Buy(game, Small);
        game.Game.Until(() => game.Get<InAppManager>().IsInitialized);
        Buy(game, Small);
        game.Store.Deliver(Small, "a");
        Assert.Equal(["Purchasing is not initialized", Small], m_answers);
    }

    [Fact]
    public void A_paid_order_is_confirmed_though_whoever_asked_for_it_fails()
    {
        using var game = new TradingGame();
        // The success callback throws, to show that the confirmation does not hang on it.
        game.Get<InAppManager>().TryPurchaseProduct(Small, "shop", _ => throw new InvalidOperationException("no room"), (_, _) => { }).Forget();
        game.Store.Deliver(Small, "a");
        Assert.Equal(["a"], game.Store.Confirmations);
    }

    [Fact]
    public void An_order_that_nobody_waits_for_any_more_becomes_a_gift_once()
    {
        using var game = new TradingGame();
        game.Store.Deliver(Small, "a");
        game.Store.Deliver(Small, "a");
        var bought = game.Get<InAppShopProvider>().GetAllShopProducts().Single(product => product.ProductInfo.AndroidId == Small).GetRewards();
        Assert.NotEmpty(bought);
        Assert.Equal(bought, game.Get<RewardModuleStorageModel>().Data.RewardDataList);
        Assert.Equal(["a", "a"], game.Store.Confirmations);
    }

    [Fact]
    public void An_order_of_what_an_event_sells_waits_for_the_event()
    {
        using var game = new TradingGame();
        // The product is kept as unclaimed, once for two deliveries of one transaction, and no
        // reward is stored for it meanwhile.
        game.Store.Deliver("zarnock.sweets", "a");
        game.Store.Deliver("zarnock.sweets", "a");
        Assert.Equal(["zarnock.sweets"], game.Get<PurchasesDataModel>().Data.UnclaimedProducts);
        Assert.Empty(game.Get<RewardModuleStorageModel>().Data.RewardDataList);
    }

    [Fact]
    public void An_old_order_that_comes_during_a_purchase_does_not_answer_it()
    {
        using var game = new TradingGame();
        Buy(game, Large);
        // The purchase of Large stays open through this delivery, which is why the next one is
        // told to wait. Once Large has failed, a new purchase gets as far as its own check. Only
        // the store's failure makes a failed event.
        game.Store.Deliver(Small, "old");
        Buy(game, Small);
        game.Store.Listener.OnPurchaseFailed(game.Store.Order(Large, state: OrderState.Failed) with { FailureReason = PurchaseFailureReason.PaymentDeclined });
        Buy(game, "nothing");

        Assert.Equal(["Please wait, purchase in progress", "PaymentDeclined", "Processor for nothing was not set!"], m_answers);
        Assert.Equal(["PaymentDeclined"], game.Events.Get("inapp_purchase_failed", "fail_reason"));
    }

    [Fact]
    public void A_deferred_purchase_gives_the_screen_back_and_is_answered_when_it_is_approved()
    {
        using var game = new TradingGame();
        Buy(game, Small);
        game.Play(1);
        Assert.True(game.Get<UIManager>().IsShow<LoadingPanel>());
        // A deferral of another product must leave the loading panel up. The one for the product
        // being bought takes it down, and the answer still waits for the delivery.
        game.Store.Listener.OnPurchaseDeferred(game.Store.Order(Large, state: OrderState.Deferred));
        game.Play(1);
        Assert.True(game.Get<UIManager>().IsShow<LoadingPanel>());
        game.Store.Listener.OnPurchaseDeferred(game.Store.Order(Small, state: OrderState.Deferred));
        game.Play(1);
        Assert.False(game.Get<UIManager>().IsShow<LoadingPanel>());
        Assert.Empty(m_answers);

        game.Store.Deliver(Small, "a");
        Assert.Equal([Small], m_answers);
    }

    [Fact]
    public void A_confirmation_that_fails_is_tried_ten_more_times()
    {
        using var game = new TradingGame();
        game.Store.RefusesConfirmations = true;
        game.Store.Deliver(Small, "a");
        // The first try and two more fit into 7 seconds. By 40 seconds all ten repeats are done,
        // which makes 11.
        game.Play(7);
        Assert.Equal(3, game.Store.Confirmations.Count);
        game.Play(33);
        Assert.Equal(11, game.Store.Confirmations.Count);
    }

    [Fact]
    public void The_ledger_keeps_the_newest_orders()
    {
        using var game = new TradingGame();
        for (var i = 0; i < 130; i++) game.Store.Deliver(Small, $"{i}");
        // Of the transactions 0 to 129 the two oldest are dropped and 128 remain, oldest first.
        Assert.Equal(Enumerable.Range(2, 128).Select(i => $"{i}"), game.Get<PurchasesDataModel>().Data.GrantedTransactionIds);
    }

    [Fact]
    public void What_is_owned_for_good_is_back_after_a_new_installation()
    {
        // Only the id is stored here, since the store has no products yet; the order is made from
        // it when purchases are fetched.
        using var game = new TradingGame(prepare: (game, _) => game.Store.Owned.Add(NoAds));
        game.Store.FetchPurchases();

        Assert.True(game.Get<INoAdsProcessor>().NoAds);
        Assert.Equal(["auto_restore"], game.Events.Get("inapp_purchase_restored", "screen_name"));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_subscription_ends_advertisements_only_if_it_runs(bool isSubscribed)
    {
        using var game = new TradingGame();
        game.Store.Listener.OnPurchasePending(game.Store.Order("zarnock.subscription", "a") with { Subscription = new("zarnock.subscription", isSubscribed) });
        Assert.Equal(isSubscribed, game.Get<INoAdsProcessor>().NoAds);
    }

    [Fact]
    public void A_closed_store_keeps_nobody_out_of_the_game_and_is_asked_again_at_the_next_purchase()
    {
        using var game = new TradingGame(prepare: (game, _) => game.Store.IsOpen = false);
        var manager = game.Get<InAppManager>();
        // With no product from the store the given price serves, with a dollar sign unless told
        // otherwise. The connection made by the next purchase brings the store's 10 euros, written
        // with a point where the store's own text has a comma.
        Assert.Equal(("$1.99", "1.99"), (manager.GetPrice(Small, "1.99"), manager.GetPrice(Small, "1.99", withCurrency: false)));

        game.Store.IsOpen = true;
        Buy(game, Small);
        Assert.Equal(["Purchasing is not initialized"], m_answers);
        Assert.Equal("10.00 €", manager.GetPrice(Small, "1.99"));
    }

    [Fact]
    public void Rates_come_from_the_first_service_that_answers_however_late()
    {
        using var game = new TradingGame();
        var (config, rates) = (game.Get<InAppPurchaseConfig>(), new CurrencyRatesData());
        // The address put first gives no answer, so success depends on moving on to the second.
        // The rates are a fresh object, so nothing the game has loaded can pass for the result.
        config.m_currencyUrls = ["https://nowhere.invalid/", config.m_currencyUrls[0]];
        game.Game.Server.IsOnline = false;
        Assert.False(game.Game.Get(() => new CurrencyLoader(config, rates).LoadRates()));

        // The plain loader gives up offline; this one keeps on through 5 offline seconds and ends
        // once the server is back.
        var loading = new CurrencyLoaderBackground(config, rates).LoadRates(TestContext.Current.CancellationToken);
        game.Play(5);
        game.Game.Server.IsOnline = true;
        Assert.True(game.Game.Get(() => loading));
        Assert.Equal(1, rates.Rates["USD"]);
    }

    [Fact]
    public void The_shop_gives_what_was_paid_for_and_the_support_desk_is_told_of_it()
    {
        using var game = new TradingGame();
        var hints = game.Get<HintStorageModel>().Data.HintCount;
        BuyInShop(game, "iap_hints_small");

        Assert.Equal(hints + 2, game.Get<HintStorageModel>().Data.HintCount);
        // The text is compared up to the minute, as the seconds depend on the frames run before.
        // Its price is the product's own 0.99, not the store's 10.
        Assert.StartsWith("No Ads: False\nProductId: iap_hints_small, Price: 0.99, Data: 06/03/2024 12:00:",
            game.Game.Container.Create<UserInfoCreator>().CreateUserCustomFields()[GameSettings.Get<UserInfoConfig>().Purchases]);
    }

    [Fact]
    public void A_buyer_sinks_by_a_group_for_each_quiet_period_but_never_below_the_first()
    {
        using var game = new TradingGame();
        game.Get<UserSegmentationConfig>().PurchasingActivitySegmentData = [new() { DaysActivityDuration = 10, GroupData = [new(0, 0), new(1, 1), new(4, 3)] }];
        var segment = game.Get<IUserSegmentationModule>().GetUserSegment(SegmentationType.PurchaseActivity)!;
        Assert.Equal(0, segment.GetGroup(SegmentationPlacement.Default));

        BuyInShop(game, "iap_hints_large");
        // Counted from the purchase these are days 0, 9, 11, 20, 21 and 121. The group sinks by
        // one at a time, through 3 and 2 that GroupData does not list, and stops at 1, since 0 is
        // for a player without a purchase.
        Assert.Equal([4, 4, 3, 3, 2, 1], new[] { 0, 9, 2, 9, 1, 100 }.Select(days =>
        {
            game.Skip(TimeSpan.FromDays(days));
            return segment.GetGroup(SegmentationPlacement.Default);
        }));
    }

    [Fact]
    public void The_free_product_is_due_again_after_a_day()
    {
        using var game = new TradingGame();
        var shop = game.Get<InAppShopController>();
        Assert.True(shop.HasAdProductAvailableNotify());
        shop.PurchaseProduct(shop.GetFreeProduct(), "shop", null).Forget();
        game.Skip(TimeSpan.FromMinutes(1439));
        Assert.False(shop.HasAdProductAvailableNotify());
        game.Skip(TimeSpan.FromMinutes(1));
        Assert.True(shop.HasAdProductAvailableNotify());
    }

    /// <summary>
    /// The price is divided by what the sale leaves and rounded up to a whole amount: 0.99 / 0.5 is
    /// 1.98 and gives 2.00, and 12.99 / 0.7 is about 18.56 and gives 19,00. At 100 percent the
    /// price stays as it is. Null comes of 0 percent, of text without a number and of a price with
    /// two kinds of separators.
    /// </summary>
    [Theory]
    [InlineData("$0.99", 50, "$2.00")]
    [InlineData("12,99 €", 30, "19,00 €")]
    [InlineData("¥120", 40, "¥200")]
    [InlineData("$3.00", 100, "$3.00")]
    [InlineData("1.234,56 ₽", 50, null)]
    [InlineData("free", 50, null)]
    [InlineData("$0.99", 0, null)]
    public void The_price_before_a_sale_is_written_like_the_stores_own(string price, float percents, string? before) =>
        Assert.Equal(before, SaleInfo.ParsePriceRoundUp(price, percents).PriceBeforeSale);

    /// <summary>
    /// The id serves as the transaction too, so buying the same id twice in one game would repeat
    /// an order already granted. The wait ends when the history holds a purchase.
    /// </summary>
    static void BuyInShop(TradingGame game, string id)
    {
        var shop = game.Get<InAppShopController>();
        var product = shop.GetProduct(id)!;
        shop.PurchaseProduct(product, "shop", null).Forget();
        game.Store.Deliver(product.ProductInfo.AndroidId, id);
        game.Game.Until(game.Get<UserPurchaseHistoryProvider>().HasAnyPurchases);
    }

    void Buy(TradingGame game, string id, Dictionary<string, object?>? parameters = null) =>
        game.Get<InAppManager>().TryPurchaseProduct(id, "shop", product => m_answers.Add(product.Id), (_, reason) => m_answers.Add(reason), parameters).Forget();
}
