/*
 * Builds an XML list of the fonts at hand and keeps it in the cache folder until the fonts change.
 * Update collects the font files, compares their fingerprint with the first line of the written
 * list, and only on a difference opens the fonts. ReadFaces turns a file into Face records, and
 * Describe groups them by family, ranks the families and names the standard roles. Shipped files
 * stay in front throughout, since order decides which family leads.
 */
using System.Globalization;
using System.Text;
using System.Xml.Linq;
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>
/// Writes down which fonts there are: those that come with the program, then those of the computer, in the form that
/// <see cref="AndroidFontsXmlResolver"/> reads. So fonts are found alike on every desktop. It is written anew when they change.
/// </summary>
static class SystemFontConfiguration
{
    /// <summary>Raise it when the same fonts are to be written down differently.</summary>
    const int Format = 5;
    const int RegularWeight = 400;
    const int Emoji = 0x1F600;

    /// <param name="Characters">Null where another entry of the same face tells them.</param>
    sealed record Face(
        string Path, int Index, string Family, int Weight, bool Italic, (uint Tag, float Value)[] Axes, string[] Languages, CharacterSet? Characters);

    static string ConfigurationPath => System.IO.Path.Combine(Folders.Cache, "Glyphora", "fonts.xml");

    public static IReadOnlyList<string> FontFolders { get; internal set; } = FindFontFolders();

