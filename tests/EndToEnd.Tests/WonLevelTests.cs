/*
 * Wins a level on days full of events and proves that its rewards are complete wherever the game
 * is cut off on the way to the menu. The test restarts until the wanted events run, solves all but
 * the last letter, notes the possessions and taps that letter. From then on it copies the saves
 * every half second until the menu is there. Each copy is finally opened as a game of its own and
 * must show the same possessions as the game that was played to the end.
 */
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Albums;
using Zarnock.Game.Events.Excavation;
using Zarnock.Game.Events.Fireworks;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.ThematicForCurrency;
using Zarnock.Game.Events.Tournament;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The way from the last letter of a level to the menu, on days on which many events want something of it.</summary>
public sealed class WonLevelTests() : DatedGameTests(
    "event_level_to_available", "bots_remote_data", "addressables_catalog_data", "event_schedule_data_list_album", "album_remote_data",
    "event_schedule_data_list_chest", "event_schedule_data_list_tournament", "tournament_bots_data", "tournament_reward_data",
    "weekly_tournament_remote_data", "event_schedule_data_words_excavation", "words_excavation_remote_data",
    "words_excavation_settings_remote_data", "event_schedule_data_list_fireworks", "fireworks_remote_data",
    "event_schedule_data_list_thematic_for_currency", "thematic_for_currency_event_data_list", "thematic_for_currency_event_bundle_loader_data")
{
    /// <summary>What a level may bring.</summary>
    (string Name, int Count)[] Possessions =>
    [
        ("levels", Get<EndlessStorageModel>().Data.CurrentLevelIndex.Value),
        ("statistics", Get<StatisticsStorageModel>().Data.Statistics.EndlessLevelsCompleted),
        ("cards", Get<AlbumDataModel>().GetCollectedCardsCount() + Get<AlbumDataModel>().WildCardScore),
        ("tokens", Running.Find(run => run.EventName == "Chest")?.GetCurrentCurrencyCount() ?? 0),
        ("tournament", Get<TournamentController>().GetCurrentPlayerPoints()),
        ("league", Get<WeeklyTournamentModule>().Score),
        ("pickaxes", Get<IWordsExcavationCurrencyProvider>().CurrencyCount),
        ("fireworks", Get<FireworksDataModel>().Data.CurrentProgress),
        ("sweets", Get<IThematicCurrencyCounter>().CurrencyCountReactive.CurrentValue),
    ];

    /// <summary>
    /// The last argument names what must change, in the order in which Possessions lists it,
    /// because the sequences are compared in order.
    /// </summary>
    [Theory]
    [InlineData(2, 3, "Album Chest Tournament", "levels statistics cards tokens tournament league")]
    [InlineData(4, 24, "Album WordsExcavation Fireworks Fair", "levels statistics cards league pickaxes fireworks sweets")]
    public void Whenever_the_game_ends_all_that_the_level_brings_is_there_exactly_once(int month, int day, string events, string expected)
    {
        Start(month, day, solved: 49);
        Get<WeeklyTournamentModule>().CompleteTutorial();
        // An event may need further visits before it begins. The loop restarts the game while a
        // wanted name is missing from Running and gives up at the twelfth visit, after eleven
        // restarts, with a list of what runs and what waits.
        for (var visit = 1; events.Split(' ').Except(Running.Select(run => run.EventName)).FirstOrDefault() is { } missing; visit++)
        {
            Assert.True(visit < 12, $"{missing} does not begin, only {string.Join(", ", Running.Select(run => run.EventName))}; "
                + $"waiting {string.Join(", ", Get<EventsModuleDataProvider>().GetEventsListToStart().Select(run => run.EventName))}.");
            CloseAll();
            Get<PopupStackManager>().CancelStackCooldown();
            Restart();
        }
        CloseAll();
        ReachBoard();
        while (Played.BoardText.Count(cell => cell == '_') > 1) Played.TapRightLetter();
        // Taken with one blank left on the board, so the difference to the later reading comes
        // from the last letter and what follows it, not from the letters before.
        var before = Possessions;
        Played.TapRightLetter();

        // Gets one subfolder for each half second, such as "02.5 s", which keeps the moments apart
        // and names the one that fails.
        using var ends = new TestFolder(asRoot: false);
        // The copy is made before the wait and before any key, so the first one shows the saves
        // right after the last tap. Time counts in halves, which a double holds exactly; the
        // comparison with 2.5 below is therefore reliable and Escape is pressed at 2.5, 5.5, 8.5
        // and so on, to close what covers the menu. On the won screen the next button is tapped
        // instead.
        for (var time = 0.0; Played.ScreenName != "menu"; time += 0.5)
        {
            Assert.True(time < 60, $"The menu is out of reach behind {string.Join(", ", Scene.FindAll<AbstractUiPanel>().Select(panel => panel.Node.Name))}.");
            CopySaves(ends[$"{time:00.0} s"]);
            Played.Wait(0.5);
            if (Played.ScreenName == "won") Played.TapNext();
            else if (time % 3 == 2.5) Played.Press(Key.Escape);
        }
        // Must be read while this game is still open; it is the measure for all the copies below.
        var after = Possessions;
        // Except compares name and count together. A pair such as ("cards", 12) before and
        // ("cards", 13) after stays in the result, while an unchanged pair drops out. An event
        // that is not meant to gain anything is thus caught as well.
        Assert.Equal(expected.Split(' '), after.Except(before).Select(possession => possession.Name));

        Played.Dispose();
        foreach (var saves in Directory.GetDirectories(ends.Path).Order())
        {
            using var game = new PlayedGame(saves, clock: Clock, features: Features);
            game.WaitFor<EndlessMenuPanel>();
            // Possessions is read anew from the opened copy. A reward lost by the cut gives a
            // smaller count and one granted again a larger one. The pair with the folder is equal
            // on both sides and is there to show the moment in a failure message.
            Assert.Equal([(saves, 0), .. after], [(saves, 0), .. Possessions]);
            Assert.Empty(game.Errors);
        }
    }

    /// <summary>As they would stay if the game were killed now.</summary>
    void CopySaves(string folder)
    {
        // Waits for background work to finish, so that no file is copied while it is being
        // written. After ten seconds the test fails instead of copying anyway.
        Assert.True(SpinWait.SpinUntil(static () => !Background.IsBusy, TimeSpan.FromSeconds(10)));
        foreach (var file in Directory.GetFiles(SavesFolder, "*", SearchOption.AllDirectories))
        {
            // The relative path keeps subfolders as they are, so that the copy can be opened like
            // the real folder. File.Copy does not overwrite, hence the target must be a new
            // folder.
            var copy = Path.Combine(folder, Path.GetRelativePath(SavesFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>
    /// Presses Return once a second until the level is on screen, whatever panels come before it,
    /// and fails after sixty tries.
    /// </summary>
    void ReachBoard()
    {
        for (var step = 0; Played.ScreenName != "level"; step++)
        {
            Assert.True(step < 60, "The level does not begin.");
            Played.Press(Key.Return);
            Played.Wait(1);
        }
    }
}
