/*
 * Checks tables of translations and passes their bytes on unchanged. Each job from Plan checks its
 * own table for its header, repeated terms, number of columns, blanks and number forms, while the
 * Check over all files looks only for terms that occur twice anywhere. Both stop at the first
 * mistake with a ContentMistake that names the file and line.
 */
using System.Text.RegularExpressions;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Tools.Content;

/// <summary>Tables of words: the first column holds the terms, every other one a language, English first.</summary>
sealed partial class TranslationBaker() : Baker("translations", "*.csv")
{
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files) => files.Select(file => Single("translations", file, () =>
    {
        var content = File.ReadAllBytes(file);
        // Throws before the bytes are returned, so a table with a mistake is not baked.
        Check(file, File.ReadAllText(file));
        return content;
    }));

    /// <summary>The game reads all tables as one, in which the later of two equal terms would win unseen.</summary>
    public override void Check(IReadOnlyList<string> files)
    {
        var owners = new Dictionary<string, string>();
        foreach (var file in files)
        {
            foreach (var (line, values) in CsvFile.Read(File.ReadAllText(file)).Skip(1))
            {
                // TryAdd keeps the first owner, so the message can name the file where the term
                // stood before. Terms that differ only in case count as different.
                if (!owners.TryAdd(values[0], file)) throw new ContentMistake(file, line, $"\"{values[0]}\" stands in {Path.GetFileName(owners[values[0]])} already.");
            }
        }
    }

    public static void Check(string file, string text)
    {
        List<CsvFile.Row> rows;
        try
        {
            rows = CsvFile.Read(text);
        }
        catch (FormatException e)
        {
            throw new ContentMistake(file, 1, e.Message);
        }
        if (rows.Count == 0 || rows[0].Values is not ["Key", "English", ..])
            throw new ContentMistake(file, 1, "The first line must begin with \"Key,English\" and go on with the other languages.");
        // The key column is kept, so that languages[i] names the language of values[i]. With four
        // columns a row needs two or four values.
        var languages = rows[0].Values;
        var keys = new HashSet<string>();
        foreach (var (line, values) in rows.Skip(1))
        {
            if (!keys.Add(values[0])) throw new ContentMistake(file, line, $"\"{values[0]}\" stands here for the second time.");
            // A new term is English at first.
            if (values.Length != 2 && values.Length != languages.Length)
                throw new ContentMistake(file, line, $"\"{values[0]}\" has {values.Length - 1} texts for {languages.Length - 1} languages. "
                    + "Texts with commas need quotes; one in English alone is fine.");
            for (var i = 1; i < values.Length; i++)
            {
                // An empty text counts as not translated yet. Sets are compared, so order and
                // repetition are free: "{0} of {1}" agrees with "{1}: {0}".
                if (values[i] != "" && !Blanks(values[i]).SetEquals(Blanks(values[1])))
                    throw new ContentMistake(file, line, $"\"{values[0]}\" has other places to fill in {languages[i]} than in English.");
                var forms = values[i].Split('|').Length;
                // A text without "|" has one form and passes in any language. English is checked
                // too, as the loop starts at its column.
                if (forms > 1 && forms != Grammar.CountForms(languages[i]))
                    throw new ContentMistake(file, line, $"\"{values[0]}\" has {forms} forms for numbers in {languages[i]}, which has {Grammar.CountForms(languages[i])}.");
            }
        }
    }

    static HashSet<string> Blanks(string text) => [.. Blank().Matches(text).Select(match => match.Value)];

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Blank();
}
