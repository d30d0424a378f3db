using System.Collections.Concurrent;
using System.Globalization;

namespace Halvane;

/// <summary>
/// Finds fonts through a font configuration: families by name, families for languages, and which other family to take for a name. A family
/// is chosen only when one of its faces has every character of the text.
/// </summary>
static partial class AndroidFontsXmlResolver
{
    const int MaxAliasSteps = 8;

    readonly record struct FontEntry(
        string Path, int FaceIndex, int Weight, bool Italic, string? FallbackFor, GlyphoraFont.AxisDefault[]? Axes);

    /// <param name="Lang">Language tags with commas between them.</param>
    readonly record struct Family(string? Name, string? Lang, List<FontEntry> Fonts);

    /// <param name="Weight">0 to keep the wanted one.</param>
    readonly record struct Alias(string To, int Weight);

    readonly record struct FontEntryKey(string Path, int FaceIndex);

    static readonly Lock loadLock = new();
    static volatile List<Family>? families;
    static Dictionary<string, Alias> aliases = [];

    /// <summary>
    /// Of the faces that the configuration tells of, and of those looked at so far. Without it, a character that no font has would open all of them.
    /// </summary>
    static readonly ConcurrentDictionary<FontEntryKey, CharacterSet> characters = [];

    /// <summary>The configuration to read. Without one, what <see cref="SystemFontConfiguration"/> finds on the computer.</summary>
    public static string? FontsXmlPath { get; set; }

    /// <summary>Where the configuration's fonts are that don't say it themselves.</summary>
    public static string FontsDir { get; set; } = SystemFontConfiguration.FontFolders[0];

    public static bool TryResolve(string text, string language, string family, int weight, bool italic, out SystemFontSourceMatch match)
    {
        match = default;
        if (text == "" || !EnsureLoaded()) return false;
        using var session = new CoverageSession();
        return TryResolveRange(text, language, family, weight, italic, session, out match);
    }

    /// <summary>Each part of the text between two offsets by itself. Parts without an answer keep an empty match.</summary>
    public static bool TryResolveBatch(
        string text, ReadOnlySpan<int> offsets, string language, string family, int weight, bool italic, Span<SystemFontSourceMatch> matches)
    {
        if (matches.IsEmpty || text == "" || !EnsureLoaded()) return false;
        using var session = new CoverageSession();
        for (var i = 0; i < matches.Length; i++)
            TryResolveRange(text.AsSpan(offsets[i]..offsets[i + 1]), language, family, weight, italic, session, out matches[i]);
        return true;
    }

