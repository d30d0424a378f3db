using Zarnock.Engine.Input;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class RewardTests
{
    internal static RewardData Reward(RewardType type, int value = 0, string id = "") => new() { RewardType = type, Value = value, RewardId = id };

    static (int Hints, int Lives) Holdings(PlayedGame game) =>
        (game.Container.Resolve<HintStorageModel>().Data.HintCount, game.Container.Resolve<EnergyController>().CurrentEnergyCount);

    [Fact]
    public void A_gift_waits_until_it_is_opened_and_is_the_players_from_that_moment()
    {
        using var folder = new TestFolder();
        (int Hints, int Lives) before;
        using (var game = new PlayedGame(folder.Path))
        {
            game.WaitForMenu();
            before = Holdings(game);
            var gifts = game.Container.Resolve<RewardModuleController>();
            gifts.ShowRewards([Reward(RewardType.Hint, 2), Reward(RewardType.Money, 100), Reward(RewardType.Life, 1)]);
            gifts.ShowRewards([Reward(RewardType.Hint, 3), Reward(RewardType.LevelProgress, id: """{"endless_add_levels": 2, "endless_set_level": 15}""")]);
            game.Wait(1);
            Assert.Equal(before, Holdings(game));
            Quit(game);
        }
        using (var game = new PlayedGame(folder.Path))
        {
            game.WaitUntil(() => PlayedGame.Find<RewardPanel>()?.m_rewardGiftWidget.m_openButton.IsWithinReach() == true, "for the gift");
            game.Press(Key.Escape);
            Quit(game);
        }
        using (var game = new PlayedGame(folder.Path))
        {
            game.WaitForMenu();
            Assert.Equal((before.Hints + 5, before.Lives + 1), Holdings(game));
            Assert.Equal(15, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
            Assert.Empty(game.Errors);
        }

        static void Quit(PlayedGame game)
        {
            game.Quit();
        }
    }

    [Fact]
    public void A_gift_ends_whatever_is_in_it_and_its_counters_count_up_from_what_the_player_had()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        var (before, ends) = (Holdings(game), 0);
        game.Container.Resolve<RewardModuleController>().ShowRewards(
        [
            Reward(RewardType.Life, 2), Reward(RewardType.Hint, 3), Reward(RewardType.LevelProgress, id: "{oh"), Reward(RewardType.Booster, 1, "101"),
            Reward(RewardType.TournamentCurrency, 5), Reward(RewardType.ApplySaveFile),
            Newtonsoft.Json.JsonConvert.DeserializeObject<RewardData>("""{"RewardType":0,"RewardId":null}""")!,
        ], () => ends++);
        game.Wait(0.5);
        game.Tap(PlayedGame.Find<RewardPanel>()!.m_rewardGiftWidget.m_openButton.Node);

        var (lives, hints) = (new List<string>(), new List<string>());
        game.WaitUntil(() =>
        {
            lives.Add(PlayedGame.Find<EnergyCounterWidget>()!.m_energyCountText.RawText.ToString());
            if (PlayedGame.Find<RewardHintPanel>() is { State: PanelState.Show } panel) hints.Add(panel.m_hintCounterWidget.m_counter.RawText.ToString());
            return ends > 0;
        }, "for the end of the gift");

        Assert.Equal(Enumerable.Range(before.Lives, 3), lives.Distinct().Select(int.Parse));
        Assert.Equal(Enumerable.Range(before.Hints, 4), hints.Distinct().Select(int.Parse));
        game.WaitForMenu();
        Assert.Equal(1, ends);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Rewards_that_follow_each_other_in_a_level_all_arrive_and_the_level_goes_on()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        game.StartLevel();
        game.SolveLevel();
        game.GoOn();
        game.StartLevel();
        var (giver, before, arrived) = (game.Container.Resolve<RewardGiver>(), Holdings(game), 0);

        // The first two before there is a panel for them.
        giver.Give([Reward(RewardType.Hint, 2), Reward(RewardType.Life, 1)], onArrived: () => arrived++);
        giver.Give([Reward(RewardType.Hint, 3)], onArrived: () => arrived++);
        game.Wait(0.3);
        giver.Give([Reward(RewardType.Hint, 1)], onArrived: () => arrived++);
        Assert.Equal((before.Hints + 6, before.Lives + 1), Holdings(game));

        game.WaitUntil(() => arrived == 3, "for all");
        game.WaitForScreen("level");
        game.TapHint();
        game.Tap(game.Field.GetCellControllers().Last(cell => !cell.IsCompleted()).Node);
        game.Wait(1);
        Assert.Equal((before.Hints + 5, before.Lives + 1), Holdings(game));
        Assert.Empty(game.Errors);
    }
}
