using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class OfferTests : IDisposable
{
    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    static int Hints(PlayedGame game) => game.Container.Resolve<HintStorageModel>().Data.HintCount;

    static int Tickets(PlayedGame game) => game.Container.Resolve<ISkipItsCounter>().SkipItsCountReactive.CurrentValue;

    static void Quit(PlayedGame game)
    {
        game.Quit();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Tickets_come_to_a_seasoned_player_pay_for_hints_and_become_hints_when_they_are_switched_off()
    {
        string[] tickets = ["skip_it_remote_data"];
        using (var game = BoosterTests.Before(50, m_folder.Path, tickets))
        {
            Assert.Equal(0, Tickets(game));
            game.Container.Resolve<HintStorageModel>().Data.HintCount = 0;
            game.Container.Resolve<HintStorageModel>().Save();
            Quit(game);
        }
        using (var game = new PlayedGame(m_folder.Path, features: tickets))
        {
            game.WaitForMenu();
            game.StartLevel();
            foreach (var left in (int[])[3, 2])
            {
                game.TapHint();
                game.Wait(1);
                // The first is free. Later, Enter alone would lead back.
                foreach (var key in left == 3 ? (Key[])[Key.Return] : [Key.Tab, Key.Return]) game.Press(key);
                game.WaitForScreen("level");
                Assert.Equal((left, 1), (Tickets(game), Hints(game)));
                game.TapHint();
                game.Tap(game.Field.GetCellControllers().First(cell => !cell.IsCompleted()).Node);
                game.WaitForScreen("level");
            }
            game.TapHint();
            game.Wait(1);
            game.Press(Key.Escape);
            game.WaitForScreen("level");
            Assert.Equal((2, 0), (Tickets(game), Hints(game)));
            Assert.Equal(1, game.Container.Resolve<SkipItsCustomAttributesProvider>().GetSkipItsCustomAttributes()["skipit_total_spend_last_3_days"]);

            var offer = game.WaitFor<InAppHintOfferButtonWidget>();
            Assert.Equal("Take", PlayedGame.Read(offer.m_priceText));
            game.Tap(offer.Node);
            game.Wait(1);
            game.Press(Key.Return);
            game.Wait(4);
            Assert.Equal((7, false), (Tickets(game), offer.Node.ActiveSelf));

            game.Container.Resolve<SkipItConfig>().RemoteData.Enabled = false;
            game.SolveLevel();
            game.Tap(PlayedGame.Find<EndlessWinPanel>()!.m_aDefaultNextButton.Node);
            game.WaitUntil(() => PlayedGame.Find<SkipItsRollBackPanel>()?.m_okButtonWidget.IsWithinReach() == true, "for the exchange");
            Assert.Equal((0, 7), (Tickets(game), Hints(game)));
            game.Press(Key.Escape);
            game.WaitForMenu();
            Assert.Empty(game.Errors);
        }
    }

    [Fact]
    public void Who_has_done_with_notices_has_hints_without_a_ticket_for_as_long_as_help_is_free()
    {
        using var game = BoosterTests.Before(50, m_folder.Path, ["town_notices"]);
        var tickets = game.Container.Resolve<SkipItConfig>().RemoteData;
        (tickets.Enabled, tickets.PlacementsData) = (true, [new() { PlacementType = SkipItPlacementType.BuyHintOnLevel, SkipItsCount = 1 }]);
        GameSettings.Get<NoAdsRemoteConfig>().FreeHelpPerDay = 1;
        var hints = game.Container.Resolve<HintStorageModel>().Data;
        hints.HintCount = 0;
        game.StartLevel();
        game.Container.Resolve<ImpulsiveRewardedCore>().DebugActivateBonus(EImpulsiveRewardedBonusType.HighlightCells);
        game.Wait(1);
        Assert.Equal("notice", Sign());
        game.Container.Resolve<NoAdsProcessor>().Grant();
        Assert.Equal(("gift", "+"), (Sign(), PlayedGame.Find<HintCounterWidget>()!.m_defaultCounterText.RawText.ToString()));

        game.TapHint();
        game.Wait(1);
        Assert.Equal((1, "level", "notice"), (hints.HintCount, game.ScreenName, Sign()));
        game.TapHint();
        game.Tap(game.Field.GetCellControllers().First(cell => !cell.IsCompleted()).Node);
        game.WaitForScreen("level");
        game.TapHint();
        Assert.NotNull(game.WaitFor<HintsRefillBySkipItPanel>());
        Assert.Empty(game.Errors);

        static string? Sign() => PlayedGame.Find<NoticeSign>()!.GetComponent<Image>()!.Sprite?.Name;
    }

    [Fact]
    public void A_double_click_spends_one_free_help_and_brings_up_no_notice()
    {
        using var game = new PlayedGame(m_folder.Path, features: ["town_notices"]);
        game.WaitForMenu();
        GameSettings.Get<NoAdsRemoteConfig>().FreeHelpPerDay = 2;
        game.Container.Resolve<NoAdsProcessor>().Grant();
        var (ads, had) = (game.Container.Resolve<IAdsModule>().RewardedAdsModule, new List<int>());
        foreach (var pause in (double[])[0.1, 0.5, 0.1, 0.1])
        {
            ads.Watch("sooner", () => had.Add(had.Count)).Forget();
            game.Wait(pause);
        }
        Assert.Equal((2, "menu"), (had.Count, game.ScreenName));
    }

    [Fact]
    public void A_seasoned_player_goes_on_with_a_lost_level_for_a_ticket()
    {
        string[] features = ["skip_it_remote_data", "new_revive_remote_data"];
        using (var game = BoosterTests.Before(50, m_folder.Path, features)) Quit(game);
        using (var game = new PlayedGame(m_folder.Path, features: features))
        {
            game.WaitForMenu();
            AssertCountsWhileTheShopIsOpen(game);
            game.StartLevel();
            // The first is on the house.
            foreach (var left in (int[])[3, 2])
            {
                while (PlayedGame.Find<MistakesFieldCounter>()!.CurrentCount > 0) game.TapWrongLetter();
                var popup = game.WaitFor<RevivePopup>();
                Assert.Equal(left == 3, popup.m_skipItsCounterWidget.ShopRequestPlacement == SkipItsConstants.FirstSkipItRevivePopupId);
                game.Tap(popup.m_skipItReviveButton.Node);
                game.WaitForScreen("level");
                Assert.Equal((left, 1), (Tickets(game), PlayedGame.Find<MistakesFieldCounter>()!.CurrentCount));
            }
            Assert.Empty(game.Errors);
        }

        // The shop has a counter of its own, to which the ticket then flies.
        static void AssertCountsWhileTheShopIsOpen(PlayedGame game)
        {
            var counter = PlayedGame.Find<SkipItsCounterWidget>()!;
            game.Container.Resolve<RewardGiver>().Give([new() { RewardType = RewardType.SkipIt, Value = 1 }]);
            game.Wait(0.3);
            game.Container.Resolve<UIManager>().ShowPanel<InAppHintShopPanel>();
            game.Wait(5);
            game.Press(Key.Escape);
            game.WaitForMenu();
            Assert.Equal("4", counter.m_counterSource.RawText.ToString());
            game.Container.Resolve<ISkipItsCounter>().TrySpendSkipItsCount(1, ignoreFreeSkipIt: true);
        }
    }

    [Fact]
    public void A_bonus_after_a_mistake_stays_with_its_level_and_the_next_has_to_wait()
    {
        using var game = BoosterTests.Before(34, m_folder.Path, ["impulsive_rw_remote_data"]);
        game.StartLevel();
        game.TapWrongLetter();
        game.Wait(1);
        game.Tap(PlayedGame.Find<ImpulsiveRewardedBonusWidget>()!.Node);
        game.Wait(1);
        Assert.Null(PlayedGame.Find<ImpulsiveRewardedBonusWidget>());
        Assert.Equal((4, 3), Mistakes());

        game.Press(Key.Escape);
        game.WaitForMenu();
        game.StartLevel();
        Assert.Equal((4, 3), Mistakes());
        game.SolveLevel();
        game.GoOn();

        game.StartLevel();
        game.TapWrongLetter();
        game.Wait(1);
        Assert.Null(PlayedGame.Find<ImpulsiveRewardedBonusWidget>());
        game.Container.Resolve<ImpulsiveRewardedCore>().DebugClearCooldowns();
        game.TapWrongLetter();
        game.Wait(14);
        game.Host.SetPaused(true);
        game.Wait(5);
        game.Host.SetPaused(false);
        Assert.NotNull(PlayedGame.Find<ImpulsiveRewardedBonusWidget>());
        game.Wait(2);
        Assert.Null(PlayedGame.Find<ImpulsiveRewardedBonusWidget>());
        Assert.Equal((3, 1), Mistakes());
        Assert.Empty(game.Errors);

        static (int Allowed, int Left) Mistakes() => PlayedGame.Find<MistakesFieldCounter>() is { } counter ? (counter.MaxCount, counter.CurrentCount) : default;
    }

    [Fact]
    public void A_bonus_outlives_the_end_of_the_game_while_its_lost_level_waits_for_an_answer()
    {
        string[] features = ["impulsive_rw_remote_data"];
        using (var game = BoosterTests.Before(34, m_folder.Path, features))
        {
            game.StartLevel();
            game.TapWrongLetter();
            game.Wait(1);
            game.Tap(PlayedGame.Find<ImpulsiveRewardedBonusWidget>()!.Node);
            game.Wait(1);
            game.LoseLevel();
            game.Wait(1);
            Quit(game);
        }
        using (var game = new PlayedGame(m_folder.Path, features: features))
        {
            game.WaitForMenu();
            game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
            game.WaitForScreen("lost");
            game.Revive();
            Assert.Equal((4, 1), (PlayedGame.Find<MistakesFieldCounter>()!.MaxCount, PlayedGame.Find<MistakesFieldCounter>()!.CurrentCount));
            Assert.Empty(game.Errors);
        }
    }

    [Fact]
    public void The_lines_of_a_bonus_do_not_tell_the_number_of_a_covered_cell()
    {
        using var game = BoosterTests.Before(34, m_folder.Path);
        game.StartLevel();
        var twins = game.Field.GetCellControllers().FindAll(cell => cell.IsSelectable()).GroupBy(cell => cell.Data.EncryptedSymbolData!.Index).First(cells => cells.Count() > 1)
            .ToArray();
        twins[0].OnCellClick();
        twins[0].IsHideCellIndex = true;
        game.Container.Resolve<ImpulsiveRewardedCore>().DebugActivateBonus(EImpulsiveRewardedBonusType.HighlightCells);
        game.Wait(1);
        game.Tap(PlayedGame.Find<ImpulsiveRewardedBonusWidget>()!.Node);
        game.Wait(3);
        Assert.Equal(0, twins[1].m_cellSecondarySelectorController.CanvasGroup.Alpha);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_types_while_the_lines_of_a_bonus_fly_sees_only_the_numbers_of_the_next_cell()
    {
        using var game = BoosterTests.Before(34, m_folder.Path);
        game.StartLevel();
        game.Container.Resolve<ImpulsiveRewardedCore>().DebugActivateBonus(EImpulsiveRewardedBonusType.HighlightCells);
        game.Wait(1);
        game.Tap(PlayedGame.Find<ImpulsiveRewardedBonusWidget>()!.Node);
        game.Wait(1);
        game.PressRightLetter();
        game.Wait(1);
        var number = game.Field.PrimarySelectedCell!.Data.EncryptedSymbolData!.Index;
        Assert.All(game.Field.GetCellControllers().Where(cell => cell.m_cellSecondarySelectorController.CanvasGroup.Alpha > 0),
            cell => Assert.Equal(number, cell.Data.EncryptedSymbolData?.Index));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_chain_that_can_not_be_shown_is_not_brought_up_at_every_return_to_the_menu()
    {
        using var game = BoosterTests.Before(39, m_folder.Path);
        ChainOfferRewardParams tickets = new() { Rewards = [new() { RewardType = RewardType.SkipIt, Value = 1 }] };
        game.Container.Resolve<ChainOffersConfig>().RemoteData =
            new() { IsEnabled = true, Offers = [new() { OfferId = "tickets", DurationHours = 2, ReshowMinutes = 60, OfferParams = [tickets] }] };
        game.Container.Resolve<ChainOffersModule>().StartOfferById("tickets");
        game.Wait(1);
        Assert.Null(PlayedGame.Find<ChainOfferPanel>());
        var trigger = new PopupTriggerSignal(PopupTriggerType.UpdateStack);
        game.Container.Signals.Fire(trigger);
        Assert.Empty(trigger.Popups);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_chain_begins_on_its_day_is_taken_step_by_step_across_starts_and_comes_only_once()
    {
        string[] chains = ["chain_offers_remote_data", "chain_offers_schedule_data"];
        var clock = new ManualClock();
        while (clock.GetUtcNow().DayOfWeek != DayOfWeek.Wednesday || clock.GetUtcNow().Hour != 8) clock.Advance(TimeSpan.FromHours(1));
        using (var game = BoosterTests.Before(39, m_folder.Path, chains, clock)) Quit(game);
        int hints;
        using (var game = new PlayedGame(m_folder.Path, clock: clock, features: chains))
        {
            // Keys that were meant for the menu don't answer what has just covered it.
            game.WaitFor<ChainOfferPanel>();
            game.Press(Key.Return);
            game.Press(Key.Escape);
            hints = TakeStep(game, 0) ? Hints(game) : -1;
            Assert.False(TakeStep(game, 1));
            Quit(game);
        }
        clock.Advance(TimeSpan.FromMinutes(5));
        // What has begun goes on as it was, whatever becomes of the settings.
        using (var game = new PlayedGame(m_folder.Path, clock: clock))
        {
            game.WaitForMenu();
            Assert.True(PlayedGame.Find<ChainOffersButton>()!.m_notifyRoot.ActiveSelf);
            game.Tap(PlayedGame.Find<ChainOffersButton>()!.Node);
            Assert.True(TakeStep(game, 1) && TakeStep(game, 2));
            foreach (var step in (int[])[3, 4])
            {
                clock.Advance(TimeSpan.FromMinutes(30));
                Assert.True(TakeStep(game, step));
            }
            game.WaitForMenu();
            Assert.Null(PlayedGame.Find<ChainOffersButton>());
            Assert.Equal((hints + 6, 8), (Hints(game), game.Container.Resolve<EnergyController>().CurrentEnergyCount));
            Quit(game);
        }
        using (var game = new PlayedGame(m_folder.Path, clock: clock, features: chains))
        {
            game.WaitForMenu();
            game.Wait(2);
            Assert.Null(game.Container.Resolve<ChainOffersModule>().ActiveOffer.CurrentValue);
        }

        static bool TakeStep(PlayedGame game, int index)
        {
            game.WaitUntil(() => PlayedGame.Find<ChainOfferPanel>()?.m_closeButton.IsWithinReach() == true, "for the chain");
            game.Wait(1);
            var button = Scene.FindAll<ChainOfferWidget>()[index].m_button;
            if (!button.Node.ActiveSelf) return false;
            game.Tap(button.Node);
            game.Wait(1);
            return true;
        }
    }
}
