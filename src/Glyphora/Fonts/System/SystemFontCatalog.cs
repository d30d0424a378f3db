/*
 * Holds the tables of font names by platform and turns a common name into a family that can be
 * asked for. ResolveCommon goes from the common name to the platform's name for it, then to the
 * entry of that name in the platform's table. FamilyOf takes the family from that entry, and
 * Satisfies tells whether the font that came back is acceptable. For "System Sans-Serif" on
 * Android the path is "Roboto", then its role entry, then "sans-serif". A name that isn't found
 * gives an empty entry instead of an exception.
 */
namespace Halvane;

/// <summary>Well-known fonts of each platform, and which of them stand for a plain sans-serif, serif or monospaced one.</summary>
static class SystemFontCatalog
{
    /// <summary>
    /// These three are lookup keys as well as labels: CommonFamilyName compares them exactly, case
    /// included.
    /// </summary>
    public const string CommonSansSerif = "System Sans-Serif";
    public const string CommonSerif = "System Serif";
    public const string CommonMonospace = "System Monospace";
    public const string AppleSystemUIFamily = ".AppleSystemUIFont";

    /// <param name="FamilyName">The family to ask for, when it is called otherwise than it is shown.</param>
    /// <param name="IsRole">Any family will do that the platform has for the role.</param>
    public readonly record struct Entry(string? DisplayName, string? FamilyName, bool IsRole)
    {
        /// <summary>For a name that no table has: any font of the computer can be asked for by its family.</summary>
        public Entry OrFamily(string name) => DisplayName is null ? Family(name) : this;
    }

    public readonly record struct CommonEntry(
        string DisplayName, string WindowsName, string MacOSName, string LinuxName, string IOSName, string AndroidName);

    /// <summary>
    /// Each platform name here must also be a display name in that platform's own table, or
    /// ResolveCommon finds nothing for it. A new row needs its five names checked against the five
    /// tables.
    /// </summary>
    public static readonly CommonEntry[] Common =
    [
        new(CommonSansSerif, "Segoe UI", "Helvetica Neue", "DejaVu Sans", "Helvetica Neue", "Roboto"),
        new(CommonSerif, "Times New Roman", "Times", "DejaVu Serif", "Times New Roman", "Noto Serif"),
        new(CommonMonospace, "Consolas", "Menlo", "DejaVu Sans Mono", "Menlo", "Droid Sans Mono"),
    ];

    /// <summary>
    /// Several names share a role: Roboto, Noto Sans and Droid Sans all ask for "sans-serif". Which
    /// font comes back is up to the device, and Satisfies accepts it whatever its name.
    /// </summary>
    public static readonly Entry[] Android =
    [
        Role("Roboto", "sans-serif"), Role("Roboto Mono", "monospace"), Role("Roboto Condensed", "sans-serif-condensed"),
        Role("Noto Sans", "sans-serif"), Role("Noto Serif", "serif"), Role("Droid Sans", "sans-serif"), Role("Droid Sans Mono", "monospace"),
        Role("Droid Serif", "serif"),
    ];

    public static readonly Entry[] Windows = Families(
        "Segoe UI", "Arial", "Tahoma", "Verdana", "Calibri", "Cambria", "Candara", "Consolas", "Constantia", "Corbel", "Courier New", "Georgia",
        "Impact", "Lucida Console", "Lucida Sans Unicode", "Microsoft Sans Serif", "Palatino Linotype", "Times New Roman", "Trebuchet MS",
        "Comic Sans MS");

    /// <summary>
    /// San Francisco is shown under one name and asked for under another. Satisfies compares the
    /// answer with the name that was asked for.
    /// </summary>
    public static readonly Entry[] MacOS =
    [
        Family("Helvetica Neue"), Family("Helvetica"), Family("San Francisco", AppleSystemUIFamily),
        .. Families(
            "Arial", "Times", "Times New Roman", "Courier", "Menlo", "Monaco", "Geneva", "Georgia", "Verdana", "Optima", "Palatino", "Lucida Grande"),
    ];

    public static readonly Entry[] Linux = Families(
        "DejaVu Sans", "DejaVu Serif", "DejaVu Sans Mono", "Liberation Sans", "Liberation Serif", "Liberation Mono", "Noto Sans", "Noto Serif",
        "Noto Mono", "FreeSans", "FreeSerif", "FreeMono");

