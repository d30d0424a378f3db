/*
 * Turns each settings file and the book folders beside it into jobs: one per book that zips its
 * bundle, and one that bakes the levels of all the books together. Bake checks the sayings, makes
 * the level files, and puts their description into the remote data. It then gives each run in the
 * calendar a book, and yields the schedule last, since that needs the described levels.
 */
using Newtonsoft.Json;
using Zarnock.Game.Events.Solitaire;
using Zarnock.Game.Levels;

namespace Zarnock.Tools.Content;

/// <summary>Makes what the content server has for the picture books that are played with cards. Each is a folder beside their settings.</summary>
sealed class SolitaireBaker() : Baker("events", "solitaire.json")
{
    /// <param name="Runs">What each run of the event has for itself.</param>
    sealed record Settings(SolitaireRemoteData? Remote = null, SolitaireCustomData? Runs = null);

    const string List = "solitaire";

    public override string CalendarList => List;

    public override IEnumerable<(string File, LevelPlan? Plan)> FindSayings(IReadOnlyList<string> files) =>
        PictureBook.SayingsOf(files.SelectMany(BooksOf));

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.SelectMany(settings =>
    {
        // The first ".." only drops the file name: events/a/solitaire.json leads to
        // events/calendar.json, beside the event's folder.
        var (books, calendar) = (BooksOf(settings), Path.GetFullPath(Path.Combine(settings, "../../calendar.json")));
        var bundles = books.Select(book => new Job($"solitaire/{book.Name}", [.. book.BundleSources],
            () => [Served.File($"Zarnock/Bundles/SolitaireEvent/{book.Name}.zip", book.MakeBundle())]));
        // The calendar and its key source stand here because Bake hands the calendar on for both
        // the levels and the runs.
        string[] sources = [settings, calendar, Served.KeySource(calendar), .. books.SelectMany(book => book.LevelSources)];
        return bundles.Append(new("solitaire/levels", sources, () => Bake(settings, calendar, books)));
    });

    static IEnumerable<Baked> Bake(string settingsFile, string calendar, PictureBook[] books)
    {
        var settings = SettingsBaker.Read<Settings>(settingsFile);
        var remote = settings.Remote ?? new();
        // A saying without the cards tag would have no deck. The check comes before the first
        // yield, so a bad book stops the job before it gives out any file.
        foreach (var file in books.SelectMany(static book => book.SayingsFiles))
            if (Saying.ReadAll(file).Find(saying => saying.TagsOf(LevelTags.Cards) is []) is { } bare)
                throw new ContentMistake(file, bare.Line, "There are no keys in this book: each saying begins with <cards></cards>.");
        var (described, levels) = PictureBook.MakeLevels(books, "SolitaireEvent", calendar);
        foreach (var file in levels) yield return file;
        remote.SolitaireLevelsData = described;
        yield return EventBaker.Remote("solitaire_remote_data", remote);

        var customData = JsonConvert.SerializeObject(settings.Runs ?? new(), new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore });
        var runs = EventBaker.RunsOf(calendar, List);
        // Who is reading a book whose levels have changed gets the new ones: the old are not there any more.
        foreach (var (run, book) in PictureBook.TakeTurns(runs, described, calendar)) (run.EventVersion, run.CustomData) = (book.Version, customData);
        yield return EventBaker.Remote($"event_schedule_data_list_{List}", runs);
    }

    /// <summary>
    /// The file system promises no order of folders; sorting by ordinal keeps the sequence of books
    /// the same on each machine.
    /// </summary>
    static PictureBook[] BooksOf(string settings) =>
        [.. Directory.GetDirectories(Path.GetDirectoryName(settings)!).Order(StringComparer.Ordinal).Select(folder => new PictureBook(folder))];
}
