/*
 * Plans one job for each file of sayings and, when it runs, turns the file into everything the
 * game downloads for this mode. Plan names the sources a job depends on; Bake draws the pictures,
 * packs the levels into bundles and derives the version from both. The order of the levels ties it
 * together, as pictures and bundles are both named by their index.
 */
using Zarnock.Game.Events.PictureClues;
using Zarnock.Game.Levels;

namespace Zarnock.Tools.Content;

/// <summary>Makes the levels in which a picture stands for some words: their bundles, their pictures, and the remote value that tells where they lie.</summary>
sealed class PictureCluesBaker() : Baker("quotes", "pictures.en.txt")
{
    const int BundleSize = 10;

    /// <summary>The picture gives much away, so the rest may be a little harder.</summary>
    static readonly LevelPlan s_plan = new(progress: 0.45f, effort: 48);

    public override IEnumerable<(string File, LevelPlan? Plan)> FindSayings(IReadOnlyList<string> files) => files.Select(static file => (file, (LevelPlan?)s_plan));

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file =>
    {
        // Reading the pictures' paths here means that a saying without picture words already
        // throws while planning. Paths that do not exist are left out of the job's sources.
        var sources = Saying.ReadAll(file).Select(saying => PictureOf(saying, file)).Append(MaskFile.PathOf(file)).Append(Served.KeySource(file));
        return new Job("picture-clues", [file, .. sources.Where(File.Exists)], () => Bake(file));
    });

    static IEnumerable<Baked> Bake(string file)
    {
        var levels = new Campaign(file, evenPlan: s_plan).Levels;
        // Must come before the bundles: PictureOf throws for a saying without a phrase, and
        // MakeLevel relies on that when it takes the phrase as not null.
        var pictures = levels.Select(level => AtlasBaker.DrawPng(PictureOf(level.Saying, file))).ToArray();
        // 23 levels become bundles of 10, 10 and 3.
        var bundles = levels.Select(MakeLevel).Chunk(BundleSize).Select(LevelsJson.Write).ToArray();

        // The hash covers all bundles and pictures, so a change in any of them leads to a new
        // version and with it a new folder.
        var place = new PictureCluesBundleLoaderData { Version = $"1.0.0-{Served.Hash(string.Concat(bundles.Concat(pictures.Select(Served.Hash))))}" };
        yield return Served.File("remote/picture_clues_bundle_loader_data.json", LevelsJson.Write(place));

        // The slash at the front of the path is cut off, which makes the folder a relative one.
        var folder = $"{new Uri(place.ServerPath).AbsolutePath[1..]}/{place.Version}/{place.ConfigName}";
        var count = new BundleLevelMetaData { LevelsCount = Served.Languages.ToDictionary(language => language.ToString(), _ => levels.Count) };
        yield return Served.File($"{folder}/metafile.txt", Served.Scramble(LevelsJson.Write(count), file));
        // Numbered through all levels, not anew in each bundle: the first picture of the second
        // bundle has index 10.
        foreach (var (index, picture) in pictures.Index()) yield return Served.File($"{folder}/Pictures/{PictureCluesDataProvider.GetPictureName(index)}.png", picture);
        // Each bundle is scrambled once, and every language gets the same text.
        foreach (var (index, bundle) in bundles.Select(bundle => Served.Scramble(bundle, file)).Index())
            foreach (var language in Served.Languages) yield return Served.File($"{folder}/{language}/{index}.txt", bundle);
    }

    /// <summary>The game finds the words by their letters, not by their place.</summary>
    static LevelVariant MakeLevel(Campaign.Level level) => new()
    {
        Id = $"en_picture_{Served.Hash(level.Saying.Text)}",
        LevelTextOriginal = level.Saying.Text,
        LevelTextEncrypted = $"<pic w={PhraseOf(level.Saying)!.Replace(' ', '_')}></pic>{level.TaggedMask.Replace("<pic>", "").Replace("</pic>", "")}",
        Author = $"The {level.Saying.Author}",
    };

    /// <summary>
    /// Only the first picture tag of a saying counts; null if it has none.
    /// </summary>
    static string? PhraseOf(Saying saying) => saying.Tags.FirstOrDefault(tag => tag.Tag == LevelTags.Picture)?.ResultText.ToLowerInvariant();

    /// <summary>
    /// The phrase "Hot Dog" is looked for as pictures/hot-dog.svg, while the level's own tag writes
    /// it as hot_dog.
    /// </summary>
    static string PictureOf(Saying saying, string file) => PhraseOf(saying) is { } phrase
        ? Served.Source(file, $"pictures/{phrase.Replace(' ', '-')}.svg")
        : throw new ContentMistake(file, saying.Line, "Each of these sayings needs words in <pic></pic>.");
}
