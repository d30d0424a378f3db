using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Save;

namespace Zarnock.Game.Levels;

/// <summary>
/// Lets a level stay as it was begun when its bundle comes in a new version. The saying may have other words or letters to find by then, and what the player
/// has found would fit nowhere.
/// </summary>
public sealed class BegunLevels(SaveLevelsController saves)
{
    /// <summary>The new bundle, with the begun levels of the former one in their places.</summary>
    /// <param name="path">Where it is to lie: VERSION/CONFIGURATION/LANGUAGE/FILE.</param>
    /// <param name="content">Scrambled, as it came.</param>
    public string KeepIn(string path, string content)
    {
        if (FindFormer(path) is not { } file) return content;
        try
        {
            var (former, bundle) = (Read(File.ReadAllText(file)), Read(content));
            var (ids, hasKept) = (bundle.SelectTokens("$..id").Select(static id => (string?)id).ToHashSet(), false);
            foreach (var level in former.Descendants().OfType<JObject>().ToArray())
            {
                if ((string?)level["id"] is not { } id || !saves.IsExistSaveLevelData(id) || bundle.SelectToken(level.Path) is not JObject present) continue;
                // One that only stands elsewhere now is found there.
                if ((string?)present["id"] != id && ids.Contains(id)) continue;
                present.Replace(level);
                hasKept = true;
            }
            return hasKept ? VelkLiteProcessor.EncryptCompress(bundle[0].ToString(Formatting.None)) : content;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException or InvalidDataException or JsonException or ArgumentException)
        {
            // Whoever reads the new one tells what is wrong with it, and without the former there is nothing to keep.
            return content;
        }
    }

    static string? FindFormer(string path)
    {
        var version = Path.GetFullPath(Path.Combine(path, "../../.."));
        var (versions, inner) = (Path.GetDirectoryName(version)!, Path.GetRelativePath(version, path));
        if (!Directory.Exists(versions)) return null;
        return Directory.GetDirectories(versions).Where(other => other != version).Select(other => Path.Combine(other, inner)).Where(File.Exists)
            .MaxBy(File.GetLastWriteTimeUtc);
    }

    /// <summary>In a list of one, so that each level has something around it.</summary>
    static JArray Read(string content) => [JsonTree.Parse<JToken>(VelkLiteProcessor.DecryptCompress(content))];
}
