/*
 * Finds the font file that draws a text, or each part of one, by asking Android's native font
 * matcher. TryResolve is the one-part case of TryResolveBatch, which creates a matcher, lets
 * MatchRuns walk the text run by run and has FillCoveredRequests give a run's font to the parts
 * inside it. Without a matcher the whole question goes to AndroidFontsXmlResolver. The matcher and
 * the fonts it returns are native objects, so both are released in finally blocks.
 */
using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// Asks the platform which fonts draw a text: its font matcher where it has one, else the font configuration. One question may serve many
/// parts of a text.
/// </summary>
static unsafe partial class AndroidFontBackend
{
    const string Library = "android";
    const int MaxAxes = 64;

    /// <summary>
    /// Drops to false for good once the matcher turns out to be missing, so later calls go straight
    /// to the font configuration.
    /// </summary>
    static bool available = OperatingSystem.IsAndroid();

    /// <summary>The font that draws the text from a place on, and how far; 0 for none.</summary>
    internal delegate int RunMatcher(int start, out SystemFontSourceMatch match);

    public static bool TryResolve(string text, string language, string family, int weight, bool italic, out SystemFontSourceMatch match)
    {
        match = default;
        if (!TryResolveBatch(text, [0, text.Length], language, family, weight, italic, new(ref match)))
        {
            match = default;
            return false;
        }
        // The batch also succeeds when several fonts share the text. With five characters in runs
        // of 3 and 2, neither run holds the whole part, so the match stays empty and this gives
        // false.
        return !string.IsNullOrEmpty(match.descriptor) && match.coveredUtf16Length >= text.Length;
    }

    /// <summary>Part i of the text goes from offset i to the next one. Parts that no single font draws keep an empty match.</summary>
    public static bool TryResolveBatch(
        string text, ReadOnlySpan<int> offsets, string language, string family, int weight, bool italic, Span<SystemFontSourceMatch> matches)
    {
        if (matches.IsEmpty || text == "") return false;
        var matcher = CreateMatcher();
        if (matcher == 0) return AndroidFontsXmlResolver.TryResolveBatch(text, offsets, language, family, weight, italic, matches);
        try
        {
            // The cap also keeps the cast from wrapping: 70000 becomes 1000, not 4464.
            AFontMatcher_setStyle(matcher, (ushort)(weight < 1 ? 400 : Math.Min(weight, 1000)), italic);
            if (language != "") AFontMatcher_setLocales(matcher, language);
            fixed (char* characters = text)
            {
                // A lambda can't capture a fixed local, hence the copy. It is valid only while the
                // text is pinned, so matching must end inside this block.
                var start = characters;
                return MatchRuns(text.Length, offsets, matches, (int from, out SystemFontSourceMatch match) =>
                    MatchRun(matcher, family == "" ? "sans-serif" : family, start + from, text.Length - from, out match));
            }
        }
        finally
        {
            AFontMatcher_destroy(matcher);
        }
    }

    static nint CreateMatcher()
    {
        if (!available) return 0;
        try
        {
            // A missing library or entry point shows only when the call is made; both exceptions
            // for it derive from TypeLoadException.
            return AFontMatcher_create();
        }
        catch (TypeLoadException)
        {
            available = false; // An older system.
            return 0;
        }
    }

    /// <summary>Goes through the text run by run. False when it can't reach the end.</summary>
    internal static bool MatchRuns(int length, ReadOnlySpan<int> offsets, Span<SystemFontSourceMatch> matches, RunMatcher matchRun)
    {
        var next = 0;
        for (var start = 0; start < length;)
        {
            var run = matchRun(start, out var match);
            // A run of 0 would loop forever, and a longer one would pass the end. Parts filled by
            // earlier runs stay filled although the result is false.
            if (run < 1 || run > length - start) return false;
            if (!string.IsNullOrEmpty(match.descriptor)) FillCoveredRequests(offsets, start, start + run, match, matches, ref next);
            start += run;
        }
        return true;
    }

    /// <summary>
    /// Needs ascending offsets, one more than there are matches. As runs ascend too, next only
    /// moves forward. With offsets 0, 3, 6 and runs 0 to 4 and 4 to 6, the first run fills part 0
    /// and passes part 1, which ends at 6. The second run finds nothing left: a part that begins in
    /// one run can't fit into a later one.
    /// </summary>
    static void FillCoveredRequests(
        ReadOnlySpan<int> offsets, int runStart, int runEnd, in SystemFontSourceMatch source, Span<SystemFontSourceMatch> matches, ref int next)
    {
        while (next < matches.Length && offsets[next + 1] <= runStart) next++;
        for (; next < matches.Length && offsets[next] < runEnd; next++)
            if (offsets[next] >= runStart && offsets[next + 1] <= runEnd)
                matches[next] = source with { coveredUtf16Length = offsets[next + 1] - offsets[next] };
    }

    static int MatchRun(nint matcher, string family, char* text, int length, out SystemFontSourceMatch match)
    {
        match = default;
        var font = AFontMatcher_match(matcher, family, text, (uint)length, out var run);
        if (font == 0) return 0;
        try
        {
            // The native path belongs to the font, so it is copied before the font is closed.
            // Without a path the run length is still returned, and MatchRuns goes on behind the
            // run.
            if (run > 0 && run <= length && Marshal.PtrToStringUTF8(AFont_getFontFilePath(font)) is { Length: > 0 } path)
                match = SystemFontSourceMatch.Of(path, checked((int)AFont_getCollectionIndex(font)), ReadAxes(font), (int)run);
            return (int)run;
        }
        finally
        {
            AFont_close(font);
        }
    }

    static GlyphoraFont.AxisDefault[]? ReadAxes(nint font)
    {
        var count = AFont_getAxisCount(font);
        // More axes than the limit give null, not a list cut short.
        if (count is 0 or > MaxAxes) return null;
        var axes = new GlyphoraFont.AxisDefault[(int)count];
        for (var i = 0u; i < count; i++) axes[i] = new() { tag = (int)AFont_getAxisTag(font, i), value = AFont_getAxisValue(font, i) };
        return axes;
    }

    [LibraryImport(Library)]
    private static partial nint AFontMatcher_create();
    [LibraryImport(Library)]
    private static partial void AFontMatcher_destroy(nint matcher);
    [LibraryImport(Library)]
    private static partial void AFontMatcher_setStyle(nint matcher, ushort weight, [MarshalAs(UnmanagedType.U1)] bool italic);
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial void AFontMatcher_setLocales(nint matcher, string languageTags);
    /// <summary>
    /// Only the family is converted to UTF-8. The text stays UTF-16, and the run length counts the
    /// same units as the string's offsets.
    /// </summary>
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint AFontMatcher_match(nint matcher, string family, char* text, uint length, out uint runLength);
    [LibraryImport(Library)]
    private static partial nint AFont_getFontFilePath(nint font);
    [LibraryImport(Library)]
    private static partial nuint AFont_getCollectionIndex(nint font);
    [LibraryImport(Library)]
    private static partial nuint AFont_getAxisCount(nint font);
    [LibraryImport(Library)]
    private static partial uint AFont_getAxisTag(nint font, uint axis);
    [LibraryImport(Library)]
    private static partial float AFont_getAxisValue(nint font, uint axis);
    [LibraryImport(Library)]
    private static partial void AFont_close(nint font);
}
