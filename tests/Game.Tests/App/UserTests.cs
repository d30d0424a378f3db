/*
 * Checks what a player owns and has reached: in a whole started game, and on a bare User and
 * UserModel. The first test fills one game, quits it and starts a second on the same folder, so
 * that all it then reads has come through the save. The others follow the order of the item events
 * and the end of the bonus time.
 */
using Zarnock.Game.App;
using Zarnock.Game.Save;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.App;

[StoredAs("Test.Headgear")]
public sealed class Hat : Item
{
    public override bool IsEquipable => true;
}

public sealed class UserTests
{
    [Fact]
    public void The_player_lasts_from_one_start_to_the_next()
    {
        using var folder = new TestFolder();
        using (var game = new StartedGame(folder))
        {
            game.Until(() => game.IsLoaded);
            var user = game.Container.Resolve<User>();
            // A folder without a save gives a player with no coins, whose level number starts at 1
            // while the index starts at 0.
            Assert.Equal((0, 1, 0), (user.CoinsCount, user.Data.CurrentLevelNumber, user.Data.CurrentLevelIndex.Value));

            user.CoinsCount = 100;
            new GetReward(user).Apply(new CoinsRewardConfig("coins_small", 50));
            user.AddItem(new Hat { Id = "cap", Value = 1 });
            user.Data.LevelsData.Init(["extra"]);
            user.Data.LevelsData.CurrentLevelsBundle.Value = "extra";
            user.Data.CurrentLevelIndex.Value = 4;
            for (var i = 0; i < 3; i++) user.IncAttemptsCount();
            user.Data.AddCurrentLevelIndexToCompleted();
            user.Data.AddCurrentLevelIndexToCompleted();
            // Quit comes before Run, so that the loop has its request to end when it is entered
            // and the folder is free for the second game.
            game.Host.Quit();
            game.Host.Run();
        }
        using (var game = new StartedGame(folder))
        {
            game.Until(() => game.IsLoaded);
            var user = game.Container.Resolve<User>();
            // 150 is the 100 that was set and the reward of 50. The cap was never equipped by
            // hand: adding it was enough.
            Assert.Equal((150, 2, "cap"), (user.CoinsCountReactive.CurrentValue, user.Data.Items.Count, user.GetEquippedItem(typeof(Hat))!.Id));
            // Level index 4 was added to the completed ones twice but counts once.
            Assert.Equal((4, 3, 1), (user.Data.CurrentLevelIndex.Value, user.Data.AttemptsCount, game.Container.Create<CompletedLevelsCountProvider>().GetCompletedLevelsCount()));
            Assert.Equal(["default_levels", "extra"], user.Data.LevelsData.BundlesProgress.Keys);
        }
    }

    [Fact]
    public void A_new_hat_takes_the_place_of_the_old_one()
    {
        using var host = new Engine.Loop.GameHost();
        var user = new User();
        var said = new List<string>();
        user.EventItemAdded += item => said.Add($"added {item.Id}");
        user.EventItemUnequiped += item => said.Add($"off {item?.Id}");
        user.EventItemEquiped += item => said.Add($"on {item.Id}");
        user.EventEquipedItemChanged += (old, item) => said.Add($"{old.Id} to {item.Id}");

        user.AddItem(new Hat { Id = "cap", Value = 1 });
        user.AddItem(new Hat { Id = "crown", Value = 1 });
        // The old hat is taken off before the new one is put on, and the change is told last. The
        // first hat replaces nothing, so it raises no change.
        Assert.Equal(["added cap", "on cap", "added crown", "off cap", "on crown", "cap to crown"], said);

        // An amount may fall below zero: 1 - 3 leaves -2. An id that the player does not have is
        // passed over without an exception.
        user.DecreaseItem(new Hat { Id = "cap", Value = 3 });
        user.DecreaseItem(new Hat { Id = "lost", Value = 3 });
        Assert.Equal(-2, user.GetItem("cap")!.Value);
    }

    [Fact]
    public void Bonus_time_counts_for_more_until_it_is_over()
    {
        using var host = new Engine.Loop.GameHost();
        var player = new UserModel();
        // The bonus is a percentage: 150 on top of 100 percent would be 5, but the total of 2
        // becomes 2 × 1.5 = 3. Three steps of 1 outlast the duration of 2.
        player.SetBonusTime(150, 2);
        Assert.Equal((true, 3f), (player.IsBonusTimeActive.Value, player.GetTotalTime(2)));
        for (var i = 0; i < 3; i++) host.Step(1);
        Assert.Equal((false, 2f), (player.IsBonusTimeActive.Value, player.GetTotalTime(2)));
    }
}
