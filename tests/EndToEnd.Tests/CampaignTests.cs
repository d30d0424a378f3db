using System.Diagnostics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Timer;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class CampaignTests
{
    [Fact]
    public void A_new_player_solves_five_levels_loses_one_on_the_way_and_is_killed_in_another()
    {
        using var folder = new TestFolder();
        var screens = new Dictionary<string, Picture>();
        using (var game = new PlayedGame(folder.Path, new Vector2Int(270, 583)))
        {
            Look("loading");
            game.WaitForMenu();
            Look("menu");
            game.Tap(PlayedGame.Find<SettingsButtonWidget>()!.Node);
            Look("settings");
            game.Press(Key.Escape);
            game.StartLevel();
            Look("level");
            game.SolveLevel();
            Look("won");
            game.GoOn();

            game.StartLevel();
            game.TapHint();
            Look("hint");
            game.Tap(game.Field.GetCellControllers().Last(cell => !cell.IsCompleted()).Node);
            game.SolveLevel();
            game.GoOn();

            game.StartLevel();
            game.TapRightLetter();
            var beforeMistakes = game.BoardText;
            game.LoseLevel();
            Look("lost");
            game.Revive();
            Assert.Equal(beforeMistakes, game.BoardText);
            game.SolveLevel();
            game.GoOn();
            Assert.Empty(game.Errors);
            Assert.Empty(PlayedGame.FindLeftListeners());

            void Look(string name)
            {
                game.Wait(1.5);
                screens[name] = game.TakePicture();
            }
        }

        var board = PlayAndBeKilled(folder);
        Assert.Matches("[a-z]_", board);

        using (var game = new PlayedGame(folder.Path))
        {
            var campaign = game.Container.Resolve<EndlessStorageModel>();
            game.WaitForMenu();
            game.StartLevel();
            Assert.Equal((5, board), (campaign.CurrentLevelNumber, game.BoardText));
            game.SolveLevel();
            game.GoOn();
            Assert.Equal(6, campaign.CurrentLevelNumber);
            Assert.Empty(game.Errors);
        }

        foreach (var (name, picture) in screens)
        {
            var ground = picture.Pixels.CountBy(pixel => pixel).Max(color => color.Value);
            Assert.True(ground < picture.Pixels.Length * 0.98, $"The screen \"{name}\" is nearly blank.");
            foreach (var (other, otherPicture) in screens)
                Assert.True(name == other || picture.CountDifferent(otherPicture, 20) > picture.Pixels.Length / 20, $"\"{name}\" looks like \"{other}\".");
        }
    }

    /// <summary>Any seed must pass. For longer runs: Player SAVES monkey SEED LEVEL DEEDS.</summary>
    [Fact]
    public void A_monkey_breaks_nothing_and_loses_nothing()
    {
        using var folder = new TestFolder();
        using var monkey = new Monkey(folder.Path, seed: 11, level: 2);
        monkey.Play(deeds: 900);
        Assert.Superset(new HashSet<string> { "won", "lost", "taken up", "started" }, monkey.Counts.Keys.ToHashSet());
    }

    [Fact]
    public void A_lost_level_is_started_again_or_left_for_a_life_each()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        game.StartLevel();
        game.SolveLevel();
        game.GoOn();
        game.StartLevel();
        var board = game.BoardText;
        game.TapRightLetter();
        game.LoseLevel();
        game.StartAgain();
        Assert.Equal(board, game.BoardText);
        game.LoseLevel();
        game.LeaveLostLevel();
        Assert.Equal(3, game.Container.Resolve<EnergyController>().CurrentEnergyCount);
        game.StartLevel();
        Assert.Equal(board, game.BoardText);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_begun_level_that_new_content_has_changed_counts_time_and_letters_from_the_beginning()
    {
        using var folder = new TestFolder();
        using var game = PlayedGame.AtLevel(10, folder.Path);
        game.StartLevel();
        var id = game.Field.LevelId;
        game.Wait(3);
        game.TapRightLetter();
        Assert.Equal((3, 1), Counted());

        game.Container.Resolve<SaveLevelsController>().GetSaveLevelData(id)!.LevelTextEncrypted = "#nother";
        game.Tap(PlayedGame.Find<ExitGameplayButtonWidget>()!.Node);
        game.WaitForMenu();
        game.StartLevel();
        Assert.Equal((0, 0), Counted());

        (int Seconds, int Letters) Counted() => (game.Container.Resolve<LevelTimerController>().GetTimer(id),
            game.Container.Resolve<StatisticsStorageModel>().Data.StatisticsLevelDataDictionary[id].OpenCharactersCount);
    }

    [Fact]
    public void Enter_fetches_quotes_that_are_missing_and_then_begins_the_next()
    {
        using var folder = new TestFolder();
        using (var before = new PlayedGame(folder.Path))
        {
            before.WaitForMenu();
            before.SkipToLevel(61);
            before.Quit();
        }
        using var game = new PlayedGame(folder.Path);
        game.Server.IsOnline = false;
        game.WaitUntil(() => PlayedGame.Find<NoEndlessLevelsRootWidget>()?.m_refreshButtonWidget.IsWithinReach() == true, "for the button that fetches them");
        game.Server.IsOnline = true;
        game.Wait(1);
        game.Press(Key.Return);
        game.Wait(1);
        Assert.Equal("menu", game.ScreenName);
        game.Press(Key.Return);
        game.WaitForScreen("level");
    }

    [Fact]
    public void Keys_alone_are_enough()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        game.Press(Key.Return);
        game.WaitForScreen("level");
        game.PressRightLetter();
        var board = game.BoardText;
        game.Press(Key.Escape);
        game.WaitForMenu();
        game.Press(Key.KeypadEnter);
        game.WaitForScreen("level");
        Assert.Equal(board, game.BoardText);
        while (!game.Field.IsFieldCompleted()) game.PressRightLetter();
        game.WaitForScreen("won");
        game.Press(Key.Escape);
        game.WaitForMenu();
        Assert.Equal(2, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
        Assert.Empty(game.Errors);
    }

    /// <summary>Another process wins a level and begins the next. Tells what its board showed at the end.</summary>
    static string? PlayAndBeKilled(TestFolder folder)
    {
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Player"), [folder.Path, "stay"]) { RedirectStandardOutput = true };
        using var process = Process.Start(start)!;
        try
        {
            return process.StandardOutput.ReadLine();
        }
        finally
        {
            process.Kill();
            process.WaitForExit();
        }
    }
}
