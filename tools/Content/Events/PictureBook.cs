/*
 * Turns a folder of sources into what an event of picture book pages is played from: files of
 * levels on one side, a zip archive of looks and words on the other. The static MakeLevels goes
 * through the books and their files of sayings, has the private overload make levels of each file,
 * and returns the served files along with a description of each set. TakeTurns then needs those
 * descriptions to give runs their sets. MakeBundle works apart from this and packs texts,
 * settings, colours and drawn pictures. Both halves are tied together by the folder's name, which
 * becomes event name, path, id and prefix of text keys.
 */
using System.IO.Compression;
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Tools.Content;

/// <summary>
/// A folder with the colours of a book in "book.json", its words in "texts.csv", and a picture for each chapter: "1.svg" to "5.svg". Its
/// sayings lie with all others, and are shared evenly among the chapters. A book that has several sets of them opens with the next one when it returns.
/// </summary>
/// <param name="hasTokens">They lie on the boards of other modes, and the first ones that a player meets are explained by the book's rules.</param>
sealed class PictureBook(string folder, bool hasTokens = false)
{
    /// <summary>
    /// Ground is the colour that Tint gives for a share of 0, Accent the one for 1.
    /// </summary>
    sealed record Colors(Color Ground = default, Color Accent = default);

    /// <summary>A little more work than the campaign takes when its player meets the first book.</summary>
    public static readonly LevelPlan Plan = new(progress: 0.25f, effort: 48);

    /// <summary>
    /// Levels in one served file. MakePage also orders this many numbers.
    /// </summary>
    public const int BundleSize = 10;
    /// <summary>
    /// A set has a multiple of ten levels, so it divides by five without a rest. Another number
    /// here needs other pictures, texts and cases in MakePage, and a new look at that division.
    /// </summary>
    const int Chapters = 5;

    /// <summary>
    /// Must equal the event name of the book's runs letter for letter, because TakeTurns compares
    /// them with case.
    /// </summary>
    public string Name { get; } = Path.GetFileName(folder);
    /// <summary>
    /// Three steps up from the book's folder and then into "quotes". The name is put in lower case
    /// for the file, so a folder "Spring" looks for "book.spring.en.txt". The list is made anew
    /// whenever it is enumerated.
    /// </summary>
    public IEnumerable<string> SayingsFiles => Saying.SetsOf(Path.GetFullPath(Path.Combine(folder, $"../../../quotes/book.{Name.ToLowerInvariant()}.en.txt")));
    /// <summary>
    /// A file of masks may be absent and is then left out. Once it appears it joins the sources of
    /// the calendar's job, whose fingerprint changes with it.
    /// </summary>
    public IEnumerable<string> LevelSources => SayingsFiles.Concat(SayingsFiles.Select(MaskFile.PathOf)).Where(File.Exists);
    /// <summary>
    /// Sorted because the fingerprint of a job depends on the order of its sources, and the file
    /// system promises none. The frame lies outside the folder and has to be named, or a change to
    /// it would leave old archives in place.
    /// </summary>
    public IEnumerable<string> BundleSources => Directory.GetFiles(folder).Order(StringComparer.Ordinal).Append(FrameFile);

    /// <summary>
    /// Drawn only while enumerated, so a missing picture is reported then and not when the property
    /// is read.
    /// </summary>
    public IEnumerable<(string Name, byte[] Png)> Pictures => ChapterNumbers.Select(chapter => (PictureName(chapter), DrawPicture(chapter)));

    /// <summary>All books are bound alike.</summary>
    string FrameFile => Path.GetFullPath(Path.Combine(folder, "../../books/frame.svg"));

    static IEnumerable<int> ChapterNumbers => Enumerable.Range(1, Chapters);

    public static IEnumerable<(string File, LevelPlan? Plan)> SayingsOf(IEnumerable<PictureBook> books) =>
        books.SelectMany(static book => book.SayingsFiles).Select(static file => (file, (LevelPlan?)Plan));

