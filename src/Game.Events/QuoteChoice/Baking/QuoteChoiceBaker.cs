/*
 * Turns the themes' texts, sayings and drawings into the files that the game downloads. Plan makes
 * two jobs for each texts file: BakeLevels writes one scrambled bundle per language, and
 * BakePictures writes a catalog with the atlas and the title colors. ReadThemes gathers the
 * sayings under their speakers and checks them before anything is written. The theme's Id ties it
 * all together: it is the bundle id, the icon name, the name of the drawing and the start of the
 * text keys.
 */
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.Events.QuoteChoice;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui;

namespace Zarnock.Tools.Content;

/// <summary>
/// Makes what the reels choose from. A theme is a speaker, with a picture and two lines in "events/choice"; a mood is a file of sayings;
/// the length is counted. Each theme needs a saying for every pair of its moods and lengths.
/// </summary>
sealed class QuoteChoiceBaker() : Baker("events/choice", "texts.csv")
{
    /// <summary>As the calendar of events names them.</summary>
    const string Version = "1", ConfigName = "Default";

    const string Catalog = "quote_choice";
    /// <summary>
    /// Counted in letters, both bounds included.
    /// </summary>
    const int LongestShort = 45, LongestMedium = 75;

    sealed record Theme(Townsperson Speaker, List<QuoteChoiceLevelData> Levels)
    {
        /// <summary>
        /// A speaker called "Night Watchman" gets "night-watchman"; the drawing and the rows in the
        /// texts file must be named to match.
        /// </summary>
        public string Id => Speaker.Name.ToLowerInvariant().Replace(' ', '-');
    }

    public override IEnumerable<(string File, LevelPlan? Plan)> FindSayings(IReadOnlyList<string> files) =>
        files.SelectMany(SayingsFiles).Select(static sayings => (sayings.File, (LevelPlan?)sayings.Plan));

    /// <summary>
    /// Goes up from the texts file itself, so the first ".." only removes its name:
    /// "x/events/choice/texts.csv" leads to "x/quotes/choice.light.en.txt". A mood without a file
    /// is left out.
    /// </summary>
    static IEnumerable<(string File, EQuoteChoiceMood Mood, LevelPlan Plan)> SayingsFiles(string texts) =>
        from mood in Enum.GetValues<EQuoteChoiceMood>()
        let file = Path.GetFullPath(Path.Combine(texts, $"../../../quotes/choice.{mood.ToString().ToLowerInvariant()}.en.txt"))
        where File.Exists(file)
        select (file, mood, PlanOf(mood));

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.SelectMany(texts =>
    {
        var sayings = SayingsFiles(texts).Select(source => source.File).ToArray();
        // Ordinal order does not depend on the machine's culture, so the atlas gets its pictures
        // in the same order everywhere.
        var pictures = Directory.GetFiles(Path.GetDirectoryName(texts)!, "*.svg").Order(StringComparer.Ordinal).ToArray();
        // All that the levels are made from, the key's source included. Masks are listed only
        // where they exist.
        string[] sources = [texts, .. sayings, .. sayings.Select(MaskFile.PathOf).Where(File.Exists), Served.KeySource(sayings[0])];
        return (Job[])[new("choice/levels", sources, () => BakeLevels(texts)), new("choice/pictures", pictures, () => BakePictures(pictures))];
    });

    /// <summary>What lies on the board is work enough.</summary>
    static LevelPlan PlanOf(EQuoteChoiceMood mood) => mood switch
    {
        EQuoteChoiceMood.Light => new(progress: 0.15f, effort: 0) { EffortPerLetter = 0.6f },
        EQuoteChoiceMood.Classic => new(progress: 0.45f, effort: 0) { EffortPerLetter = 0.9f },
        EQuoteChoiceMood.Deep => new(Progress: 0.5f, Effort: 0, ELevelDifficulty.Hard, Thinking: 0.42f, MostHidden: 0.82f) { EffortPerLetter = 1.1f },
        _ => new(progress: 0.3f, effort: 0) { EffortPerLetter = 0.8f },
    };

