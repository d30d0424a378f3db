/*
 * Opens single faces for shaping and for FreeType, and picks the face of a file that fits a text
 * and style. TryMaterialize is the way in for a match: a fixed index goes to TryReadFace, a
 * negative one to TrySelectCoveringFace, which tries the faces one by one with TryReadFace and
 * scores them. TryReadFace asks for coverage first and reads the face's details only then. A null
 * or empty source gives false, null or 0 rather than an exception.
 */
namespace Halvane;

/// <summary>Opens faces of the computer's font files and finds the one that covers a text in the wanted style.</summary>
static partial class SystemFontFaces
{
    public static bool TryReadSource(string path, in SystemFontSourceMatch match, string text, out SystemFontMaterializedSource materialized) =>
        TryMaterialize(SystemFontByteCache.Read(path), match, text, out materialized);

    public static bool TryMaterialize(FontSource? source, in SystemFontSourceMatch match, string text, out SystemFontMaterializedSource materialized)
    {
        var found = match.faceIndex < 0
            ? TrySelectCoveringFace(source, text, out var faceInfo, -1, match.requestedWeight, match.requestedItalic, match.postScriptName)
            : TryReadFace(source, match.faceIndex, text, out faceInfo);
        materialized = found ? new(source!, faceInfo) : default;
        return found;
    }

    /// <summary>False for a face that isn't there or lacks a character of the text.</summary>
    public static bool TryReadFace(FontSource? source, int faceIndex, string text, out FaceInfo faceInfo)
    {
        faceInfo = default;
        using var shaping = TryOpen(source, faceIndex);
        return shaping is not null && Covers(shaping, text, out _) && TryReadFaceInfo(source, faceIndex, shaping.upem, out faceInfo);
    }

    static bool TryReadFaceInfo(FontSource? source, int faceIndex, int unitsPerEm, out FaceInfo faceInfo)
    {
        faceInfo = default;
        if (!FT.Initialize()) return false;
        using var face = FreeTypeFace.TryCreate(source, faceIndex);
        if (face is null) return false;
        faceInfo = GlyphoraFont.Core.BuildFullFaceInfo(face.Pointer, unitsPerEm) with { faceIndex = faceIndex };
        return true;
    }

    /// <summary>
    /// Weight counts more than slant, and the name most. Of faces that fit equally the preferred one wins, then the first; without a wanted
    /// weight the preferred one wins outright.
    /// </summary>
    public static bool TrySelectCoveringFace(
        FontSource? source, string text, out FaceInfo faceInfo, int preferredIndex = -1, int requestedWeight = 0, bool requestedItalic = false,
        string? postScriptName = null)
    {
        faceInfo = default;
        // An empty text would be covered by any face, so there is nothing to choose by.
        // TryReadFace, given a fixed index, does accept it.
        if (text == "") return false;
        var count = GetFaceCount(source, preferredIndex);
        if (count < 1) return false;

        using var lease = source!.Open();
        var weight = requestedWeight < 1 ? 400 : requestedWeight;
        var best = int.MaxValue;
        // A score of 0 or less can't be usefully beaten, so the remaining faces aren't opened.
        for (var i = 0; i < count && best > 0; i++)
        {
            var hasPreferred = preferredIndex >= 0 && preferredIndex < count;
            // The preferred face changes places with face 0, so that it is tried first and each
            // face still once. With 2 preferred of four, the order is 2, 1, 0, 3.
            var index = !hasPreferred ? i : i == 0 ? preferredIndex : i == preferredIndex ? 0 : i;
            if (!TryReadFace(source, index, text, out var candidate)) continue;

            // The -1 needs a real preferred index, as the default of -1 equals no face's index. A
            // face without a weight class is scored as 400.
            var score = requestedWeight < 1 && index == preferredIndex
                ? -1
                : FontStyleEncoding.CssWeightMatchScore(candidate.weightClass < 1 ? 400 : candidate.weightClass, weight)
                    + (candidate.isItalic == requestedItalic ? 0 : 100_000);
            // A wrong name costs ten times a wrong slant. With equal weight scores, a face with
            // the right name and wrong slant (100,000) beats one with the right slant and wrong
            // name (1,000,000).
            if (!string.IsNullOrEmpty(postScriptName) && !PostScriptNameMatches(Data(lease), index, postScriptName)) score += 1_000_000;
            // On a tie the earlier face stays, which is how the preferred one wins among equals.
            if (score >= best) continue;
            (best, faceInfo) = (score, candidate);
        }
        return best < int.MaxValue;
    }