    public static readonly Entry[] iOS =
    [
        Family("Helvetica Neue"), Family("Helvetica"), Family("San Francisco", AppleSystemUIFamily),
        .. Families("Arial", "Times New Roman", "Courier", "Menlo", "Geneva", "Georgia", "Verdana"),
    ];

    /// <summary>Roles, which every desktop fills from the fonts it has.</summary>
    public static GlyphoraSystemFont.FontPlatform CurrentPlatform => GlyphoraSystemFont.FontPlatform.Android;

    /// <summary>What is set for it wins over what is set for <see cref="CurrentPlatform"/>.</summary>
    public static GlyphoraSystemFont.FontPlatform Desktop =>
        OperatingSystem.IsWindows() ? GlyphoraSystemFont.FontPlatform.Windows
        : OperatingSystem.IsMacOS() ? GlyphoraSystemFont.FontPlatform.MacOS : GlyphoraSystemFont.FontPlatform.Linux;

    /// <summary>
    /// Without a family name, FamilyOf falls back to the display name, so most entries need only
    /// one.
    /// </summary>
    public static Entry Family(string displayName, string? familyName = null) => new(displayName, familyName, false);
    public static Entry Role(string displayName, string roleName) => new(displayName, roleName, true);
    static Entry[] Families(params string[] names) => [.. names.Select(name => Family(name))];

    /// <summary>
    /// Null for an empty entry, which has neither name.
    /// </summary>
    public static string? FamilyOf(in Entry entry) => string.IsNullOrEmpty(entry.FamilyName) ? entry.DisplayName : entry.FamilyName;

    public static string? CommonFamilyName(string? commonName, GlyphoraSystemFont.FontPlatform platform)
    {
        // Without a match this is a default row whose names are all null, so an unknown common
        // name ends in null on every platform.
        var common = Common.FirstOrDefault(entry => entry.DisplayName == commonName);
        return platform switch
        {
            GlyphoraSystemFont.FontPlatform.Windows => common.WindowsName,
            GlyphoraSystemFont.FontPlatform.MacOS => common.MacOSName,
            GlyphoraSystemFont.FontPlatform.Linux => common.LinuxName,
            GlyphoraSystemFont.FontPlatform.iOS => common.IOSName,
            GlyphoraSystemFont.FontPlatform.Android => common.AndroidName,
            _ => null,
        };
    }

    /// <summary>
    /// Returns the shared table itself, not a copy: writing into the array would change it for all
    /// callers. An unlisted platform gets an empty table, in which every search fails quietly.
    /// </summary>
    public static Entry[] EntriesFor(GlyphoraSystemFont.FontPlatform platform) => platform switch
    {
        GlyphoraSystemFont.FontPlatform.Windows => Windows,
        GlyphoraSystemFont.FontPlatform.MacOS => MacOS,
        GlyphoraSystemFont.FontPlatform.Linux => Linux,
        GlyphoraSystemFont.FontPlatform.iOS => iOS,
        GlyphoraSystemFont.FontPlatform.Android => Android,
        _ => [],
    };

    /// <summary>An empty entry when there is none.</summary>
    public static Entry FindByName(Entry[] table, string? name) =>
        string.IsNullOrEmpty(name) ? default : table.FirstOrDefault(entry => entry.DisplayName == name);

    /// <summary>
    /// A null from CommonFamilyName passes through FindByName as an empty entry. Callers can tell
    /// by its null DisplayName, or use OrFamily to ask for a name directly.
    /// </summary>
    public static Entry ResolveCommon(string? commonName, GlyphoraSystemFont.FontPlatform platform) =>
        FindByName(EntriesFor(platform), CommonFamilyName(commonName, platform));

    /// <summary>
    /// A role takes any answer, even one without a name. Otherwise the family must match apart from
    /// case and outer spaces: "arial" satisfies Arial, "Arial Narrow" doesn't. An empty entry is
    /// satisfied by nothing.
    /// </summary>
    public static bool Satisfies(in Entry entry, string? resolvedFamilyName) =>
        entry.IsRole || SystemFont.FamilyMatches(resolvedFamilyName, FamilyOf(entry));
}