    /// <summary>The levels of all sets as the content server has them, and what tells the game of each set.</summary>
    /// <param name="kind">The folder for books of this kind.</param>
    public static (List<ThematicsEventRemoteData> Sets, List<Baked> Files) MakeLevels(PictureBook[] books, string kind, string calendarFile)
    {
        var (sets, files) = (new List<ThematicsEventRemoteData>(), new List<Baked>());
        foreach (var (data, bundles) in books.SelectMany(static book => book.SayingsFiles.Select(book.MakeLevels)))
        {
            sets.Add(data);
            // The version is a hash of the levels, so changed sayings get a folder of their own
            // instead of replacing files under the old path.
            var folder = $"Zarnock/Levels/{kind}/{data.RootFolderName}/{data.Version}/{data.ConfigName}";
            // Each bundle is scrambled once and the same result is filed under every language.
            // Numbers start at 0: a set of 20 levels gives "0.txt" and "1.txt".
            foreach (var (index, bundle) in bundles.Select(bundle => Served.Scramble(bundle, calendarFile)).Index())
                files.AddRange(Served.Languages.Select(language => Served.File($"{folder}/{language}/{index}.txt", bundle)));
        }
        return (sets, files);
    }

    /// <summary>Gives each run the next set of its book.</summary>
    public static IEnumerable<(EventScheduleData Run, ThematicsEventRemoteData Book)> TakeTurns(
        IEnumerable<EventScheduleData> runs, List<ThematicsEventRemoteData> sets, string calendarFile) => runs.GroupBy(run => run.EventName).SelectMany(runs =>
    {
        // Keeps the order of the sets, which is that of the sayings files; the turns below follow
        // it.
        var own = sets.FindAll(set => set.EventsName == runs.Key);
        if (own.Count == 0) throw new ContentMistake(calendarFile, 1, $"There is no book \"{runs.Key}\".");
        // Counts the runs of this book alone, in the order they come in, and starts over after the
        // last set: with two sets, three runs get the first, the second and the first again.
        return runs.Select((run, index) => (run, own[index % own.Count]));
    });

    /// <summary>The bundles of a set as JSON, and what tells the game of them.</summary>
    (ThematicsEventRemoteData Data, string[] Bundles) MakeLevels(string sayingsFile)
    {
        var levels = LevelBaker.MakeLevels(new Campaign(sayingsFile, evenPlan: Plan)).ToArray();
        // Refuses an empty set and one such as 25 levels, which would leave a bundle half full and
        // chapters of unequal length.
        if (levels.Length == 0 || levels.Length % BundleSize != 0)
            throw new ContentMistake(sayingsFile, 1, $"The sayings of a book come in tens, and here are {levels.Length}.");
        // Has to come before the levels are written, since the JSON below and the version made
        // from it contain these values.
        foreach (var level in levels) (level.Id, level.Difficulty) = (level.Id.Replace("endless", Name), ELevelDifficulty.Easy);

        // 20 levels make two bundles of ten but five chapters of four, so a chapter may reach from
        // one bundle into the next.
        var (bundles, length) = (levels.Chunk(BundleSize).Select(LevelsJson.Write).ToArray(), levels.Length / Chapters);
        // Marks are spread evenly up to the end: four levels stand at 0.25, 0.5, 0.75 and 1.
        // Without the cast the division would be one of integers and give 0 for all but the last.
        var chapter = new ThematicsEventChapterData
        {
            ChapterElementList = [.. Enumerable.Range(1, length).Select(level => new PositionMarkData { Position = (float)level / length, Value = level })],
        };
        // The version is taken from the JSON before it is scrambled. All five entries of the
        // chapter list are one and the same object, so a change to one would show in all.
        return (new()
        {
            EventsName = Name,
            RootFolderName = Name,
            ConfigName = "Default",
            Version = Served.Hash(string.Concat(bundles)),
            LevelData = new() { ChapterList = [.. Enumerable.Repeat(chapter, Chapters)] },
        }, bundles);
    }

