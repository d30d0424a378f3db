/*
 * Turns each file of sayings into a job that builds a campaign on the shared plan and writes its
 * levels as JSON once. That one string gives the version, the served file and the scrambled text
 * asset, so all three carry the same levels. FindSayings reports the plan that Bake uses.
 */
using System.Text;
using Zarnock.Engine.Platform;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Levels;

namespace Zarnock.Tools.Content;

/// <summary>Makes the levels that follow a day's tasks: once for the content server, which gives them their dates, and once for days without it.</summary>
sealed class SecretsBaker() : Baker("quotes", "secrets.en.txt")
{
    /// <summary>Who has done nine tasks is warm.</summary>
    static readonly LevelPlan s_plan = new(progress: 0.6f, effort: 62);

    public override IEnumerable<(string File, LevelPlan? Plan)> FindSayings(IReadOnlyList<string> files) => files.Select(static file => (file, (LevelPlan?)s_plan));

    /// <summary>
    /// Mask and key files count as inputs only where they exist; the sayings file is listed
    /// regardless.
    /// </summary>
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) =>
        files.Select(file => new Job("secrets", [file, .. new[] { MaskFile.PathOf(file), Served.KeySource(file) }.Where(File.Exists)], () => Bake(file)));

    static IEnumerable<Baked> Bake(string file)
    {
        // The Id hashes the text alone, so a new mask keeps it.
        var levels = LevelsJson.Write(new Campaign(file, evenPlan: s_plan).Levels.Select(level => new LevelVariant
        {
            Id = $"en_secret_{Served.Hash(level.Saying.Text)}",
            LevelTextOriginal = level.Saying.Text,
            LevelTextEncrypted = level.TaggedMask,
            Author = $"The {level.Saying.Author}",
        }).ToList());

        // Hashing the whole JSON means that even a changed mask gives another version.
        var place = new DailyTaskLevelLoaderRemoteData
        {
            LevelsLoaderUrl = "https://services.zarnock.local/secret-levels", ConfigName = "Default", Version = $"1.0.0-{Served.Hash(levels)}",
        };
        yield return Served.File("remote/daily_task_level_loader_data.json", LevelsJson.Write(place));
        // Named by the version just written above, so the two must match.
        yield return Served.File($"confessions/{place.Version}.json", levels);

        var name = DailyTaskLocalLevelsLoader.AssetOf(SystemLanguage.English);
        yield return new(new() { Address = name, Kind = "text", File = $"text/{name}.txt" }, Encoding.UTF8.GetBytes(Served.Scramble(levels, file)));
    }
}