    static IEnumerable<Baked> BakeLevels(string texts)
    {
        var content = File.ReadAllText(texts);
        TranslationBaker.Check(texts, content);
        // Read once for all languages: the sayings stay the same, and only the names and
        // descriptions are translated.
        var (rows, themes) = (CsvFile.Read(content).ConvertAll(row => row.Values), ReadThemes(texts));
        foreach (var language in Served.Languages)
        {
            // Column 0 holds the keys. A language without a column gives -1, which Max turns into
            // 1, the first column of texts.
            var column = Math.Max(rows[0].ToList().IndexOf(language.ToString()), 1);
            var json = LevelsJson.Write(themes.ConvertAll(theme => new QuoteChoiceEventBundle
            {
                BundleId = theme.Id, ThemeIcon = theme.Id, Levels = theme.Levels,
                ThemeName = Text($"{theme.Id}.name"), ThemeDescription = Text($"{theme.Id}.description"),
            }));
            // The file name comes from the loader's own constant, so that both sides agree on it.
            yield return Served.File($"Zarnock/Levels/QuoteChoice/{Version}/{ConfigName}/{language}/{QuoteChoiceRemoteEventLevelsLoader.BundleId}.txt",
                Served.Scramble(json, Path.GetDirectoryName(texts)!));

            string Text(string key) => rows.Find(row => row[0] == key)?[column] ?? throw new ContentMistake(texts, 1, $"\"{key}\" is missing.");
        }
    }

    static List<Theme> ReadThemes(string texts)
    {
        // Starts with a theme for each person in the town, so that an author can be looked up;
        // those left without sayings are removed below.
        var themes = Townsperson.All.Select(person => new Theme(person, [])).ToList();
        foreach (var (file, mood, plan) in SayingsFiles(texts))
        foreach (var level in new Campaign(file, evenPlan: plan).Levels)
        {
            var (saying, length) = (level.Saying, LengthOf(level.Saying));
            var theme = themes.Find(theme => theme.Speaker.Name == saying.Author)
                ?? throw new ContentMistake(file, saying.Line, $"There is no {saying.Author} in the town.");
            // FindLevel takes the first match for a mood and length, so a second one would never
            // be reached.
            if (theme.Levels.Exists(other => (other.Mood, other.Length) == (mood, length)))
                throw new ContentMistake(file, saying.Line, $"The {saying.Author} has a saying of the length {length} above, and only that would be played.");

            // The id is made from the text, so a reworded saying counts as a new level.
            theme.Levels.Add(new()
            {
                Mood = mood, Length = length,
                LevelVariant = new()
                {
                    Id = $"en_choice_{Served.Hash(saying.Text)}", LevelTextOriginal = saying.Text, LevelTextEncrypted = level.TaggedMask,
                    Author = $"The {saying.Author}", Difficulty = plan.Difficulty,
                },
            });
        }

        themes.RemoveAll(theme => theme.Levels is []);
        // Comes after the removal, so that a person without sayings needs no drawing.
        foreach (var theme in themes) CheckWhole(theme, texts);
        return themes;
    }

    /// <summary>Mood and length are drawn each by itself.</summary>
    static void CheckWhole(Theme theme, string texts)
    {
        if (!File.Exists(Path.Combine(Path.GetDirectoryName(texts)!, $"{theme.Id}.svg")))
            throw new ContentMistake(texts, 1, $"The picture \"{theme.Id}.svg\" is missing.");

        // The lengths of all the theme's moods together; each mood must have every one of them. If
        // Light has Short and Medium but Deep only Short, Deep lacks Medium, and the mistake is
        // reported in Deep's file. Moods that the theme does not have at all are not asked for.
        var lengths = theme.Levels.Select(level => level.Length).Distinct().ToList();
        foreach (var mood in theme.Levels.GroupBy(level => level.Mood, level => level.Length))
            if (lengths.Except(mood).ToList() is [var missing, ..])
                throw new ContentMistake(SayingsFiles(texts).First(source => source.Mood == mood.Key).File, 1,
                    $"The {theme.Speaker.Name} lacks a saying of the length {missing}.");
    }

    /// <summary>
    /// Up to 45 letters is Short, 46 to 75 Medium, and from 76 on Long.
    /// </summary>
    static EQuoteChoiceLength LengthOf(Saying saying) =>
        saying.LetterCount <= LongestShort ? EQuoteChoiceLength.Short : saying.LetterCount <= LongestMedium ? EQuoteChoiceLength.Medium : EQuoteChoiceLength.Long;

    static IEnumerable<Baked> BakePictures(string[] pictures)
    {
        // The empty theme serves only to form the id by the same rule as for the levels. Each
        // title color lies a fifth of the way from the person's color to the ink.
        var colors = Townsperson.All.Select(person => new QuoteChoiceIconsVisualData
        {
            IconId = new Theme(person, []).Id, TitleColor = Color.Lerp(person.Color, Kit.Ink, 0.2f),
        });
        // Each picture goes into the atlas under its file name without extension, which is what
        // ThemeIcon holds.
        return RemoteCatalog.Bake(Catalog,
            (QuoteChoiceContentLoader.AtlasKey, "atlas", AtlasBaker.Pack(pictures.Select(file => (Path.GetFileNameWithoutExtension(file), AtlasBaker.DrawBitmap(file))))),
            (QuoteChoiceContentLoader.VisualDataKey, "text", Encoding.UTF8.GetBytes(PaletteJson.Write(colors))));
    }
}
