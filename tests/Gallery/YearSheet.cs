using System.Globalization;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Game.Events;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;

namespace Zarnock.Gallery;

/// <summary>
/// Goes through a year of events with the clock. Tells which run on which days, and writes sheets of pictures: the menu of players at some
/// levels, a column for each month; and the first minute of each event, a column for each, for somebody who presses the main button.
/// </summary>
static class YearSheet
{
    const int Year = 2026, Steps = 4, Margin = 8;

    static readonly int[] s_levels = [20, 60, 120], s_days = [3, 10, 17, 24];
    static Vector2Int s_size = new(360, 777);

    /// <param name="path">Of a picture. What is on a sheet is added to its name.</param>
    /// <param name="only">One of the levels, or "events"; null for all sheets.</param>
    public static int Save(string path, string? only)
    {
        TellDays();
        foreach (var level in s_levels.Where(level => only is null || only == $"{level}")) SaveSheet($"{level}", LookAtMenus(level));
        if (only is null or "events") SaveSheet("events", LookAtEvents());
        return 0;

        void SaveSheet(string name, List<Picture[]> columns)
        {
            var file = Path.Combine(Path.GetDirectoryName(path) ?? "", $"{Path.GetFileNameWithoutExtension(path)}-{name}.png");
            Compose(columns).Save(file);
            Console.WriteLine(file);
        }
    }

    /// <summary>The menu of players at some levels, a column for each, on a quiet day and on busy ones.</summary>
    /// <param name="options">In which language, and how large a window.</param>
    public static int SaveMenus(string path, int[] levels, Options options)
    {
        s_size = options.Size;
        Device.Current.Language = options.Language ?? SystemLanguage.English;
        DateTime[] days = [new(Year, 1, 14), new(Year, 1, 25), new(Year, 12, 3)];
        Compose([.. levels.Select(level => LookAtMenus(level, days))]).Save(path);
        return 0;
    }

    static void TellDays()
    {
        using var saves = new Saves(level: 20);
        using var game = saves.Start(new(Year, 1, 1), drawn: false);
        var calendar = game.Container.Resolve<EventScheduleRemoteConfig>().GetScheduleDataList();
        var (first, before) = (new DateTime(Year, 1, 1), "");
        for (var day = first; day.Year <= Year + 1; day = day.AddDays(1))
        {
            var running = day.Year > Year
                ? ""
                : string.Join(", ", calendar.Where(run => run.GetParsedStartTime() <= day && day < run.GetParsedEndTime()).Select(run => run.EventName).Order());
            if (running == before) continue;
            if (before != "") Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{first:dd MMM} to {day.AddDays(-1):dd MMM}: {before}"));
            (first, before) = (day, running);
            if (day.Year > Year) break;
        }
    }

    static List<Picture[]> LookAtMenus(int level)
    {
        using var saves = new Saves(level);
        return [.. Enumerable.Range(1, 12).Select(month => Array.ConvertAll(s_days, day => LookAtMenu(saves, new(Year, month, day))))];
    }

    static Picture[] LookAtMenus(int level, DateTime[] days)
    {
        using var saves = new Saves(level);
        return Array.ConvertAll(days, day => LookAtMenu(saves, day));
    }

    static Picture LookAtMenu(Saves saves, DateTime day)
    {
        using var game = saves.Start(day);
        // What comes over the menu is answered, and gifts fly to their places.
        for (var popup = 0; popup < 3; popup++)
        {
            game.WaitForMenu();
            game.Wait(4);
        }
        return game.TakePicture();
    }

    static List<Picture[]> LookAtEvents()
    {
        var files = Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content/server/remote"), "*.json").Order(StringComparer.Ordinal).ToArray();
        var calendars = files.Where(file => Path.GetFileName(file).StartsWith("event_schedule_data_", StringComparison.Ordinal)).ToArray();
        // Nothing else may speak first.
        string[] silent = ["offer", "weekly", "session", "gift", "impulsive", "promotion", "picture_clues", "pre_level"];
        var others = files.Except(calendars).Select(Path.GetFileNameWithoutExtension).OfType<string>().Where(key => !Array.Exists(silent, key.Contains)).ToArray();
        return [.. calendars.Select(calendar =>
        {
            var first = JsonConvert.DeserializeObject<List<EventScheduleData>>(File.ReadAllText(calendar))!.First(run => run.GetParsedStartTime().Year == Year);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{first.EventName}, {first.GetParsedStartTime():dd MMM}"));
            using var saves = new Saves(level: 60);
            string[] features = [.. others, Path.GetFileNameWithoutExtension(calendar)];
            // An event that gives a picture fetches it first, and begins at the next visit.
            var game = saves.Start(first.GetParsedStartTime().AddDays(1), features: features);
            game.Wait(4);
            if (game.ScreenName == "menu")
            {
                game.Dispose();
                game = saves.Start(first.GetParsedStartTime().AddDays(1), features: features);
                game.Wait(4);
            }
            using var played = game;
            return Enumerable.Range(0, Steps).Select(_ =>
            {
                var picture = played.TakePicture();
                played.Press(Key.Return);
                played.Wait(4);
                return picture;
            }).ToArray();
        })];
    }

    static Picture Compose(List<Picture[]> columns)
    {
        var (width, height) = (s_size.X + Margin, s_size.Y + Margin);
        var sheet = new Picture(columns.Count * width, columns.Max(column => column.Length) * height);
        foreach (var (x, column) in columns.Index())
            foreach (var (y, picture) in column.Index())
                for (var row = 0; row < s_size.Y; row++)
                    picture.Pixels.AsSpan(row * s_size.X, s_size.X).CopyTo(sheet.Pixels.AsSpan((sheet.Height - (y + 1) * height + row) * sheet.Width + x * width));
        return sheet;
    }

    /// <summary>Those of somebody who has come so far, and starts the game now and then.</summary>
    sealed class Saves : IDisposable
    {
        readonly string m_folder = Directory.CreateTempSubdirectory("zarnock-year").FullName;
        readonly ManualClock m_clock = new();

        public Saves(int level)
        {
            m_clock.UtcNow = new(Year - 1, 12, 20, 9, 0, 0, TimeSpan.Zero);
            using var game = new PlayedGame(m_folder, clock: m_clock);
            game.WaitForMenu();
            game.SkipToLevel(level);
            game.Container.Resolve<TutorialCompleter>().CompleteTutorials();
            // They have met popups before.
            game.Container.Resolve<PopupStackManager>().ResetStackCooldown();
            game.Quit();
        }

        public PlayedGame Start(DateTime day, bool drawn = true, string[]? features = null)
        {
            m_clock.UtcNow = new(day.AddHours(9), TimeSpan.Zero);
            var game = new PlayedGame(m_folder, drawn ? s_size : null, m_clock, features ?? PlayedGame.AllFeatures, lessons: []);
            game.WaitFor<Game.Screens.EndlessMenuPanel>();
            return game;
        }

        public void Dispose() => Directory.Delete(m_folder, recursive: true);
    }
}
