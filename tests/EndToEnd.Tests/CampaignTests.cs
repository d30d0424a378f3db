using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class CampaignTests
{
    [Fact]
    public void A_new_player_solves_five_levels()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        for (var level = 1; level <= 5; level++)
        {
            game.StartLevel();
            game.SolveLevel();
            game.GoOn();
        }
        Assert.Equal(6, game.Container.Resolve<Game.Flow.EndlessStorageModel>().CurrentLevelNumber);
        Assert.Empty(game.Errors);
    }
}