    /// <summary>The archive that the game fetches.</summary>
    public byte[] MakeBundle()
    {
        var colors = SettingsBaker.Read<Colors>(Path.Combine(folder, "book.json"));
        var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            Add("Config/Localization.csv", Encoding.UTF8.GetBytes(MakeTexts()));
            AddJson("EventSettings", MakeSettings());
            AddJson("Notification", new { Title = Term("title"), SubTitle = Term("description"), Priority = 1 });
            AddJson("CollectionPictures", ChapterNumbers.Select(chapter => MakePicture(chapter, colors)));
            AddJson("CollectionVisual", new CollectionPictureVisualData
            {
                BackgroundColor = colors.Ground,
                ConditionDataList = [new() { EventName = Name, IgnoreYear = true }],
            });
            AddJson("StyleConfig", MakeStyle(colors));
            Add($"Images/Core/{new EventBookStyle().BookFrameName}-min.png", AtlasBaker.DrawPng(FrameFile));
            foreach (var (name, png) in Pictures) Add($"Images/Collection/{name}.png", png);

            void AddJson(string name, object value) => Add($"Config/{name}.txt", Encoding.UTF8.GetBytes(PaletteJson.Write(value)));

            void Add(string path, byte[] content)
            {
                var entry = archive.CreateEntry($"{Name}/{path}");
                // The same sources make the same archive.
                entry.LastWriteTime = new DateTimeOffset(2024, 1, 1, 0, 0, 0, TimeSpan.Zero);
                // Closed at the end of each call, because an archive being created can have only
                // one entry open at a time.
                using var stream = entry.Open();
                stream.Write(content);
            }
        }
        // Read only after the archive is disposed, which writes the directory at the end of the
        // zip; before that the bytes are no complete archive.
        return bytes.ToArray();
    }

    /// <summary>
    /// The mistake is placed in "book.json", as the picture itself doesn't exist to be pointed at.
    /// </summary>
    byte[] DrawPicture(int chapter) => Path.Combine(folder, $"{chapter}.svg") is var file && File.Exists(file)
        ? AtlasBaker.DrawPng(file)
        : throw new ContentMistake(Path.Combine(folder, "book.json"), 1, $"Chapter {chapter} has no picture \"{chapter}.svg\".");

    /// <summary>With this in its name, the game keeps a text when the book is gone.</summary>
    string Term(string key) => $"{Name}.{key}.include_in_local";

    /// <summary>
    /// Names both the file in the archive and the reference to it in MakePicture; the two must stay
    /// equal.
    /// </summary>
    string PictureName(int chapter) => $"{Name.ToLowerInvariant()}-{chapter}";

    string MakeTexts()
    {
        var file = Path.Combine(folder, "texts.csv");
        var text = File.ReadAllText(file);
        TranslationBaker.Check(file, text);
        var rows = CsvFile.Read(text).ConvertAll(row => row.Values);
        string[] needed = ["title", "short", "description", .. hasTokens ? ["rules"] : Array.Empty<string>(), .. ChapterNumbers.Select(chapter => $"picture{chapter}")];
        // Compares the bare keys, so it must run before they are renamed below. Only the first
        // missing one is told.
        if (needed.Except(rows.Select(row => row[0])).FirstOrDefault() is { } missing) throw new ContentMistake(file, 1, $"\"{missing}\" is missing.");
        // Skips the heading. The other keys get the form that the settings and pictures refer to,
        // and since the rows are changed in place, Write sees the new keys.
        foreach (var row in rows.Skip(1)) row[0] = Term(row[0]);
        return CsvFile.Write(rows);
    }

    /// <summary>
    /// The rules are listed under the same condition that makes MakeTexts demand them, so this key
    /// always has a text behind it.
    /// </summary>
    EventItemSettings MakeSettings() => new()
    {
        EventId = Name,
        AnalyticsPlacement = "thematic_event",
        LocalizationItemList =
        [
            new() { ItemId = "title_key_1", LocalizationKey = Term("title") },
            new() { ItemId = "enter_button_title_key", LocalizationKey = Term("short") },
            new() { ItemId = "description_key", LocalizationKey = Term("description") },
            .. hasTokens ? [new() { ItemId = "rules_key", LocalizationKey = Term("rules") }] : Array.Empty<EventLocalizationItem>(),
        ],
    };

    /// <summary>
    /// The id keeps the case of the name and the picture's name doesn't: chapter 2 of "Spring" has
    /// the id "Spring_2" and the picture "spring-2".
    /// </summary>
    CollectionPictureItemData MakePicture(int chapter, Colors colors) => new()
    {
        Id = $"{Name}_{chapter}",
        EventName = Name,
        IllustrationCollectionName = PictureName(chapter),
        IllustrationMainName = PictureName(chapter),
        IllustrationTitle = Term($"picture{chapter}"),
        TitleColor = colors.Accent,
        BackgroundColor = colors.Ground,
    };

    /// <summary>No two chapters of a book open alike.</summary>
    static BookPageSettingsData MakePage(int chapter)
    {
        // More than a chapter has; those that it lacks don't count.
        var numbers = Enumerable.Range(1, BundleSize);
        // Chapters 2 and 4 share a root, as do 3 and 5, and differ by mirror or rotation. Sorting
        // is stable, so equal remainders stay in rising order: chapter 3 opens 2, 4, 6, 8, 10, 1,
        // 3, 5, 7, 9, chapter 4 opens 3, 6, 9, 1, 4, 7, 10, 2, 5, 8, and chapter 5 takes the odd
        // ones first.
        return new()
        {
            PuzzleRootNumber = chapter switch { 1 => 1, 3 or 5 => 2, _ => 3 },
            AngleOfRotation = chapter switch { 4 => 90, 5 => 270, _ => 0 },
            HorizontalMirror = chapter == 2,
            VerticalMirror = chapter == 3,
            OrderOfOpeningPuzzles = chapter switch
            {
                2 => [.. numbers.Reverse()],
                3 => [.. numbers.OrderBy(number => number % 2)],
                4 => [.. numbers.OrderBy(number => number % 3)],
                5 => [.. numbers.OrderBy(number => -(number % 2))],
                _ => [.. numbers],
            },
        };
    }

    /// <summary>All colours of the book and its levels lie between its two.</summary>
    VelkPaletteVisualData MakeStyle(Colors colors)
    {
        // Tints follow the two colours of the book, edges of the accent go a quarter of the way to
        // black, and ink, cards and gold come from Kit, so a book's ground and accent must also
        // suit those.
        var (ground, accent) = colors;
        return new()
        {
            Id = Name,
            ColorDataList =
            [
                new() { Id = "ground_color", Color = ground },
                new() { Id = "accent_color", Color = accent },
                new() { Id = "accent_edge_color", Color = Color.Lerp(accent, Color.Black, 0.25f) },
                new() { Id = "piece_color", Color = Tint(0.12f) },
            ],
            CellVisualData = new() { EnteredCellColor = accent },
            KeyboardData = new()
            {
                BackgroundColor = Tint(0.1f),
                StepButtonBackColor = Tint(0.17f),
                KeyVisualDataList =
                [
                    new() { SymbolStatus = EKeyStatus.Default, TextColor = Kit.Ink, BackgroundColor = Kit.CardColor, EdgeColor = Tint(0.22f) },
                    new() { SymbolStatus = EKeyStatus.Used, TextColor = accent, BackgroundColor = Kit.CardColor, EdgeColor = Tint(0.22f) },
                    new() { SymbolStatus = EKeyStatus.Solved, TextColor = Tint(0.42f), BackgroundColor = Tint(0.04f) },
                ],
            },
            EventBookStyle = new()
            {
                SelectMarkColor = accent,
                SelectTextMarkColor = Color.White,
                UnselectMarkColor = Tint(0.2f),
                UnselectTextMarkColor = Kit.Ink,
                SelectFrameMarkColor = Color.Lerp(accent, Color.Black, 0.25f),
                UnselectFrameMarkColor = Tint(0.34f),
                ProgressBarColor = Color.Lerp(Kit.Gold, accent, 0.12f),
                CompletedTextColor = accent,
                ShadowColor = Tint(0.4f),
                RightSidePageColor = Tint(0.26f),
                BottomSidePageColor2 = Tint(0.18f),
                BottomSidePageColor1 = Tint(0.1f),
            },
            BookPageSettingsDataList = [.. ChapterNumbers.Select(MakePage)],
        };

        // A share of 0.1 stays close to the ground, one of 0.42 goes almost halfway to the accent.
        Color Tint(float share) => Color.Lerp(ground, accent, share);
    }
}
