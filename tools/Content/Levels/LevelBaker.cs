/*
 * Bakes the campaign's sayings into encrypted bundles, a count of levels for each language, and
 * settings that name their version. Bake builds a Campaign, which chooses or checks the masks,
 * shapes its levels with MakeLevels, and hashes the bundles into the version that names their
 * folder. The count and the first bundle also go out as text assets. CodeBaker uses MakeLevels
 * too, for campaigns with one plan for all players.
 */
using System.Text;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;

namespace Zarnock.Tools.Content;

/// <summary>
/// Makes the levels of the campaign from its sayings, in bundles as the content server gives them out. Any change of a level makes a new
/// version, so that the game doesn't go on with what it fetched before.
/// </summary>
sealed class LevelBaker() : Baker("quotes", "campaign.en.txt")
{
    const int BundleSize = 10;
    const string Configuration = "Default";

    /// <summary>Until there are sayings in a language, its players get the English ones.</summary>
    static readonly SystemLanguage[] s_languages = [.. Enum.GetValues<SystemLanguage>().Where(language => language != SystemLanguage.Unknown)];

    /// <summary>
    /// No plan is given, as Bake gives none to Campaign either: there each level's plan follows
    /// from its place.
    /// </summary>
    public override IEnumerable<(string File, LevelPlan? Plan)> FindSayings(IReadOnlyList<string> files) => files.Select(static file => (file, (LevelPlan?)null));

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file =>
    {
        // The first ".." takes away the file's name and the second its folder, so "settings" is
        // looked for beside the folder of the sayings.
        var keySettings = Path.GetFullPath(Path.Combine(file, $"../../settings/{nameof(VelkConfigContainer)}.json"));
        // The key settings count as a source, since another key changes the encrypted files.
        return new Job("levels", [file, .. new[] { MaskFile.PathOf(file), keySettings }.Where(File.Exists)], () => Bake(file, keySettings));
    });

    static IEnumerable<Baked> Bake(string file, string keySettings)
    {
        // MakeLevels is lazy, and the levels are both chunked and counted below. The array keeps
        // them from being made twice.
        var levels = MakeLevels(new Campaign(file)).ToArray();
        var key = VelkLiteProcessor.GetKey(SettingsBaker.Read<VelkConfigContainer>(keySettings));
        // 25 levels make bundles of 10, 10 and 5. Their order gives the file numbers, from 0.
        var bundles = levels.Chunk(BundleSize).Select(LevelsJson.Write).ToArray();
        var count = LevelsJson.Write(new BundleLevelMetaData { LevelsCount = s_languages.ToDictionary(language => language.ToString(), _ => levels.Length) });
        // Hashed before encryption, from the levels' own text. The settings and the folder must
        // carry the same version, or the bundles wouldn't be found under it.
        var version = $"0.1.0-{Served.Hash(string.Concat(bundles))}";

        yield return Text("settings", nameof(LevelsLoaderRemoteConfig), $"settings/{nameof(LevelsLoaderRemoteConfig)}.json",
            $$"""{ "levelsLoaderCurrentVersion": "{{version}}" }""");
        var folder = $"server/levels/{version}/{Configuration}";
        var metafile = VelkLiteProcessor.EncryptCompress(count, key);
        yield return Text("server", $"{folder}/metafile.txt", $"{folder}/metafile.txt", metafile);
        yield return Text("text", "levels.metafile", "text/levels.metafile.txt", metafile);
        foreach (var (index, bundle) in bundles.Index())
        {
            // Encrypted once for a bundle. Each language gets the same content, which is why the
            // count above is the same for all.
            var content = VelkLiteProcessor.EncryptCompress(bundle, key);
            foreach (var language in s_languages) yield return Text("server", $"{folder}/{language}/{index}.txt", $"{folder}/{language}/{index}.txt", content);
            if (index == 0) yield return Text("text", "levels.first", "text/levels.first.txt", content);
        }
    }

    /// <summary>
    /// An index means the same level in Levels, Difficulties and each list of LevelsFor. Where the
    /// campaign follows players, a level of one stage has its masks by player in
    /// AlternativeLevelTextEncrypted. A level with later stages leaves that empty and puts the
    /// texts and masks of all its stages into SublevelList, once for each kind of player, while its
    /// main text and mask are those of the first stage. The estimates for passing use the effort of
    /// all stages together.
    /// </summary>
    public static IEnumerable<LevelVariant> MakeLevels(Campaign campaign) => campaign.Levels.Select((level, index) => new LevelVariant
    {
        // What the text is called stays with it when others are put before it.
        Id = $"en_endless_{Served.Hash(level.Saying.Text)}",
        LevelTextOriginal = level.Saying.Text,
        LevelTextEncrypted = level.TaggedMask,
        AlternativeLevelTextEncrypted = level.LaterStages.Count > 0 || !campaign.FollowsPlayers ? []
            : campaign.LevelsFor.ToDictionary(levels => levels.Key, levels => levels.Value[index].TaggedMask),
        CurrentCodeType = campaign.FollowsPlayers ? LevelSegmentationCodeType.Normal : LevelSegmentationCodeType.Unknown,
        Author = $"The {level.Saying.Author}",
        Difficulty = campaign.Difficulties[index],
        PassedLevel = TownEstimate.Solve(level.Effort),
        PassedLevelFirstTry = TownEstimate.SolveAtOnce(level.Effort),
        SublevelList = level.LaterStages.Count == 0 ? [] :
        [
            .. campaign.LevelsFor.Select(levels => new LevelVariant.SublevelData
            {
                LevelSegmentationCodeType = levels.Key,
                SublevelText = new()
                {
                    LevelTextOriginal = [.. level.Stages.Select(stage => stage.Saying.Text)],
                    LevelTextEncrypted = [.. levels.Value[index].Stages.Select(stage => stage.TaggedMask)],
                },
            }),
        ],
    });

    /// <summary>
    /// Encoded as UTF-8 without a byte order mark, which GetBytes doesn't add.
    /// </summary>
    static Baked Text(string kind, string address, string path, string content) =>
        new(new AssetEntry { Address = address, Kind = kind, File = path }, Encoding.UTF8.GetBytes(content));
}
