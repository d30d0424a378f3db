using Zarnock.Engine.Assets;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Services;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class StoreTests
{
    [Fact]
    public void The_store_asks_before_it_sells_gives_a_thing_once_a_day_and_remembers_what_lasts_when_the_saves_are_gone()
    {
        using var folder = new TestFolder();
        byte[] book;
        var clock = new ManualClock();
        using (var game = new PlayedGame(folder.Path, clock: clock))
        {
            game.WaitForMenu();
            var hints = game.Container.Resolve<HintStorageModel>().Data;
            var before = hints.HintCount;
            Assert.False(Buy(game, "iap_hints_small", Key.Escape));
            Assert.True(Buy(game, "iap_hints_small", Key.Return));
            var manager = game.Container.Resolve<InAppManager>();
            string? refusal = null;
            manager.TryPurchaseProduct("zarnock.hints_small", "shop", failAction: (_, reason) => refusal = reason).Forget();
            game.Wait(1);
            Assert.Equal((InAppManager.OutOfStock, false), (refusal, manager.IsOutOfStock("zarnock.hints_large")));
            game.WaitForMenu();
            clock.Advance(TimeSpan.FromDays(1));
            Assert.True(Buy(game, "iap_hints_small", Key.Return));
            Assert.Equal(before + 4, hints.HintCount);
            // Setting the clock back gives nothing, and keeps nobody waiting either.
            clock.UtcNow -= TimeSpan.FromDays(400);
            Assert.True(manager.IsOutOfStock("zarnock.hints_small"));
            clock.Advance(TimeSpan.FromDays(1));
            Assert.False(manager.IsOutOfStock("zarnock.hints_small"));
            // Another thing that is had doesn't bring it back.
            foreach (var thing in (string[])["iap_hints_small", "iap_hints_large"]) Assert.True(Buy(game, thing, Key.Return));
            Assert.True(manager.IsOutOfStock("zarnock.hints_small"));
            Assert.True(Buy(game, "iap_no_ads", Key.Return));
            Assert.Empty(game.Errors);
            book = File.ReadAllBytes(LocalServices.LocalStore.BookPath);
        }

        using var anew = new TestFolder();
        SafeFile.Write(LocalServices.LocalStore.BookPath, book);
        using var installed = new PlayedGame(anew.Path);
        installed.WaitForMenu();
        Assert.True(installed.Container.Resolve<INoAdsProcessor>().NoAds);
    }

    [Fact]
    public void The_shop_hands_out_its_free_hint_once_and_sells_quiet_and_packs()
    {
        using var folder = new TestFolder();
        using var game = PlayedGame.AtLevel(42, folder.Path, features: ["town_notices", "vip_subscription_offer_remote_data"]);
        GameSettings.Get<NoAdsRemoteConfig>().NoAdsSwitcherShowLevel = 0;
        var hints = game.Container.Resolve<HintStorageModel>().Data;
        var before = hints.HintCount;
        game.Tap(PlayedGame.Find<FooterInAppHintShopButtonWidget>()!.Node);

        var free = game.WaitFor<IapFreeProductWidget>();
        game.Tap(free.m_buyButton.Node);
        game.Wait(2.5);
        Assert.False(free.m_buyButton.Node.ActiveSelf);
        Assert.Equal("23:59:57", free.m_cooldownWidget.m_timerText.RawText.ToString());

        // Quiet for some days is of no use to who has it for good.
        var pass = PlayedGame.Find<IapVipSubscriptionProductWidget>()!;
        foreach (var product in (IapBaseShopProductWidget[])[PlayedGame.Find<IapNoAdsProductWidget>()!, PlayedGame.Find<IapShopProductWidget>()!])
        {
            game.Tap(product.m_buyButton.Node);
            game.Wait(1);
            game.Press(Key.Return);
            game.WaitUntil(() => product.IsDestroyed, "for the card to go");
            Assert.True(pass.IsDestroyed);
        }
        game.WaitForMenu();
        Assert.Equal((before + 3, true), (hints.HintCount, game.Container.Resolve<NoAdsProvider>().IsNoAds()));

        game.Tap(PlayedGame.Find<FooterInAppHintShopButtonWidget>()!.Node);
        var pack = game.WaitFor<IapShopProductWidget>();
        Assert.False(pack.m_buyButton.Interactable);
        ((ManualClock)game.Host.Time.Clock).UtcNow += TimeSpan.FromHours(14);
        game.Wait(0.1);
        Assert.True(pack.m_buyButton.Interactable);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_notice_earns_lives_only_when_it_was_looked_at_to_its_end()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path, features: ["town_notices", "ad_cooldown_value_rewards_video_cooldown"]);
        game.WaitForMenu();
        var lives = game.Container.Resolve<EnergyController>();
        lives.RemoveLife(5, updateView: true);
        game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);

        foreach (var (seconds, earned) in ((int, int)[])[(2, 0), (5, 1)])
        {
            game.Tap(game.WaitFor<RewardedPurchaseButtonWidget>().Node);
            game.Wait(seconds);
            game.Press(Key.Escape);
            game.Wait(1);
            Assert.Equal(earned, lives.CurrentEnergyCount);
        }
        game.WaitForScreen("level");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_player_who_is_stuck_without_hints_is_offered_some_for_less()
    {
        using var folder = new TestFolder();
        using var game = PlayedGame.AtLevel(4, folder.Path);
        var rules = GameSettings.Get<InAppHintPromotionConfig>();
        (rules.PromotionLevelAvailable, rules.PromotionDuration) = (0, 20);
        game.StartLevel();
        game.Wait(26);
        Assert.Null(PlayedGame.Find<InAppHintOfferButtonWidget>());

        game.TapRightLetter();
        var hints = PlayedGame.Find<HintController>()!;
        hints.AddHintsCount(-hints.GetCurrentHintCount());
        var offer = game.WaitFor<InAppHintOfferButtonWidget>();
        Assert.Equal("iap_hints_medium", offer.Product?.Id);
        game.TapWrongLetter();
        game.WaitUntil(() => offer.Product?.Id == "iap_hints_medium_sale", "for the sale", seconds: 3);
        game.Host.SetPaused(true);
        game.Wait(30);
        game.Host.SetPaused(false);
        game.Wait(1);
        Assert.Equal("iap_hints_medium_sale", offer.Product?.Id);

        game.Tap(offer.Node);
        game.Wait(1);
        game.Press(Key.Return);
        game.Wait(1.5);
        // The hints are still on their way over the board.
        var board = game.BoardText;
        game.PressRightLetter();
        game.Wait(2.5);
        Assert.NotEqual(board, game.BoardText);
        Assert.Equal((5, false), (hints.GetCurrentHintCount(), offer.Node.ActiveSelf));

        hints.AddHintsCount(-5);
        Assert.False(offer.Node.ActiveSelf);
        game.WaitUntil(() => offer.Node.ActiveSelf, "for the usual price");
        Assert.Equal("iap_hints_medium", offer.Product?.Id);

        // Who rests after a win is not stuck.
        var (promotion, shop) = (game.Container.Resolve<InAppHintPromotionStorageModel>().Data, game.Container.Resolve<InAppShopStorageModel>().Data);
        promotion.LastPromotionDateTime = shop.LastPurchaseDateTime = default;
        game.SolveLevel();
        game.Wait(26);
        Assert.Equal(default, promotion.LastPromotionDateTime);
        Assert.Empty(game.Errors);
    }

    static bool? Buy(PlayedGame game, string id, Key answer)
    {
        bool? isBought = null;
        var shop = game.Container.Resolve<InAppShopController>();
        shop.PurchaseProduct(shop.GetProduct(id)!, "shop", result => isBought = result).Forget();
        game.Wait(1);
        Assert.Null(isBought);
        game.Press(answer);
        game.Wait(1);
        game.WaitForMenu();
        return isBought;
    }
}
