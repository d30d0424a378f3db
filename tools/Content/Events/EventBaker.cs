using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Tools.Content;

/// <summary>Makes what the content server has for events: their calendar, the picture books, and the pictures that other events give.</summary>
sealed class EventBaker() : Baker("events", "calendar.json")
{
    sealed class Calendar
    {
        public int FirstYear { get; set; }
        public int LastYear { get; set; }
        public List<Run> Runs { get; set; } = [];
    }

    /// <param name="IsDaily">Each of its days is a run of its own.</param>
    /// <param name="StyleId">What it wears: a folder in "styles".</param>
    sealed record Run(
        string List = "", string EventName = "", int[]? Months = null, int FirstDay = 1, int LastDay = 31, int Currency = 0, int MonthsLong = 1,
        string? CustomData = null, bool IsDaily = false, string? StyleId = null);

    const string BooksList = "thematics";

    /// <summary>Nobody is invited to an event that ends within so many days, or to a day's run within so many hours.</summary>
    const int LateDays = 2, LateHours = 2;

    public override IEnumerable<(string File, LevelPlan? Plan)> FindSayings(IReadOnlyList<string> files) =>
        PictureBook.SayingsOf(files.SelectMany(BooksOf));

    /// <summary>The runs of one list by their dates, for a baker that has more to say of them.</summary>
    public static List<EventScheduleData> RunsOf(string calendarFile, string list)
    {
        var calendar = SettingsBaker.Read<Calendar>(calendarFile);
        var entries = calendar.Runs.Where(run => run.List == list).SelectMany(run => EntriesOf(calendar, run));
        return [.. entries.OrderBy(entry => entry.GetParsedStartTime())];
    }

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.SelectMany(calendar =>
    {
        var (books, styles, keySettings) = (BooksOf(calendar), StyleFolder.All(calendar), Served.KeySource(calendar));
        var pictures = Directory.GetFiles(Served.Source(calendar, "events/pictures"), "*.svg").Select(file => new Job($"events/{Path.GetFileName(file)}", [file],
            () => [Served.File($"Zarnock/Image/{Path.GetFileNameWithoutExtension(file)}.png", AtlasBaker.DrawPng(file))]));
        var bundles = books.Select(book => new Job($"events/{book.Name}", [.. book.BundleSources],
            () => [Served.File($"Zarnock/Bundles/ThematicsEvent/{book.Name}.zip", book.MakeBundle())]));
        var dresses = styles.Select(style => new Job($"events/styles/{style.EventName}/{style.StyleId}", [.. style.Sources], () => [style.Make()]));
        string[] sources = [calendar, keySettings, .. books.SelectMany(book => book.LevelSources)];
        return pictures.Concat(bundles).Concat(dresses).Append(new("events/calendar", sources, () => Bake(calendar, books, styles)));
    });

    static IEnumerable<Baked> Bake(string calendarFile, PictureBook[] books, StyleFolder[] styles)
    {
        var (described, levels) = PictureBook.MakeLevels(books, "ThematicsEvent", calendarFile);
        foreach (var file in levels) yield return file;
        yield return Remote("thematic_event_data_list", described);

        var calendar = SettingsBaker.Read<Calendar>(calendarFile);
        foreach (var list in calendar.Runs.Select(run => run.List).Distinct()) CheckTurns(calendarFile, list);
        foreach (var run in calendar.Runs.Where(run => run.StyleId is not null && !Array.Exists(styles, style => (style.EventName, style.StyleId) == (run.EventName, run.StyleId))))
            throw new ContentMistake(calendarFile, 1, $"There is no style \"styles/{run.EventName}/{run.StyleId}\".");
        foreach (var runs in calendar.Runs.GroupBy(run => run.List).ExceptBy(All.Select(baker => baker.CalendarList), runs => runs.Key))
        {
            var entries = runs.SelectMany(run => EntriesOf(calendar, run)).ToList();
            // Who is reading a book whose levels have changed gets the new ones: the old are not there any more.
            if (runs.Key == BooksList)
                foreach (var (run, book) in PictureBook.TakeTurns(entries, described, calendarFile)) run.EventVersion = book.Version;
            yield return Remote(KeyOf(runs.Key), entries);
        }
    }

    /// <summary>The game has room for one run of a list at a time.</summary>
    internal static void CheckTurns(string calendarFile, string list)
    {
        var runs = RunsOf(calendarFile, list);
        foreach (var (run, next) in runs.Zip(runs.Skip(1)))
            if (next.GetParsedStartTime() < run.GetParsedEndTime()) throw new ContentMistake(calendarFile, 1, $"{next.EventId} begins while {run.EventId} runs.");
    }

    /// <summary>The youngest kinds of events have no "list" in their keys.</summary>
    static string KeyOf(string list) => list is "quote_choice" or "words_excavation"
        ? $"event_schedule_data_{list}" : $"event_schedule_data_list_{list}";

    static IEnumerable<EventScheduleData> EntriesOf(Calendar calendar, Run run)
    {
        for (var year = calendar.FirstYear; year <= calendar.LastYear; year++)
        {
            foreach (var month in run.Months ?? [])
            {
                var last = new DateTime(year, month, 1).AddMonths(run.MonthsLong - 1);
                var end = last.AddDays(Math.Min(run.LastDay, DateTime.DaysInMonth(last.Year, last.Month)));
                var (start, id) = (new DateTime(year, month, run.FirstDay), $"{run.EventName}_{year}_{month:00}");
                if (!run.IsDaily) yield return Entry(start, end, TimeSpan.FromDays(LateDays), id);
                else for (var day = start; day < end; day = day.AddDays(1)) yield return Entry(day, day.AddDays(1), TimeSpan.FromHours(LateHours), $"{id}_{day.Day:00}");
            }
        }

        EventScheduleData Entry(DateTime start, DateTime end, TimeSpan late, string id)
        {
            var entry = EventScheduleData.Between(start, end, run.EventName, id);
            (entry.EndOfSetTime, entry.Currency) = (TimeExtensions.GetDateTimeString(end - late), $"{run.Currency}");
            (entry.CustomData, entry.StyleId) = (run.CustomData, run.StyleId ?? "");
            return entry;
        }
    }

    static PictureBook[] BooksOf(string calendar) =>
        [.. Directory.GetDirectories(Served.Source(calendar, "events/books")).Order(StringComparer.Ordinal).Select(folder => new PictureBook(folder))];

    public static Baked Remote(string key, object value) => Served.File($"remote/{key}.json",
        JsonConvert.SerializeObject(value, new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore }));
}
