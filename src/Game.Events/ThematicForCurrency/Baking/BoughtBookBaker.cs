using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Events.ThematicForCurrency;

namespace Zarnock.Tools.Content;

/// <summary>
/// Makes the picture books whose levels are bought. Each is a folder as for any other book, with its prices and gifts in "prices.json".
/// </summary>
sealed class BoughtBookBaker() : Baker("events", "calendar.json")
{
    const string List = "thematic_for_currency", Kind = ThematicForCurrencyEventBundleLoaderProvider.EventName;

    public override string CalendarList => List;

    public override IEnumerable<(string File, LevelPlan? Plan)> FindSayings(IReadOnlyList<string> files) =>
        PictureBook.SayingsOf(files.SelectMany(BooksOf));

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.SelectMany(calendar =>
    {
        var books = BooksOf(calendar);
        string[] sources = [calendar, Served.KeySource(calendar), .. books.SelectMany(book => book.LevelSources.Append(PricesOf(calendar, book.Name)))];
        return books.Select(book => new Job($"events/{Kind}/{book.Name}", [.. book.BundleSources], () => BakeBundle(book)))
            .Append(new($"events/{Kind}", sources, () => BakeLevels(calendar, books)));
    });

    /// <summary>The pictures lie on the server by themselves, too: the collection asks for them when the book is gone.</summary>
    static IEnumerable<Baked> BakeBundle(PictureBook book) => book.Pictures
        .Select(picture => Served.File($"Zarnock/Pictures/{book.Name}/{picture.Name}.png", picture.Png))
        .Append(Served.File($"Zarnock/Bundles/{Kind}/{book.Name}.zip", book.MakeBundle()));

    static IEnumerable<Baked> BakeLevels(string calendar, PictureBook[] books)
    {
        var (described, levels) = PictureBook.MakeLevels(books, Kind, calendar);
        foreach (var file in levels) yield return file;
        foreach (var data in described)
        {
            var bundles = Enumerable.Range(0, data.LevelData!.GetAllLevelCount() / PictureBook.BundleSize);
            var counts = new { LevelsCount = bundles.ToDictionary(index => $"{index}", _ => PictureBook.BundleSize) };
            yield return Served.File($"Zarnock/Levels/{Kind}/{data.Version}/{data.ConfigName}/metafile.txt", Served.Scramble(JsonConvert.SerializeObject(counts), calendar));
        }
        yield return EventBaker.Remote("thematic_for_currency_event_data_list", described);
        yield return EventBaker.Remote($"event_schedule_data_list_{List}",
            PictureBook.TakeTurns(EventBaker.RunsOf(calendar, List), described, calendar).Select(turn => Price(turn.Run, turn.Book, calendar)));
    }

    /// <summary>The calendar's levels of the days on which it runs have tokens, too.</summary>
    static EventScheduleData Price(EventScheduleData entry, ThematicsEventRemoteData book, string calendar)
    {
        var file = PricesOf(calendar, entry.EventName);
        var (prices, levels) = (SettingsBaker.Read<ThematicForCustomData>(file), book.LevelData!.GetAllLevelCount());
        if (prices.TargetCurrencyCount?.Count != levels) throw new ContentMistake(file, 1, $"Each of the {levels} levels needs a price.");

        var (start, end) = (entry.GetParsedStartTime(), entry.GetParsedEndTime());
        prices.MonthlyDatesWithCurrency = [.. Enumerable.Range(0, (end - start).Days).Select(day => TimeExtensions.GetDateTimeString(start.AddDays(day)))];
        entry.CustomData = JsonConvert.SerializeObject(prices, new JsonSerializerSettings { DefaultValueHandling = DefaultValueHandling.Ignore });
        // Who is reading it gets new levels and new prices only with a new version.
        entry.EventVersion = $"{book.Version}-{Served.Hash(entry.CustomData)}";
        return entry;
    }

    static string PricesOf(string calendar, string name) => Served.Source(calendar, $"events/bought-books/{name}/prices.json");

    static PictureBook[] BooksOf(string calendar) => Served.Source(calendar, "events/bought-books") is var folder && Directory.Exists(folder)
        ? [.. Directory.GetDirectories(folder).Order(StringComparer.Ordinal).Select(book => new PictureBook(book, hasTokens: true))]
        : [];
}
