using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Testing;

namespace Zarnock.Player;

/// <summary>What the README shows: a joke that lacks its last word, another that is solved, and a month whose picture can be guessed.</summary>
static class ReadmePictures
{
    /// <summary>Each comes out the same to the last byte, until the game looks different.</summary>
    /// <returns>How many things went wrong.</returns>
    public static int Draw(string folder)
    {
        return Draw("board", 9, town => Play(town, cellsLeft: 5)) + Draw("solved", 5, town => Play(town, cellsLeft: 0)) + Draw("month", 9, OpenMonth);

        int Draw(string name, int level, Action<PlayedGame> play)
        {
            using var saves = new TestFolder(asRoot: false);
            using var town = PlayedGame.AtLevel(level, saves.Path, new(648, 1399), ["monthly_event_meta_data", "monthly_levels_loader_url"],
                clock: new ManualClock(new(2026, 5, 24, 12, 0, 0, TimeSpan.Zero)));
            play(town);
            town.Wait(6);
            town.TakePicture().Save(Path.Combine(folder, $"{name}.png"));
            return town.Errors.Count;
        }
    }

    /// <summary>As fast as somebody who thinks.</summary>
    static void Play(PlayedGame town, int cellsLeft)
    {
        town.StartLevel();
        while (town.Field.GetCellControllers().Count(static cell => !cell.IsCompleted()) > cellsLeft)
        {
            town.Wait(3);
            town.TapRightLetter();
        }
    }

    static void OpenMonth(PlayedGame town)
    {
        var levels = town.Container.Resolve<SaveLevelsController>();
        for (var day = 1; day < 24; day++)
            if (day is not (5 or 13 or 18)) levels.SaveCompletedLevel($"2026_05_{day:d2}");
        // The card is unlocked before one's eyes first.
        town.Wait(2);
        town.Tap(town.WaitFor<MonthlyEventPopupWidget>().Node);
    }
}
