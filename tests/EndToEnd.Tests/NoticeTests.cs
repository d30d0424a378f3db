using Zarnock.Engine.Input;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Excavation;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

public sealed class NoticeTests
{
    [Theory]
    [InlineData(ECostType.Free)]
    [InlineData(ECostType.Ad)]
    public void A_result_is_multiplied_once_whichever_way_is_taken(ECostType way)
    {
        using var player = new EventPlayer(month: 2, day: 3, solved: 49, "event_level_to_available", "event_schedule_data_list_chest");
        player.CloseAll();
        player.Get<RemotePurchaseModuleConfig>().m_items =
            [new()
            {
                Id = "result",
                CostDataList = [.. new[] { ECostType.Free, ECostType.Soft, ECostType.Ad }.Select(type => new PurchaseCostItemData(1, new() { CostType = type, Value = 1 }))],
            }];
        var chest = player.Get<EventsModuleDataProvider>().GetFirstCurrencyEvent()!;
        var flights = new List<(int, int)>();
        player.Game.Container.Signals.Subscribe<EventCurrencyResultAwaiter>(flight => flights.Add((flight.PreparedCount, flight.CollectedCount)));
        var before = chest.GetCurrentCurrencyCount();
        player.Game.StartLevel();
        player.Game.SolveLevel();
        var earned = chest.GetCurrentCurrencyCount() - before;
        player.Game.Wait(2);
        player.Look($"result-{way}");

        var panel = PlayedGame.Find<BaseWinPanel>()!;
        var buttons = panel.m_resultMultiplierWidget.Buttons;
        Assert.Equal([ECostType.Free, ECostType.Ad], buttons.Select(button => button.GetCostType()));
        player.Game.Tap(buttons.Single(button => button.GetCostType() == way).Node);
        panel.m_rewardButton.m_targetButton.Click();
        player.Game.WaitForScreen("level");
        Assert.InRange(earned, 1, 99);
        Assert.Equal([(earned, 3 * earned)], flights);
        Assert.Equal(before + 3 * earned, chest.GetCurrentCurrencyCount());
    }

    [Fact]
    public void Who_is_rid_of_notices_has_the_multiplied_result_by_Next_alone()
    {
        using var player = new EventPlayer(month: 2, day: 3, solved: 49, "event_level_to_available", "event_schedule_data_list_chest", "purchase_module_items_data");
        player.CloseAll();
        player.Get<NoAdsProcessor>().Grant();
        var chest = player.Get<EventsModuleDataProvider>().GetFirstCurrencyEvent()!;
        var before = chest.GetCurrentCurrencyCount();
        player.Game.StartLevel();
        var lying = player.Game.Field.GetCellControllers().Sum(static cell => cell.EventCurrency?.CurrencyCount ?? 0);
        player.Game.SolveLevel();
        player.Game.Wait(2);
        player.Look("result-without-notices");
        Assert.Empty(PlayedGame.Find<BaseWinPanel>()!.m_resultMultiplierWidget.Buttons);
        Assert.InRange(lying, 1, 99);
        // Also whoever closes the game here keeps what the result says.
        Assert.Equal(before + 3 * lying, chest.GetCurrentCurrencyCount());
        player.Game.GoOn();
        Assert.Equal(before + 3 * lying, chest.GetCurrentCurrencyCount());
    }

    [Fact]
    public void A_notice_after_a_won_level_triples_its_pickaxes_and_ends()
    {
        using var player = new EventPlayer(month: 2, day: 20, solved: 40, "event_level_to_available", "event_schedule_data_words_excavation",
            "words_excavation_remote_data", "words_excavation_settings_remote_data", "town_notices");
        player.CloseAll();
        var before = player.Get<WordsExcavationDataModel>().CurrencyCount;
        player.Game.StartLevel();
        player.Game.SolveLevel();
        player.Game.Wait(3);
        player.Game.Tap(PlayedGame.Find<BaseWinPanel>()!.m_resultMultiplierWidget.Buttons[0].Node);
        player.Game.Wait(6);
        player.Look("dig-notice");
        player.Game.Press(Key.Return);
        player.Game.WaitForScreen("level");
        Assert.Equal(before + 3 * 4, player.Get<WordsExcavationDataModel>().CurrencyCount);
    }
}