    /// <summary>False without any family. A configuration that can't be read is not tried again until <see cref="Shutdown"/>.</summary>
    public static bool EnsureLoaded()
    {
        if (families is { } known) return known.Count > 0;
        lock (loadLock)
        {
            if (families is { } loaded) return loaded.Count > 0;
            var found = new List<Family>();
            var names = new Dictionary<string, Alias>(StringComparer.OrdinalIgnoreCase);
            try
            {
                Parse(File.ReadAllText(FontsXmlPath ?? SystemFontConfiguration.Update()), found, names);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
            {
                CatZones.fontProvider.Meow($"The computer's fonts can't be used: {error.Message}");
                found.Clear();
            }
            aliases = names;
            families = found;
            return found.Count > 0;
        }
    }

    /// <summary>The next use reads the configuration again.</summary>
    public static void Shutdown()
    {
        lock (loadLock) families = null;
        characters.Clear();
    }

    static void Parse(string text, List<Family> families, Dictionary<string, Alias> aliases)
    {
        var xml = new AndroidFontsXml(text);
        while (xml.Read())
        {
            if (xml.Kind != AndroidFontsXml.NodeKind.Element) continue;
            if (xml.Name == "family") families.Add(ParseFamily(xml));
            else if (xml.Name == "alias" && xml.Attribute("name") is { Length: > 0 } name && xml.Attribute("to") is { Length: > 0 } to)
                aliases[name] = new Alias(to, IntegerAttribute(xml, "weight", 0));
        }
    }

    static Family ParseFamily(AndroidFontsXml xml)
    {
        var family = new Family(xml.Attribute("name"), xml.Attribute("lang"), []);
        if (xml.IsEmptyElement) return family;
        while (xml.Read() && (xml.Kind != AndroidFontsXml.NodeKind.EndElement || xml.Name != "family"))
            if (xml.Kind == AndroidFontsXml.NodeKind.Element && xml.Name == "font" && ReadFont(xml) is { } font) family.Fonts.Add(font);
        return family;
    }

    static FontEntry? ReadFont(AndroidFontsXml xml)
    {
        var entry = new FontEntry(
            "", IntegerAttribute(xml, "index", 0), IntegerAttribute(xml, "weight", 400), xml.Attribute("style") == "italic", xml.Attribute("fallbackFor"), null);
        var known = xml.Attribute("characters");
        if (xml.IsEmptyElement) return null;

        var path = "";
        var axes = new List<GlyphoraFont.AxisDefault>();
        var depth = xml.Depth;
        while (xml.Read() && (xml.Kind != AndroidFontsXml.NodeKind.EndElement || xml.Depth != depth))
            if (xml.Kind == AndroidFontsXml.NodeKind.Text) path += xml.Value;
            else if (xml is { Kind: AndroidFontsXml.NodeKind.Element, Name: "axis" } && ReadAxis(xml) is { } axis) axes.Add(axis);
        path = path.Trim();
        if (path == "") return null;
        path = Path.Combine(FontsDir, path);
        if (known is not null && CharacterSet.TryParse(known) is { } set) characters.TryAdd(new(path, entry.FaceIndex), set);
        return entry with { Path = path, Axes = axes is [] ? null : [.. axes] };
    }

    static GlyphoraFont.AxisDefault? ReadAxis(AndroidFontsXml xml) =>
        xml.Attribute("tag") is { Length: 4 } tag && HB.MakeTag(tag[0], tag[1], tag[2], tag[3]) is var packed and not 0
        && float.TryParse(xml.Attribute("stylevalue"), NumberStyles.Float, CultureInfo.InvariantCulture, out var value)
            ? new GlyphoraFont.AxisDefault { tag = (int)packed, value = value }
            : null;

    static int IntegerAttribute(AndroidFontsXml xml, string name, int otherwise) =>
        int.TryParse(xml.Attribute(name), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    /// <summary>
    /// First the families of the wanted name, then those for the language, then all others. Of these, East Asian ones go first for characters of theirs:
    /// many a font for another script has a few too.
    /// </summary>
    static bool TryResolveRange(
        ReadOnlySpan<char> text, string language, string family, int weight, bool italic, CoverageSession session, out SystemFontSourceMatch match)
    {
        if (weight < 1) weight = 400;
        var resolved = ResolveAlias(family, ref weight);
        var isEastAsian = IsEastAsian(text);
        for (var step = 0; step < 4; step++)
            foreach (var candidate in families!)
                if (StepOf(candidate) == step && TryFamily(candidate, text, family, resolved, weight, italic, session, out match)) return true;
        match = default;
        return false;

        int StepOf(in Family candidate) =>
            resolved != "" && SameName(candidate.Name, resolved) ? 0
            : FamilyLanguageMatches(candidate.Lang, language) ? 1
            : isEastAsian && IsForEastAsia(candidate.Lang) ? 2 : 3;
    }

    static bool IsForEastAsia(string? languages) =>
        FamilyLanguageMatches(languages, "ja") || FamilyLanguageMatches(languages, "zh") || FamilyLanguageMatches(languages, "ko");

    static bool IsEastAsian(ReadOnlySpan<char> text)
    {
        var first = Utf16.DecodeScalarAt(text, 0, out _);
        return UnicodeData.Provider.Tables.GetEastAsianWidth(first) is EastAsianWidth.W or EastAsianWidth.F or EastAsianWidth.H
            && !UnicodeData.IsExtendedPictographic(first);
    }

    static string ResolveAlias(string family, ref int weight)
    {
        for (var i = 0; i < MaxAliasSteps && family != "" && aliases.TryGetValue(family, out var alias); i++)
        {
            family = alias.To;
            if (alias.Weight > 0) weight = alias.Weight;
        }
        return family;
    }

    /// <summary>The face that fits the style best among those that have the text. One that fits worse isn't even opened.</summary>
    static bool TryFamily(
        in Family family, ReadOnlySpan<char> text, string requested, string resolved, int weight, bool italic, CoverageSession session,
        out SystemFontSourceMatch match)
    {
        match = default;
        var best = int.MaxValue;
        foreach (var font in family.Fonts)
        {
            if (!string.IsNullOrEmpty(font.FallbackFor) && !SameName(font.FallbackFor, requested) && !SameName(font.FallbackFor, resolved)) continue;
            var score = FontStyleEncoding.CssWeightMatchScore(font.Weight, weight) + (font.Italic == italic ? 0 : 100_000);
            if (score >= best || !session.Covers(new(font.Path, font.FaceIndex), text)) continue;
            best = score;
            match = SystemFontSourceMatch.Of(font.Path, font.FaceIndex, font.Axes, text.Length);
        }
        return best < int.MaxValue;
    }

    static bool SameName(string? left, string right) => string.Equals(left, right, StringComparison.OrdinalIgnoreCase);

    /// <summary>True for the same tag and for one that goes on where the other ends: "zh" and "zh-Hans".</summary>
    internal static bool FamilyLanguageMatches(string? languages, string requested)
    {
        if (string.IsNullOrEmpty(languages) || requested == "") return false;
        foreach (var part in languages.AsSpan().Split(','))
        {
            var own = languages.AsSpan(part).Trim();
            if (!own.IsEmpty && (Continues(own, requested) || Continues(requested, own))) return true;
        }
        return false;

        static bool Continues(ReadOnlySpan<char> tag, ReadOnlySpan<char> start) =>
            tag.StartsWith(start, StringComparison.OrdinalIgnoreCase) && (tag.Length == start.Length || tag[start.Length] == '-');
    }

    /// <summary>The fonts opened while one question is answered.</summary>
    sealed class CoverageSession : IDisposable
    {
        readonly Dictionary<FontEntryKey, FreeTypeFace?> faces = [];

        public bool Covers(FontEntryKey key, ReadOnlySpan<char> text)
        {
            var known = characters.GetOrAdd(key, static key => TryRead(key, CharacterSet.Read) ?? CharacterSet.Empty);
            foreach (var rune in text.EnumerateRunes())
                if (!known.Contains(rune.Value) && !UnicodeData.Provider.IsDefaultIgnorable(rune.Value)) return false;
            // It must also be one that can be drawn with.
            if (!faces.TryGetValue(key, out var face)) faces[key] = face = FT.Initialize() ? TryRead(key, FreeTypeFace.TryCreate) : null;
            return face is not null;
        }

        static T? TryRead<T>(FontEntryKey key, Func<FontSource, int, T?> read) where T : class
        {
            try
            {
                return SystemFontByteCache.Read(key.Path) is { } source ? read(source, key.FaceIndex) : null;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException or InvalidOperationException)
            {
                return null; // Gone or changed since the configuration was written.
            }
        }

        public void Dispose()
        {
            foreach (var face in faces.Values) face?.Dispose();
        }
    }
}
