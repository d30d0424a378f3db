using System.Globalization;
using System.Net;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;
using static Zarnock.Game.Levels.LevelSegmentationCodeType;

namespace Zarnock.LocalServices;

/// <summary>
/// Gives out the levels of the campaign. Whoever has solved them all gets those of the configuration "Again": there they come again behind the last one,
/// without end, and every other time with other letters to find.
/// </summary>
public sealed class LocalCampaign() : LocalEndpoint("levels")
{
    const string Once = "Default", Again = "Again", Metafile = "metafile.txt";
    const int BundleSize = 10;

    /// <summary>More levels than anybody solves.</summary>
    const int Endless = 1_000_000;

    /// <summary>The levels before it are for beginners, and come once.</summary>
    const int FirstToReturn = 30;

    readonly string m_key = VelkLiteProcessor.GetKey(GameSettings.Get<VelkConfigContainer>());

    protected override HttpResponseMessage Answer(HttpRequestMessage request, string[] path)
    {
        var text = path is [var version, Again, .. var rest] ? TellAgain(version, rest) : Find(string.Join('/', path));
        return text is null ? new(HttpStatusCode.NotFound) : new(HttpStatusCode.OK) { Content = new StringContent(text) };
    }

    /// <summary>Null for a file that there isn't.</summary>
    string? TellAgain(string version, string[] path)
    {
        if (Find($"{version}/{Once}/{Metafile}") is not { } metafile) return null;
        var counts = LevelsJson.Read<BundleLevelMetaData>(Unpack(metafile)).LevelsCount;
        return path switch
        {
            [Metafile] => Pack(new BundleLevelMetaData { LevelsCount = counts.ToDictionary(static count => count.Key, static _ => Endless) }),
            [var language, var file] when counts.TryGetValue(language, out var count)
                && int.TryParse(Path.GetFileNameWithoutExtension(file), NumberStyles.None, CultureInfo.InvariantCulture, out var bundle) && bundle < Endless / BundleSize =>
                Pack(MakeBundle($"{version}/{Once}/{language}", bundle, count)),
            _ => null,
        };
    }

    List<LevelVariant> MakeBundle(string folder, int bundle, int count)
    {
        var (first, bundles) = (Math.Min(FirstToReturn, count - 1), new Dictionary<int, List<LevelVariant>>());
        return [.. Enumerable.Range(bundle * BundleSize, BundleSize).Select(index =>
        {
            var (round, place) = index < count ? (0, index) : ((index - first) / (count - first), first + (index - first) % (count - first));
            if (!bundles.TryGetValue(place / BundleSize, out var levels))
                levels = bundles[place / BundleSize] = LevelsJson.ReadBundle(Unpack(Find($"{folder}/{place / BundleSize}.txt") ?? ""));
            var level = levels[place % BundleSize];
            if (round > 0) level.Id += $"_{round + 1}";
            if (round % 2 == 1) ChangeMasks(level);
            return level;
        })];
    }

    /// <summary>Everybody gets the masks of those who play a little better, and the best players those below their own.</summary>
    static void ChangeMasks(LevelVariant level)
    {
        var (masks, stages) = (level.AlternativeLevelTextEncrypted, level.SublevelList);
        level.AlternativeLevelTextEncrypted = masks.ToDictionary(static mask => mask.Key, mask => masks.GetValueOrDefault(OtherThan(mask.Key), mask.Value));
        level.SublevelList = stages.ConvertAll(own => new LevelVariant.SublevelData
        {
            LevelSegmentationCodeType = own.LevelSegmentationCodeType,
            SublevelText = (stages.Find(other => other.LevelSegmentationCodeType == OtherThan(own.LevelSegmentationCodeType)) ?? own).SublevelText,
        });
    }

    static LevelSegmentationCodeType OtherThan(LevelSegmentationCodeType players) => players switch
    {
        Easy => Normal,
        Normal or Expert => Hard,
        _ => Expert,
    };

    static string? Find(string path) =>
        AssetCatalog.Entries.FirstOrDefault(entry => entry.File == $"server/levels/{path}") is { } file ? File.ReadAllText(file.FilePath) : null;

    string Pack(object levels) => VelkLiteProcessor.EncryptCompress(LevelsJson.Write(levels), m_key);
    string Unpack(string text) => VelkLiteProcessor.DecryptCompress(text, m_key);
}
