/*
 * Reads one text of sayings for each language, hides the letters that stand in brackets, and
 * encrypts the result with the key from the settings. Plan makes a single job for all languages,
 * and its Bake calls ReadLevels for each file, which in turn asks FindMistake about each level.
 * The same encrypted bytes go out twice: as a text asset of their own and as an entry of the zip
 * archive. A mistake is thrown as a ContentMistake that names the file and line.
 */
using System.IO.Compression;
using System.Text;
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;

namespace Zarnock.Tools.Content;

/// <summary>Makes the levels of the guided start: a list for each language that comes with the program, and all of them as the server's archive.</summary>
sealed partial class TutorialBaker() : Baker("tutorial", "*.txt")
{
    const int LevelsCount = 5;

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files)
    {
        if (files.Count == 0) yield break;
        var (keySettings, remoteValue) = (Beside($"settings/{nameof(VelkConfigContainer)}.json"), Beside("server/remote/gameplay_tutorial_remote_data.json"));
        // One job for all files, because they share one archive. The key settings and the remote
        // value are among its sources, since the key and the names in the archive come from them.
        yield return new Job("tutorial", [.. files, keySettings, remoteValue], () => Bake(files, keySettings, remoteValue));

        // The first ".." takes away the file's name and the second its folder, so from
        // tutorial/English.txt this leads to the folder that holds tutorial.
        string Beside(string path) => Path.GetFullPath(Path.Combine(files[0], "../..", path));
    }

    /// <exception cref="ContentMistake">A level doesn't fit what the Librarian says to it.</exception>
    public static List<LevelVariant> ReadLevels(string file)
    {
        if (!Enum.TryParse<SystemLanguage>(Path.GetFileNameWithoutExtension(file), out var language))
            throw new ContentMistake(file, 1, "The file is named after a language, such as \"English\".");
        var sayings = Saying.ReadAll(file);
        if (sayings.Count != LevelsCount) throw new ContentMistake(file, 1, $"The guided start has {LevelsCount} levels.");
        return [.. sayings.Select((saying, position) =>
        {
            // "ros[e]s" becomes "roses" in the original and has one symbol in place of "[e]" in
            // the encrypted text. Both stay equally long, and FindMistake counts on that.
            var level = new LevelVariant
            {
                Id = $"{language}_tutorial_{position}".ToLowerInvariant(),
                KeyboardLanguage = language,
                LevelTextOriginal = Hidden().Replace(saying.Text, "$1"),
                LevelTextEncrypted = Hidden().Replace(saying.Text, $"{LevelVariant.EncryptedSymbol}"),
                Author = $"The {saying.Author}",
            };
            return FindMistake(level, position) is { } mistake ? throw new ContentMistake(file, saying.Line, mistake) : level;
        })];
    }

    static string? FindMistake(LevelVariant level, int position)
    {
        // In small letters, a hidden "E" and a shown "e" count as the same letter.
        var (text, mask) = (level.LevelTextOriginal.ToLowerInvariant(), level.LevelTextEncrypted.ToLowerInvariant());
        var hidden = text.Where((_, i) => mask[i] == LevelVariant.EncryptedSymbol).Distinct().ToArray();
        // A bracket that is still here didn't match the pattern, as in "[ab]" or "[]".
        if (text.AsSpan().ContainsAny('[', ']') || !hidden.All(letter => AlphabetProvider.ContainsInLanguage(letter, level.KeyboardLanguage)))
            return "Brackets hold one letter of the language's keyboard.";
        // Positions count from 0, so 1 is the second level. The first case that fits wins: the
        // empty one comes first because All is true of no letters. A level that passes goes on to
        // the search for slips, which gives null if there are none.
        return position switch
        {
            1 or 2 or 3 when hidden.Length == 0 => "A level that teaches hides a letter.",
            1 when !hidden.All(letter => GameplayTutorialFieldGenerator.FirstLetters.ContainsKey($"{letter}")) => "This level hides only the letter e.",
            1 or 2 when !hidden.All(mask.Contains) => "Each hidden letter of this level is also shown somewhere.",
            _ => Misreading.FindSlips(mask, level.KeyboardLanguage).FirstOrDefault(),
        };
    }

    static IEnumerable<Baked> Bake(IReadOnlyList<string> files, string keySettings, string remoteValue)
    {
        ContentMistake.ThrowIfAny(
        [
            ContentMistake.FindMissing(files[0], "The guided start has no file like this one for", files.Select(Path.GetFileNameWithoutExtension)!),
            ContentMistake.FindMissing(files[0], $"{nameof(Misreading)} doesn't know what must not be read in", Misreading.Languages),
        ]);
        var key = VelkLiteProcessor.GetKey(SettingsBaker.Read<VelkConfigContainer>(keySettings));
        var remote = JsonConvert.DeserializeObject<GameplayTutorialRemoteData>(File.ReadAllText(remoteValue))!;
        var bytes = new MemoryStream();
        // The archive writes its directory when it is disposed, so the bytes may be taken only
        // after this block.
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            foreach (var file in files)
            {
                var language = Path.GetFileNameWithoutExtension(file);
                var list = Encoding.UTF8.GetBytes(VelkLiteProcessor.EncryptCompress(LevelsJson.Write(ReadLevels(file)), key));
                var entry = archive.CreateEntry($"{language}/{remote.LevelsFileName}{remote.LevelsFileFormat}");
                // The same levels make the same archive, whenever they are baked.
                entry.LastWriteTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
                // An archive that is being created has one entry open at a time, so this one is
                // closed before the next begins.
                using (var stream = entry.Open()) stream.Write(list);
                yield return new(new AssetEntry { Address = $"tutorial.{language}", Kind = "text", File = $"text/tutorial.{language}.txt" }, list);
            }
        }
        var path = $"server/tutorial/{remote.LevelsVersion}/{remote.LevelsFileName}{remote.LevelsBundleFileFormat}";
        yield return new(new AssetEntry { Address = path, Kind = "server", File = path }, bytes.ToArray());
    }

    [GeneratedRegex(@"\[(.)\]")]
    private static partial Regex Hidden();
}
