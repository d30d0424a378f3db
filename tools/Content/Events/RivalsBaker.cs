/*
 * Turns the table of rivals' names into one JSON settings file. Plan makes a job for each table,
 * and Bake runs only when the job's Make is called. Bake parses the table into a list of names per
 * language, and the first rule that is broken stops it with a ContentMistake, so that no asset
 * comes of a bad table.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Assets;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Tools.Content;

/// <summary>Makes the settings with the names of rivals from their table.</summary>
sealed class RivalsBaker() : Baker("events", "rivals.csv")
{
    const string Address = nameof(TournamentBotsConfig), BakedFile = $"settings/{Address}.json";

    /// <summary>The largest field of rivals, and the player.</summary>
    const int FewestNames = 20;

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file =>
        new Job(BakedFile, [file], () => [new(new AssetEntry { Address = Address, Kind = "settings", File = BakedFile }, Bake(file))]));

    static byte[] Bake(string file)
    {
        var languages = TournamentBotsConfig.ParseBotNames(File.ReadAllText(file));
        // Repeats lower the distinct count: 25 names with one twice give 24, less than 25. 19
        // different names are less than 20.
        var poor = languages.FindAll(language => language.BotNamesList.Distinct().Count() < Math.Max(language.BotNamesList.Count, FewestNames));
        if (poor.Count > 0)
        {
            throw new ContentMistake(file, 1,
                $"At least {FewestNames} names, and none twice, are needed in {string.Join(", ", poor.Select(language => language.SystemLanguage))}.");
        }

        if (languages.Find(language => language.BotNamesList.Count != languages[0].BotNamesList.Count) is { } uneven)
            throw new ContentMistake(file, 1, $"A line names one person in all languages. {uneven.SystemLanguage} has more or fewer names than {languages[0].SystemLanguage}.");
        if (languages.SelectMany(language => language.BotNamesList.Index()).GroupBy(name => name.Item)
            .FirstOrDefault(same => same.DistinctBy(name => name.Index).Count() > 1) is { } shared)
            throw new ContentMistake(file, shared.Last().Index + 2, $"{shared.Key} is somebody else in another language.");

        // The member names become the JSON keys.
        var lists = languages.Select(language => new { systemLanguage = language.SystemLanguage, botNamesList = language.BotNamesList });
        return System.Text.Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(new { tournamentBotNameDataList = lists }));
    }
}
