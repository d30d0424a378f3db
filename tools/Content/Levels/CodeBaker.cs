/*
 * Bakes each file of sayings for a code into one JSON file of levels. The file's name gives the
 * code, Campaign chooses or checks the masks, and LevelBaker.MakeLevels shapes the levels.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Services;

namespace Zarnock.Tools.Content;

/// <summary>Makes the levels that a code brings: "code.bottle.en.txt" belongs to "LV_BOTTLE".</summary>
sealed class CodeBaker() : Baker("quotes", "code.*.en.txt")
{
    /// <summary>Anybody may enter a code, at any time.</summary>
    static readonly LevelPlan s_plan = new(progress: 0.4f, effort: 44);

    public override IEnumerable<(string File, LevelPlan? Plan)> FindSayings(IReadOnlyList<string> files) => files.Select(static file => (file, (LevelPlan?)s_plan));

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file =>
    {
        // Only what stands between the first two dots counts.
        var code = PromoCodes.LevelsPrefix + Path.GetFileName(file).Split('.')[1].ToUpperInvariant();
        return new Job($"codes/{code}", [file, .. new[] { MaskFile.PathOf(file) }.Where(File.Exists)], () => [Served.File($"code-levels/{code}.json", Bake(file))]);
    });

    /// <summary>
    /// One plan for all means one set of masks, so MakeLevels leaves the alternatives empty.
    /// </summary>
    static string Bake(string file) => LevelsJson.Write(LevelBaker.MakeLevels(new Campaign(file, evenPlan: s_plan)));
}
