/*
 * Plays one level with a single event's installer left out, to prove that the rest of the game
 * does not depend on it. An ordinary game first brings the saves to the wanted level on the given
 * date and quits. A game with all features but without that installer then opens the same folder
 * twice, and in both starts must win a level, move on by one and end without errors. The folder
 * and the manual clock are shared by all three games.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.Flow;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>An event can be taken out: without its installer the game plays on, on a day of its run, with all else switched on.</summary>
public sealed class WithoutEventTests
{
    /// <param name="level">Without cards, a level that has a deck is played as all others are.</param>
    [Theory]
    [InlineData(1, 22, "DuelTowersInstaller")]
    [InlineData(2, 8, "QuoteChoiceEventInstaller")]
    [InlineData(2, 24, "FireworksInstaller")]
    [InlineData(2, 17, "RegattaInstaller")]
    [InlineData(4, 20, "ThematicForCurrencyInstaller")]
    [InlineData(2, 22, "WordsExcavationInstaller")]
    [InlineData(4, 3, "AdaptiveChestEventInstaller")]
    [InlineData(2, 20, "FerrowispGiftInstaller")]
    [InlineData(4, 10, "AlbumModuleInstaller")]
    [InlineData(1, 5, "TournamentInstaller")]
    [InlineData(1, 10, "StreakTournamentInstaller")]
    [InlineData(1, 5, "WeeklyTournamentInstaller")]
    [InlineData(4, 10, "PictureCluesModuleInstaller")]
    [InlineData(2, 8, "SolitaireInstaller", 62)]
    [InlineData(2, 20, "ThematicsEventInstaller")]
    [InlineData(3, 3, "StarsEventInstaller")]
    [InlineData(2, 3, "ChestEventInstaller")]
    public void The_game_plays_on_without(int month, int day, string installer, int level = 40)
    {
        using var folder = new TestFolder();
        var clock = new ManualClock(new DateTimeOffset(2026, month, day, 12, 0, 0, TimeSpan.Zero));
        using (var before = new PlayedGame(folder.Path, clock: clock))
        {
            before.WaitForMenu();
            before.SkipToLevel(level);
            before.Quit();
        }
        // The second start reads saves that a game without the installer has written, which the
        // first start can not show.
        for (var start = 0; start < 2; start++)
        {
            using var game = new PlayedGame(folder.Path, clock: clock, features: PlayedGame.AllFeatures, without: [installer]);
            game.WaitForMenu();
            // Read before the level is begun, since the number moves on once it is won: 40 must
            // become 41.
            var number = game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber;
            game.StartLevel();
            game.SolveLevel();
            game.GoOn();
            Assert.Equal(number + 1, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
            game.Quit();
            // Checked after quitting, so that errors raised during the shutdown count too.
            Assert.Empty(game.Errors);
        }
    }
}
