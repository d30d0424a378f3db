using Zarnock.Engine.Input;
using Zarnock.Game.Events.Excavation;
using Zarnock.Game.Screens;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

public sealed class NoticeTests
{
    [Fact]
    public void A_notice_after_a_won_level_triples_its_pickaxes_and_ends()
    {
        using var player = new EventPlayer(month: 2, day: 20, solved: 40, "event_level_to_available", "event_schedule_data_words_excavation",
            "words_excavation_remote_data", "words_excavation_settings_remote_data", "town_notices");
        player.CloseAll();
        var before = player.Get<WordsExcavationDataModel>().CurrencyCount;
        player.Game.StartLevel();
        player.Game.SolveLevel();
        player.Game.Tap(PlayedGame.Find<BaseWinPanel>()!.m_extraRewardButton.Node);
        player.Game.Wait(6);
        player.Look("dig-notice");
        player.Game.Press(Key.Return);
        player.Game.WaitForMenu();
        Assert.Equal(before + 3 * 4, player.Get<WordsExcavationDataModel>().CurrencyCount);
    }
}
