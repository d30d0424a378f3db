using Halvane;
using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>
/// Words of languages that are written without spaces, one a line, in a file named after their script. Of two ways to split a text the one
/// with fewer words is taken. The licence of the lists goes with them.
/// </summary>
sealed class DictionaryBaker() : Baker("dictionaries", "*.txt")
{
    const string Licence = "licence.txt";

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) =>
        files.Select(file => Path.GetFileName(file) == Licence
            ? new Job($"words/{Licence}", [file], () => [new(new AssetEntry { Address = $"words/{Licence}", Kind = "file", File = $"words/{Licence}" }, File.ReadAllBytes(file))])
            : Single("words", file, () => Compile(file), ".words"));

    static byte[] Compile(string file)
    {
        var script = Path.GetFileNameWithoutExtension(file);
        if (!Enum.TryParse<UnicodeScript>(script, out var known)) throw new ContentMistake(file, 1, $"No script is called \"{script}\".");
        var words = new List<(string, int)>();
        foreach (var (line, text) in File.ReadLines(file).Index())
        {
            var word = text.Trim();
            if (word == "" || word.StartsWith('#')) continue;
            if (!word.EnumerateRunes().Any(rune => UnicodeData.GetScript(rune.Value) == known))
                throw new ContentMistake(file, line + 1, $"\"{word}\" has no letter of {script}.");
            words.Add((word, 1));
        }
        return WordListCompiler.Pack(WordListCompiler.Compile(words));
    }
}