    static string[] FindFontFolders()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        if (OperatingSystem.IsWindows())
            return
            [
                Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
                System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Microsoft", "Windows", "Fonts"),
            ];
        return OperatingSystem.IsMacOS()
            ? ["/System/Library/Fonts", "/Library/Fonts", System.IO.Path.Combine(home, "Library", "Fonts")]
            : ["/usr/share/fonts", "/usr/local/share/fonts", System.IO.Path.Combine(home, ".local", "share", "fonts"), System.IO.Path.Combine(home, ".fonts")];
    }

    /// <summary>The path of a configuration that is up to date.</summary>
    public static string Update()
    {
        var shipped = EmbeddedFontCatalog.ExtractPackagedFonts();
        // Shipped files come first: the first face of a family decides its rank, so a family that
        // also lies on the computer still counts as shipped.
        string[] files = [.. shipped, .. FontFolders.SelectMany(FindFontFiles)];
        // The mark must stay a single line at the very top, because the check below compares only
        // the first line. Raising Format changes it even if the fonts stayed the same.
        var mark = $"<!-- {Format} {Fingerprint(files)} -->";
        var path = ConfigurationPath;
        if (File.Exists(path) && File.ReadLines(path).FirstOrDefault() == mark) return path;

        var faces = files.SelectMany(ReadFaces).ToArray();
        // The text goes to a file with a name of its own and is then moved over the old one, so
        // that a reader doesn't meet a half-written list. An IO failure goes to the caller.
        var temporary = $"{path}.{Guid.NewGuid():N}.tmp";
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        File.WriteAllText(temporary, $"{mark}\n{Describe(faces, shipped)}\n");
        File.Move(temporary, path, overwrite: true);
        return path;
    }

    /// <summary>The plain face among the fonts that come with the program: what every configuration would give for "sans-serif".</summary>
    public static SystemFontSourceMatch? FindShippedSansSerif(int textLength)
    {
        try
        {
            // SelectMany is lazy, so files after the first with an upright face of weight 400
            // aren't opened. A font with a weight axis qualifies by its entry for 400.
            return EmbeddedFontCatalog.ExtractPackagedFonts().SelectMany(ReadFaces).FirstOrDefault(face => face is { Weight: RegularWeight, Italic: false }) is { } plain
                ? SystemFontSourceMatch.Of(plain.Path, plain.Index, null, textLength)
                : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            CatZones.systemFont.Meow($"The program's fonts can't be unpacked: {error.Message}");
            return null;
        }
    }

    static IEnumerable<string> FindFontFiles(string folder)
    {
        if (!Directory.Exists(folder)) return [];
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        // Ordinal order keeps the fingerprint the same for the same files, however the file system
        // lists them. Extensions count in either case: "A.TTF" is taken as ".ttf".
        return Directory.EnumerateFiles(folder, "*", everywhere)
            .Where(file => System.IO.Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc" or ".otc")
            // They can't be written down, and then no font could.
            .Where(file => !file.Any(char.IsControl))
            .Order(StringComparer.Ordinal);
    }

    /// <summary>
    /// Hashes path, size and time of last write, not the contents, so the check opens no font. A
    /// file that vanished since the listing counts as length 0, as FileInfo.Length would throw.
    /// </summary>
    static string Fingerprint(string[] files) => Sha256.HexOf(string.Concat(files.Select(static file =>
    {
        var info = new FileInfo(file);
        return $"{file}|{(info.Exists ? info.Length : 0):X}|{info.LastWriteTimeUtc.Ticks:X}\n";
    })));

    /// <summary>
    /// A file that fails costs only itself, and the faces read before the failure are kept.
    /// </summary>
    static IEnumerable<Face> ReadFaces(string path)
    {
        var faces = new List<Face>();
        try
        {
            var source = FileFontSource.OpenFile(path);
            using var lease = source.Open();
            for (var i = 0; i < SystemFontFaces.GetDeclaredFaceCount(SystemFontFaces.Data(lease)); i++)
                if (FT.Initialize() && FreeTypeFace.TryCreate(source, i) is { } face)
                    using (face) ReadFace(path, source, SystemFontFaces.Data(lease), face, i, faces);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException or InvalidOperationException)
        {
            CatZones.systemFont.Meow($"\"{path}\" can't be read: {error.Message}");
        }
        return faces;
    }

    static void ReadFace(string path, FontSource source, ReadOnlySpan<byte> data, FreeTypeFace native, int index, List<Face> faces)
    {
        var info = FT.GetExtendedFaceInfo(native.Pointer);
        if (string.IsNullOrEmpty(info.familyName) || SystemFont.IsLastResort(info.familyName)) return;
        var weight = info.weightClass > 0 ? info.weightClass : RegularWeight;
        // The emoji test goes before the code pages: such a face gets "und-Zsye" as its only
        // language, and RankOf looks for just that.
        var languages = DrawsEmoji(source, native.Pointer, index) ? ["und-Zsye"] : FindLanguages(data, index);
        var face = new Face(path, index, info.familyName, weight, (info.styleFlags & 1) != 0, [], languages, CharacterSet.Read(source, index));

        // A font of many weights stands once for each.
        var weightAxis = Array.Find(GlyphoraFont.ReadVariableAxes(source, index) ?? [], axis => axis.tag == FontVariation.axisTags[0]);
        // Array.Find gives a default value, with tag 0, when there is no weight axis.
        if (weightAxis.tag == 0) faces.Add(face);
        else
            for (var step = 100; step <= 900; step += 100)
            {
                // An axis from 300 to 700 gives five entries: 300, 400, 500, 600 and 700. Only the
                // one for 300 keeps the characters, as they are the same at every weight.
                if (step < weightAxis.minValue || step > weightAxis.maxValue) continue;
                faces.Add(face with { Weight = step, Axes = [(weightAxis.tag, step)] });
                face = face with { Characters = null };
            }
    }

    /// <summary>Some colours can't be drawn: those that are SVG, and where the rasteriser reads no PNG, those of strikes. Another font may do.</summary>
    static bool DrawsEmoji(FontSource source, nint face, int index)
    {
        if (!FT.GetFaceInfo(face).HasColor || FT.GetCharIndex(face, Emoji) is not (var glyph and not 0)) return false;
        using var pool = new ColorGlyphRendererPool(source, index, ColorFontCore.DefaultSize, FT.HasCOLRTable(face));
        var pictures = pool.RenderGlyphsBatch([glyph], ColorFontCore.DefaultSize, allowParallel: false);
        var pixels = pictures[0].rgbaPixels.AsSpan(0, pictures[0].width * pictures[0].height * 4);
        var isColored = false;
        // Alpha, the fourth byte of a pixel, is left out: (0, 0, 0, 255) is black and doesn't
        // count, (255, 200, 0, 255) does. A picture that stayed empty or black thus means false.
        for (var i = 0; i < pixels.Length && !isColored; i += 4) isColored = pixels[i] != 0 || pixels[i + 1] != 0 || pixels[i + 2] != 0;
        // Released only now, as the span above points into the picture's buffer.
        ColorFontCore.RenderedGlyphData.Release(pictures);
        return isColored;
    }

    /// <summary>East Asian fonts share characters and draw them differently. They tell by code pages for which language they are.</summary>
    static string[] FindLanguages(ReadOnlySpan<byte> data, int index)
    {
        const int codePages = 78;
        // Four bytes at offset 78 are needed, so a table under 82 bytes, like a missing one, tells
        // no language.
        if (!SystemFontFaces.TryFindTable(data, index, HB.MakeTag('O', 'S', '/', '2'), out var table) || table.Length < codePages + 4) return [];
        var bits = System.Buffers.Binary.BinaryPrimitives.ReadUInt32BigEndian(table[codePages..]);
        (int Bit, string[] Languages)[] known =
            [(17, ["ja"]), (18, ["zh-Hans", "zh-CN"]), (19, ["ko"]), (20, ["zh-Hant", "zh-TW", "zh-HK"])];
        // Bits 18 and 20 set, 0x00140000, give "zh-Hans", "zh-CN", "zh-Hant", "zh-TW" and "zh-HK".
        return [.. known.Where(page => (bits >> page.Bit & 1) != 0).SelectMany(page => page.Languages)];
    }

    static XElement Describe(Face[] faces, IReadOnlyList<string> shipped)
    {
        var families = faces.GroupBy(face => face.Family, StringComparer.OrdinalIgnoreCase).ToArray();
        var wellKnown = new[] { SystemFontCatalog.Windows, SystemFontCatalog.MacOS, SystemFontCatalog.Linux }
            .SelectMany(table => table).Select(entry => SystemFontCatalog.FamilyOf(entry)!).ToList();
        // OrderBy is stable, so families of equal rank keep the order in which their files were
        // read.
        return new XElement(
            "familyset", DescribeRoles(families.Select(family => family.Key), faces.FirstOrDefault(face => shipped.Contains(face.Path))),
            families.OrderBy(RankOf).Select(DescribeFamily));

        // The order of the tests matters: an emoji family goes last even if it is well known, but
        // first if it is shipped. A well-known family ranks by its place in the list, Windows
        // names before macOS and Linux ones. Of unknown families "Some Sans" comes before "Some
        // Sans Mono", and that before "Some Fallback".
        int RankOf(IGrouping<string, Face> family) =>
            shipped.Contains(family.First().Path) ? -1
            : family.First().Languages is ["und-Zsye"] ? int.MaxValue
            : wellKnown.FindIndex(name => SystemFont.FamilyMatches(name, family.Key)) is var index and >= 0 ? index
            // Then come the fonts for other scripts: first those that go with the game's letters, and makeshifts last.
            : family.Key.Contains("Fallback") ? int.MaxValue - 1
            : family.Key.Contains("Sans") && !family.Key.Contains("Mono") ? int.MaxValue - 3 : int.MaxValue - 2;
    }

    static IEnumerable<XElement> DescribeRoles(IEnumerable<string> families, Face? shipped)
    {
        var known = families.ToHashSet(StringComparer.OrdinalIgnoreCase);
        (string Role, string Common)[] roles =
            [("sans-serif", SystemFontCatalog.CommonSansSerif), ("serif", SystemFontCatalog.CommonSerif), ("monospace", SystemFontCatalog.CommonMonospace)];
        GlyphoraSystemFont.FontPlatform[] platforms =
            [GlyphoraSystemFont.FontPlatform.Windows, GlyphoraSystemFont.FontPlatform.MacOS, GlyphoraSystemFont.FontPlatform.Linux];
        foreach (var (role, common) in roles)
        {
            // A shipped family takes "sans-serif". Otherwise the first platform's name that is
            // installed wins, Windows before macOS before Linux, and a role for which none is
            // found gets no alias.
            var family = role == "sans-serif" && shipped is not null
                ? shipped.Family
                : platforms.Select(platform => SystemFontCatalog.CommonFamilyName(common, platform)).FirstOrDefault(name => known.Contains(name!));
            if (family is not null) yield return new XElement("alias", new XAttribute("name", role), new XAttribute("to", family));
        }
        yield return new XElement("alias", new XAttribute("name", "sans-serif-condensed"), new XAttribute("to", "sans-serif"));
    }

    static XElement DescribeFamily(IGrouping<string, Face> family)
    {
        var languages = family.SelectMany(face => face.Languages).Distinct().ToArray();
        // XElement leaves out null content, so an empty language list or a face without characters
        // writes no attribute. The invariant culture keeps decimal commas out of the axis values.
        return new XElement(
            "family", new XAttribute("name", family.Key), languages is [] ? null : new XAttribute("lang", string.Join(',', languages)),
            family.Select(face => new XElement(
                "font", new XAttribute("weight", face.Weight), new XAttribute("style", face.Italic ? "italic" : "normal"), new XAttribute("index", face.Index),
                face.Characters is null ? null : new XAttribute("characters", face.Characters),
                face.Path, face.Axes.Select(axis => new XElement(
                    "axis", new XAttribute("tag", TagName(axis.Tag)), new XAttribute("stylevalue", axis.Value.ToString(CultureInfo.InvariantCulture)))))));
    }

    /// <summary>
    /// Takes the bytes from the top down: 0x77676874 becomes "wght".
    /// </summary>
    static string TagName(uint tag) => new([(char)(tag >> 24), (char)(tag >> 16 & 255), (char)(tag >> 8 & 255), (char)(tag & 255)]);
}
