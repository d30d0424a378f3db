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
        files.SelectMany(BooksOf).SelectMany(static book => book.SayingsFiles).Select(static file => (file, (LevelPlan?)PictureBook.Plan));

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
        var described = new List<ThematicsEventRemoteData>();
        foreach (var (data, bundles) in books.SelectMany(static book => book.MakeLevels()))
        {
            described.Add(data);
            var (root, version) = ($"Zarnock/Levels/{Kind}", $"{data.Version}/{data.ConfigName}");
            foreach (var (index, bundle) in bundles.Select(bundle => Served.Scramble(bundle, calendar)).Index())
                foreach (var language in Served.Languages)
                    yield return Served.File($"{root}/{data.RootFolderName}/{version}/{language}/{index}.txt", bundle);
            var counts = new { LevelsCount = bundles.Index().ToDictionary(bundle => $"{bundle.Index}", _ => PictureBook.BundleSize) };
            yield return Served.File($"{root}/{version}/metafile.txt", Served.Scramble(JsonConvert.SerializeObject(counts), calendar));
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
