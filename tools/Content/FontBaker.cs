using Halvane;
using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>
/// Font files: those in the folder, and those of the font packages that a list there names, one file name a line. Lines that begin with "#"
/// are remarks. All are packed together, since one catalog lists them.
/// </summary>
sealed class FontBaker(string[] packageFolders) : Baker("fonts", "*")
{
    public override IEnumerable<Job> Plan(IReadOnlyList<string> files)
    {
        var fonts = files.SelectMany(FindFonts).ToArray();
        if (fonts is not []) yield return new("font", fonts, () => Pack(fonts));
    }

    IEnumerable<string> FindFonts(string file)
    {
        if (Path.GetExtension(file) is ".ttf" or ".otf")
        {
            yield return file;
            yield break;
        }
        foreach (var (line, text) in File.ReadLines(file).Index())
        {
            var name = text.Trim();
            if (name == "" || name.StartsWith('#')) continue;
            yield return packageFolders.Select(folder => Path.Combine(folder, name)).FirstOrDefault(File.Exists)
                ?? throw new ContentMistake(file, line + 1, $"None of the font packages has a file \"{name}\".");
        }
    }

    static IEnumerable<Baked> Pack(string[] fonts)
    {
        var packed = new List<FontPacker.PackedFont>();
        foreach (var file in fonts)
        {
            var name = Path.GetFileNameWithoutExtension(file);
            var font = FontPacker.Pack(name, File.ReadAllBytes(file));
            packed.Add(font);
            yield return new(new AssetEntry { Address = name, Kind = "font", File = $"font/{name}.json" }, font.Asset);
            yield return PlainFile(font.PayloadPath, font.Payload);
        }
        yield return PlainFile(FontPacker.CatalogPath, FontPacker.WriteCatalog(packed));
    }

    /// <summary>Found by its path; no asset by itself.</summary>
    static Baked PlainFile(string path, byte[] content) => new(new AssetEntry { Address = path, Kind = "file", File = path }, content);
}
