using System.Text;
using System.Xml.Linq;

namespace Zarnock.Tools.Content;

/// <summary>
/// Writes down the licences of all that goes along with a packed game. Packages tell their own; for those that don't, a text of ours is named after
/// the package, or after the licence that it only names. What has none stops the build. For what is no package, the first line is the heading.
/// </summary>
static class Licences
{
    const string Rule = "\n================================================================================\n";

    static readonly string[] s_fileNames = ["licen", "copying", "ofl", "notice", "third-party"];

    /// <param name="list">Names what goes along, a path a line: files or folders of packages, and the licences beside what is not from a package.</param>
    /// <param name="ownTexts">The folder with texts of ours.</param>
    public static int Write(string list, string ownTexts, string file)
    {
        var (parts, mistakes) = (new List<(string Name, string Text)>(), new List<ContentMistake>());
        foreach (var things in File.ReadLines(list).Where(static path => path != "").GroupBy(FindPackage))
        {
            try
            {
                if (things.Key is { } package) parts.AddRange(Read(package, ownTexts, hasLibraries: things.Any(IsNative)));
                else parts.AddRange(things.Select(static path => File.ReadAllText(path).Split('\n', 2)).Select(static text => (text[0].TrimEnd(), text[1])));
            }
            catch (ContentMistake mistake)
            {
                mistakes.Add(mistake);
            }
        }
        mistakes.ForEach(Console.Error.WriteLine);
        if (mistakes.Count > 0) return 1;

        var book = new StringBuilder("Zarnock is made with the work of others. Here is what it brings along, each with its licence.");
        var licences = parts.GroupBy(static part => part.Text.ReplaceLineEndings("\n").Trim(), static part => part.Name);
        foreach (var same in licences.OrderBy(static same => same.Min(), StringComparer.OrdinalIgnoreCase))
            book.Append('\n').Append(Rule).AppendJoin('\n', same.Order(StringComparer.OrdinalIgnoreCase)).Append(Rule).Append('\n').Append(same.Key);
        File.WriteAllText(file, book.Append('\n').ToString());
        return 0;
    }

    static IEnumerable<(string Name, string Text)> Read(string package, string ownTexts, bool hasLibraries)
    {
        var about = XDocument.Load(package).Descendants().ToLookup(static element => element.Name.LocalName, static element => element.Value.Trim());
        var (id, licence) = (about["id"].First(), about["license"].FirstOrDefault(""));
        var (own, named) = (Path.Combine(ownTexts, $"{id}.txt"), Path.Combine(ownTexts, $"{licence}.txt"));
        var files = Directory.EnumerateFiles(Path.GetDirectoryName(package)!).Where(IsLicence).Order(StringComparer.OrdinalIgnoreCase).ToList();
        var texts = files.ConvertAll(File.ReadAllText);
        if (File.Exists(own))
        {
            texts.Add(File.ReadAllText(own));
        }
        else
        {
            // The licence of a package is for its own code. The libraries in it are mostly the work of others.
            if (hasLibraries && !files.Exists(IsNotice)) throw Missing("the licences of the libraries in it");
            if (files.TrueForAll(IsNotice))
            {
                if (licence == "" || !File.Exists(named)) throw Missing($"its licence ({licence})");
                texts.Insert(0, $"{about["copyright"].FirstOrDefault() ?? $"Copyright (c) {about["authors"].First()}"}\n\n{File.ReadAllText(named)}");
            }
        }
        return texts.Select(text => (id, text));

        ContentMistake Missing(string what) => new(own, 1, $"{id} {about["version"].First()} doesn't tell {what}: write it here.");
    }

    /// <summary>About the work of others.</summary>
    static bool IsNotice(string file) => Path.GetFileName(file).Contains("notice", StringComparison.OrdinalIgnoreCase);

    static bool IsLicence(string file) => Array.Exists(s_fileNames, name => Path.GetFileName(file).Contains(name, StringComparison.OrdinalIgnoreCase));

    static bool IsNative(string path) => path.Replace('\\', '/').Contains("/native/", StringComparison.Ordinal);

    /// <summary>The file in which the package around a path tells about itself; null outside of packages.</summary>
    static string? FindPackage(string path)
    {
        for (var folder = Directory.Exists(path) ? path : Path.GetDirectoryName(path); folder is not null; folder = Path.GetDirectoryName(folder))
            if (Directory.EnumerateFiles(folder, "*.nuspec").FirstOrDefault() is { } package) return package;
        return null;
    }
}
