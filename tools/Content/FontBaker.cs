using System.Text;
using Halvane;
using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>
/// Font files: those in the folder, and those of the font packages that a list there names, one file name a line. Lines that begin with "#"
/// are remarks. All are packed together, since one catalog lists them. Their licences stand beside the list.
/// </summary>
sealed class FontBaker(string[] packageFolders) : Baker("fonts", "*")
{
    const string Licence = "licence.txt";

    public override IEnumerable<Job> Plan(IReadOnlyList<string> files)
    {
        var fonts = files.Where(static file => Path.GetFileName(file) != Licence).SelectMany(FindFonts).ToArray();
        if (fonts is []) yield break;
        CheckLicences(Path.Combine(Path.GetDirectoryName(files[0])!, Licence), fonts);
        yield return new("font", fonts, () => Pack(fonts));
    }

    /// <summary>A font says within whose it is: that line must stand among the licences.</summary>
    static void CheckLicences(string file, string[] fonts)
    {
        var owners = File.Exists(file) ? File.ReadLines(file).Where(static line => line.StartsWith("Copyright", StringComparison.Ordinal)).ToArray() : [];
        foreach (var font in fonts)
        {
            var content = File.ReadAllBytes(font);
            if (!Array.Exists(owners, owner => content.AsSpan().IndexOf(Encoding.BigEndianUnicode.GetBytes(owner)) >= 0))
                throw new ContentMistake(file, 1, $"{Path.GetFileName(font)} needs its licence here, below the line in which the font itself tells whose it is.");
        }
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
