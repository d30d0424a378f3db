using System.Diagnostics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Game.Flow;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class CampaignTests
{
    [Fact]
    public void A_new_player_solves_five_levels_one_of_them_with_a_second_try()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        for (var level = 1; level <= 5; level++)
        {
            game.StartLevel();
            if (level == 3)
            {
                game.TapRightLetter();
                game.LoseLevel();
                game.Revive();
            }
            game.SolveLevel();
            game.GoOn();
        }
        Assert.Equal(6, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_level_goes_on_letter_for_letter_after_the_game_was_killed()
    {
        using var folder = new TestFolder();
        var board = "";
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Player"), [folder.Path, "stay"]) { RedirectStandardOutput = true };
        using (var process = Process.Start(start)!)
        {
            try
            {
                board = process.StandardOutput.ReadLine();
            }
            finally
            {
                process.Kill();
            }
            process.WaitForExit();
        }
        Assert.Matches("[a-z]_", board);

        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        game.StartLevel();
        Assert.Equal(board, game.BoardText);
        game.SolveLevel();
        game.GoOn();
        Assert.Empty(game.Errors);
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
        game.Press(Key.Return);
        game.WaitForMenu();
        Assert.Equal(2, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Every_screen_shows_something()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path, new Vector2Int(270, 583));
        var screens = new Dictionary<string, Picture>();
        game.WaitForMenu();
        Look("menu");
        game.StartLevel();
        Look("level");
        game.SolveLevel();
        Look("won");
        game.GoOn();
        game.StartLevel();
        game.LoseLevel();
        Look("lost");

        foreach (var (name, picture) in screens)
        {
            var ground = picture.Pixels.CountBy(pixel => pixel).Max(color => color.Value);
            Assert.True(ground < picture.Pixels.Length * 0.95, $"The screen \"{name}\" is nearly blank.");
            foreach (var (other, otherPicture) in screens)
                Assert.True(name == other || picture.CountDifferent(otherPicture, 20) > picture.Pixels.Length / 20, $"\"{name}\" looks like \"{other}\".");
        }

        void Look(string name)
        {
            game.Wait(1.5);
            screens[name] = game.TakePicture();
        }
    }
}
