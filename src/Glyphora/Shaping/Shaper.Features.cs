/*
 * Answers whether a font changes the glyph of a character under a feature, by shaping that
 * character twice and comparing. The answer for a whole font rests on one sample character and is
 * kept as two bits in the font's cache entry; answers for single characters are kept in that
 * entry's tables. Both ways look in the entry first, then call TryProbe, then store. A cleared
 * font gets a new entry, so its answers are found out again.
 */
namespace Halvane;

// Whether a font draws small capitals, superscripts and subscripts of its own: found out by shaping one character with and without.
static unsafe partial class Shaper
{
    const int SmcpBit = 0;
    const int SupsBit = 2;
    const int SubsBit = 4;

    static readonly HB.hb_feature_t[] SmcpFeatures = [new(HB.MakeTag('s', 'm', 'c', 'p'), 1)];
    static readonly HB.hb_feature_t[] SupsFeatures = [new(HB.MakeTag('s', 'u', 'p', 's'), 1)];
    static readonly HB.hb_feature_t[] SubsFeatures = [new(HB.MakeTag('s', 'u', 'b', 's'), 1)];

    public static bool HasSmcpFeature(GlyphoraFont.Core? font) => HasFeature(font, SmcpBit, SmcpFeatures, 'a');
    public static bool HasSupsFeature(GlyphoraFont.Core? font) => HasFeature(font, SupsBit, SupsFeatures, '2');
    public static bool HasSubsFeature(GlyphoraFont.Core? font) => HasFeature(font, SubsBit, SubsFeatures, '2');

    public static bool HasSupsForCodepoint(GlyphoraFont.Core? font, int codepoint) =>
        HasFeatureForCodepoint(font, codepoint, SupsFeatures, superscript: true);
    public static bool HasSubsForCodepoint(GlyphoraFont.Core? font, int codepoint) =>
        HasFeatureForCodepoint(font, codepoint, SubsFeatures, superscript: false);

    static bool HasFeature(GlyphoraFont.Core? font, int bitOffset, HB.hb_feature_t[] testFeatures, int testChar)
    {
        // Each feature owns two neighbouring bits: one says that it was probed, the next what came
        // out. For superscripts the offset is 2, so checkedBit is 1 << 2 = 4 and supportedBit is 1
        // << 3 = 8, as + binds tighter than <<.
        var (checkedBit, supportedBit) = ((byte)(1 << bitOffset), (byte)(1 << bitOffset + 1));
        if (GetOrCreateCoreCache(font) is not { } entry) return false;
        if (entry.TryGetFeature(checkedBit, supportedBit, out var supported)) return supported;
        if (!TryProbe(font, ref entry, testChar, testFeatures, out supported)) return false;
        entry.SetFeature(checkedBit, supportedBit, supported);
        return supported;
    }

    static bool HasFeatureForCodepoint(GlyphoraFont.Core? font, int codepoint, HB.hb_feature_t[] testFeatures, bool superscript)
    {
        if (GetOrCreateCoreCache(font) is not { } entry) return false;
        if (entry.TryGetFeatureForCodepoint(codepoint, superscript, out var supported)) return supported;
        // A probe that found no usable entry stores nothing, so the next call tries again.
        if (!TryProbe(font, ref entry, codepoint, testFeatures, out supported)) return false;
        entry.SetFeatureForCodepoint(codepoint, superscript, supported);
        return supported;
    }

    /// <summary>
    /// When the entry was retired before it could be leased, a fresh one is tried once. It also
    /// replaces the caller's entry, so that the answer is stored where it was found and not in the
    /// retired one.
    /// </summary>
    static bool TryProbe(GlyphoraFont.Core? font, ref FontCacheEntry entry, int codepoint, HB.hb_feature_t[] testFeatures, out bool supported)
    {
        supported = false;
        if (!entry.TryAcquire(out var lease))
        {
            if (GetOrCreateCoreCache(font) is not { } fresh || !fresh.TryAcquire(out lease)) return false;
            entry = fresh;
        }
        using (lease) supported = TestFeatureSubstitution(lease.Font, codepoint, testFeatures);
        return true;
    }

    static bool TestFeatureSubstitution(nint font, int codepoint, HB.hb_feature_t[] testFeatures)
    {
        var buffer = HB.CreateBuffer();
        if (buffer == 0) throw new InvalidOperationException("[HarfBuzz] Failed to create a feature-probe buffer.");
        try
        {
            var plain = ProbeFirstGlyph(font, buffer, codepoint, null);
            var substituted = ProbeFirstGlyph(font, buffer, codepoint, testFeatures);
            // Glyph 0 means that the font lacks the character. If "2" gives glyph 21 plainly and
            // 340 with the feature, the feature counts as present; with 21 both times, or 0 under
            // the feature, it doesn't.
            return substituted != 0 && substituted != plain;
        }
        finally
        {
            HB.DestroyBuffer(buffer);
        }
    }

    static uint ProbeFirstGlyph(nint font, nint buffer, int codepoint, HB.hb_feature_t[]? features)
    {
        var count = HB.ShapeRun(
            font, buffer, [codepoint], 0, 1, HB.DIRECTION_LTR, HB.Script.Latin, 0, 0, features, features?.Length ?? 0, out var infos, out _);
        // After shaping, the engine's codepoint field holds a glyph index and no longer a
        // character.
        return count > 0 ? infos[0].codepoint : 0;
    }
}
