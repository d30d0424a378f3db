using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events.Excavation;

namespace Zarnock.Tools.Content;

/// <summary>Buries the words of each table in stages, in every language, and tells each run of the calendar what it digs for.</summary>
sealed class WordsExcavationBaker() : Baker("events", "excavation.json")
{
    const string List = "words_excavation";
    const int BonusPickaxes = 2, Attempts = 1000;

    sealed class Rules
    {
        public int LevelsToUnlock { get; set; }
        public List<Stage> Stages { get; set; } = [];
        public WordsExcavationEventData Run { get; set; } = new();
    }

    sealed record Stage(int Size = 0, int Words = 0, int Hard = 0, int Bonus = 0);

    public override string CalendarList => List;

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file =>
    {
        var folder = Path.GetDirectoryName(file)!;
        var (tables, calendar) = (Directory.GetFiles(folder, "*.csv").Order(StringComparer.Ordinal).ToArray(), Path.GetFullPath(Path.Combine(folder, "../calendar.json")));
        return new Job("events/excavation", [file, calendar, .. tables], () => Bake(file, calendar, tables));
    });

    static IEnumerable<Baked> Bake(string file, string calendar, string[] tables)
    {
        var (rules, runs) = (SettingsBaker.Read<Rules>(file), EventBaker.RunsOf(calendar, List));
        ContentMistake.ThrowIfAny(tables.Select(FindMissing));
        List<WordsExcavationSettings> sets = [.. tables.Select(table => MakeSet(table, rules.Stages))];
        if (sets.Count == 0) throw new ContentMistake(file, 1, "There is no table of words beside this file.");

        var remote = new WordsExcavationRemoteData
        {
            IsEventEnabled = true,
            CompletedLevesCountToUnlock = rules.LevelsToUnlock,
            EventsSettings = [.. runs.Select((run, i) => rules.Run with { EventId = run.EventId, SettingsId = sets[i % sets.Count].SettingsId })],
        };
        yield return EventBaker.Remote($"event_schedule_data_{List}", runs);
        yield return EventBaker.Remote("words_excavation_remote_data", remote);
        yield return EventBaker.Remote("words_excavation_settings_remote_data", new WordsExcavationSettingsRemoteData { Settings = sets });
    }

    /// <summary>A player digs in their own language, or not at all.</summary>
    static ContentMistake? FindMissing(string table)
    {
        var rows = CsvFile.Read(File.ReadAllText(table));
        var full = rows[0].Values.Where((_, column) => rows.TrueForAll(row => !string.IsNullOrEmpty(row.Values.ElementAtOrDefault(column))));
        return ContentMistake.FindMissing(table, "Words to dig for are missing in", full);
    }

    static WordsExcavationSettings MakeSet(string table, List<Stage> stages)
    {
        var (text, needed) = (File.ReadAllText(table), stages.Sum(stage => stage.Words));
        TranslationBaker.Check(table, text);
        var rows = CsvFile.Read(text);
        if (rows.Count - 1 != needed) throw new ContentMistake(table, 1, $"The stages need {needed} words, and here are {rows.Count - 1}.");

        var set = new WordsExcavationSettings { SettingsId = Path.GetFileNameWithoutExtension(table) };
        foreach (var (column, language) in rows[0].Values.Index().Skip(1))
        {
            var words = new Queue<string>(rows.Skip(1).Select(row => row.Values[column].ToUpperInvariant()));
            // The same sources bury the words in the same places.
            var random = new RandomSource(Convert.ToInt32(Served.Hash(set.SettingsId + language), 16));
            var data = new WordsExcavationStagesData
            {
                StagesData = [.. stages.Select(stage => Bury([.. Enumerable.Range(0, stage.Words).Select(_ => words.Dequeue())], stage, random, table))],
            };
            set.Settings.Add(new() { Language = language, CompressedSettings = JsonConvert.SerializeObject(data).CompressToBase64() });
        }
        return set;
    }

    static WordsExcavationFieldData Bury(List<string> words, Stage stage, RandomSource random, string table)
    {
        if (words.Find(word => word.Length > stage.Size || !word.All(char.IsLetter)) is { } wrong)
            throw new ContentMistake(table, 1, $"\"{wrong}\" is not a word of up to {stage.Size} letters.");
        var places = Enumerable.Range(0, Attempts).Select(_ => words.ConvertAll(word => Lay(word.Length, stage.Size, random)))
            .FirstOrDefault(lines => lines.SelectMany(line => line).Distinct().Count() == words.Sum(word => word.Length))
            ?? throw new ContentMistake(table, 1, $"There is no room for {string.Join(", ", words)} in one stage.");

        var letters = places.SelectMany(line => line).Zip(string.Concat(words)).ToDictionary(pair => pair.First, pair => $"{pair.Second}");
        List<WordsExcavationFieldCellData> cells = [.. Enumerable.Range(0, stage.Size * stage.Size).Select(i => new Coordinate(i % stage.Size, i / stage.Size))
            .Select(place => new WordsExcavationFieldCellData { Coordinate = place, Strength = 1, Value = letters.GetValueOrDefault(place, "") })];
        foreach (var cell in Some(cells.FindAll(cell => cell.Value == ""), stage.Bonus)) cell.Value = $"{BonusPickaxes}";
        foreach (var cell in Some([.. cells], stage.Hard)) cell.Strength = 2;
        return new() { Width = stage.Size, Height = stage.Size, Cells = cells, WordsCoordinates = places.ConvertAll(line => new WordData { CharactersCoordinates = line }) };

        IEnumerable<WordsExcavationFieldCellData> Some(List<WordsExcavationFieldCellData> from, int count)
        {
            random.Shuffle(from);
            return from.Take(count);
        }
    }

    /// <summary>Anywhere, across or down.</summary>
    static List<Coordinate> Lay(int length, int size, RandomSource random)
    {
        var (isAcross, line, start) = (random.Range(0, 2) == 0, random.Range(0, size), random.Range(0, size - length + 1));
        return [.. Enumerable.Range(start, length).Select(along => isAcross ? new Coordinate(along, line) : new Coordinate(line, along))];
    }
}
