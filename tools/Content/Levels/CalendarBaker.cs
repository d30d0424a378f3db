using System.Text;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Tools.Content;

/// <summary>
/// Makes the twelve months of the calendar, each from its sayings, its picture and its lines in "months.csv". A month may have several sets of
/// sayings, which take turns through the years. They have no year: the content server gives them one. Any change makes a new version, so that the
/// game doesn't go on with what it fetched before.
/// </summary>
sealed class CalendarBaker() : Baker("calendar", "months.csv")
{
    /// <summary>A day's level is for any evening, and for players who have only just begun.</summary>
    static readonly LevelPlan s_plan = new(progress: 0.25f, effort: 44);

    /// <summary>The days of a leap year have sayings.</summary>
    const int LeapYear = 2024;

    static readonly MonthType[] s_months = Enum.GetValues<MonthType>();

    public override IEnumerable<(string File, LevelPlan? Plan)> FindSayings(IReadOnlyList<string> files) =>
        files.SelectMany(SayingsFiles).Select(static file => (file, (LevelPlan?)s_plan));

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(table =>
    {
        var sources = SayingsFiles(table).Concat(SayingsFiles(table).Select(MaskFile.PathOf)).Concat(s_months.Select(month => PictureOf(table, month)));
        return new Job("calendar", [table, .. sources.Where(File.Exists)], () => Bake(table));
    });

    static IEnumerable<string> SayingsFiles(string table) => s_months.SelectMany(month => SetsOf(table, month));

    static IEnumerable<Baked> Bake(string table)
    {
        var rows = CsvFile.Read(File.ReadAllText(table));
        var sets = new List<(int Set, MonthlyEventBundle Month)>();
        foreach (var month in s_months)
        {
            var picture = AtlasBaker.DrawPng(PictureOf(table, month));
            var names = Texts($"{NameOf(month)}.name");
            foreach (var (set, sayings) in SetsOf(table, month).Index())
            {
                var bundle = new MonthlyEventBundle
                {
                    Month = month, BundleNames = names, ShortBundleNames = names, Descriptions = Texts($"{NameOf(month)}.description"),
                    BundleIcon = $"{NameOf(month)}-{Served.Hash(picture)}", Levels = MakeLevels(sayings, month),
                };
                if (rows.Find(row => row.Values[0] == $"{NameOf(month)}.cipher").Values is [_, var cipher, ..]) bundle.ChipherId = cipher;
                sets.Add((set, bundle));
            }
            yield return Served.File($"Zarnock/Image/{sets[^1].Month.GetBundleIcon()}.png", picture);
        }

        var version = $"1.0.0-{Served.Hash(LevelsJson.Write(sets.ConvertAll(static set => set.Month)))}";
        foreach (var (set, month) in sets) yield return Served.File($"months/{version}/{(int)month.Month}.{set}.json", LevelsJson.Write(month));
        yield return new(
            new() { Address = nameof(MonthlyEventLevelsConfig), Kind = "settings", File = $"settings/{nameof(MonthlyEventLevelsConfig)}.json" },
            Encoding.UTF8.GetBytes($$"""{ "levelsLoaderCurrentVersion": "{{version}}" }"""));

        List<TranslateVariant> Texts(string key) => rows.Find(row => row.Values[0] == key).Values is { } texts && texts.Length == rows[0].Values.Length
            ? [.. rows[0].Values.Zip(texts).Skip(1).Select(text => new TranslateVariant(Enum.Parse<SystemLanguage>(text.First), text.Second))]
            : throw new ContentMistake(table, 1, $"\"{key}\" needs a text in every language.");
    }

    static List<LevelData> MakeLevels(string file, MonthType month)
    {
        var days = DateTime.DaysInMonth(LeapYear, (int)month);
        var levels = new Campaign(file, evenPlan: s_plan).Levels;
        if (levels.Count != days) throw new ContentMistake(file, 1, $"{month} has {days} days, and here are {levels.Count} sayings.");
        return [.. levels.Select(level => new LevelData
        {
            LevelVariant = [new() { LevelTextOriginal = level.Saying.Text, LevelTextEncrypted = level.TaggedMask, Author = $"The {level.Saying.Author}" }],
        })];
    }

    static string NameOf(MonthType month) => month.ToString().ToLowerInvariant();

    static IEnumerable<string> SetsOf(string table, MonthType month) => Saying.SetsOf(Served.Source(table, $"quotes/calendar.{NameOf(month)}.en.txt"));

    static string PictureOf(string table, MonthType month) => Served.Source(table, $"calendar/{NameOf(month)}.svg");
}