    public static int GetFaceCount(FontSource? source, int preferredIndex)
    {
        if (source is not { Length: > 0 } || !FT.Initialize()) return 0;
        // When the preferred face can't be opened, face 0 can still tell how many there are. A
        // file that opens counts as at least one face.
        using var face = FreeTypeFace.TryCreate(source, Math.Max(preferredIndex, 0)) ?? (preferredIndex > 0 ? FreeTypeFace.TryCreate(source, 0) : null);
        return face is null ? 0 : Math.Max(1, FT.GetFaceInfo(face.Pointer).numFaces);
    }

    /// <summary>
    /// The entry is built on a fresh lease, and the caller disposes the entry. Only
    /// InvalidOperationException becomes null; other failures pass through.
    /// </summary>
    public static Shaper.FontCacheEntry? TryOpen(FontSource? source, int faceIndex)
    {
        if (faceIndex < 0 || source is not { Length: > 0 }) return null;
        try
        {
            return new Shaper.FontCacheEntry(source.Open(), faceIndex);
        }
        catch (InvalidOperationException)
        {
            return null;
        }
    }

    public static bool Covers(Shaper.FontCacheEntry face, string text, out int missing)
    {
        // Characters that are ignorable by default, such as joiners, need no glyph. A lone
        // surrogate is enumerated as U+FFFD, so the face must have that one. Empty text is
        // covered.
        foreach (var rune in text.EnumerateRunes())
        {
            if (UnicodeData.Provider.IsDefaultIgnorable(rune.Value) || face.TryGetGlyph(rune.Value, out _)) continue;
            missing = rune.Value;
            return false;
        }
        missing = 0;
        return true;
    }

    public static bool Covers(GlyphoraFont.Core? core, string text)
    {
        if (core is null) return false;
        // Goes by the same rule as the other overload, with glyph 0 meaning that the character is
        // missing.
        foreach (var rune in text.EnumerateRunes())
            if (!UnicodeData.Provider.IsDefaultIgnorable(rune.Value) && core.GetGlyphIndexForUnicode((uint)rune.Value) == 0) return false;
        return true;
    }

    /// <summary>Whether a face whose outlines come from elsewhere can be shaped with this file.</summary>
    public static bool TryValidateShapingSource(FontSource? source, int faceIndex, string text, int expectedUnitsPerEm, out string? reason)
    {
        using var face = TryOpen(source, faceIndex);
        var missing = 0;
        // The tests go from the first need to the last, and the first that fails gives the reason:
        // 1000 against 2048 units is reported before any character is looked up. The null test
        // must stay in front, since the others read the face.
        reason = face is null ? "it exposes no shaping tables"
            : face.upem < 1 ? "its shaping tables carry no units-per-em"
            : face.upem != expectedUnitsPerEm ? $"its shaping and outline units-per-em differ ({face.upem} vs {expectedUnitsPerEm})"
            : !Covers(face, text, out missing) ? $"its shaping tables do not cover U+{missing:X4}"
            : null;
        return reason is null;
    }

    /// <summary>The only face of that name: false when there is none or more than one.</summary>
    public static bool TryFindExactPostScriptFace(FontSource? source, string? postScriptName, out int faceIndex)
    {
        faceIndex = -1;
        if (string.IsNullOrEmpty(postScriptName) || source is not { Length: > 0 }) return false;
        using var lease = source.Open();
        var data = Data(lease);
        for (var i = 0; i < GetDeclaredFaceCount(data); i++)
        {
            if (!PostScriptNameMatches(data, i, postScriptName)) continue;
            // A second match makes the name ambiguous, so the index found before is taken back.
            if (faceIndex >= 0)
            {
                faceIndex = -1;
                return false;
            }
            faceIndex = i;
        }
        return faceIndex >= 0;
    }
}
