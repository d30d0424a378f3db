/*
 * Plays two runs of three levels each in one folder. The second run goes on from what the first
 * saved, so quitting in order matters as much as winning, and errors are checked after each run.
 */
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The game as a player gets it, with every feature switched on.</summary>
public sealed class ShippedGameTests
{
    [Fact]
    public void A_new_player_gets_through_the_first_levels_and_goes_on_after_a_new_start()
    {
        using var folder = new TestFolder();
        for (var start = 0; start < 2; start++)
        {
            using var game = new PlayedGame(folder.Path, features: PlayedGame.AllFeatures);
            game.WaitForMenu();
            for (var level = 0; level < 3; level++)
            {
                game.StartLevel();
                game.SolveLevel();
                game.GoOn();
            }
            game.Quit();
            Assert.Empty(game.Errors);
        }
    }
}
