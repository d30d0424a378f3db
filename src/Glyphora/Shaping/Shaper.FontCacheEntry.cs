/*
 * Holds the native blob, face and font of one font file, together with cached answers about its
 * glyphs, features and axes. An entry goes from Active to Retired to Destroyed and never back.
 * Work on the native objects runs under a lease from TryAcquire, which counts users; Dispose only
 * retires, and whoever finds the entry retired with no users left destroys it. Glyph, advance and
 * ink answers sit in concurrent tables, the others under cacheLock. A cached answer can still be
 * read after retirement, so callers that need a current one check IsValid afterwards.
 */
using System.Collections.Concurrent;

namespace Halvane;

static unsafe partial class Shaper
{
    /// <summary>
    /// The shaping engine's view of one face, with what was asked of it before. Threads use it under leases: a retired entry ends with its
    /// last one.
    /// </summary>
    internal sealed partial class FontCacheEntry : IDisposable
    {
        const int Active = 0;
        const int Retired = 1;
        const int Destroyed = 2;

        public readonly nint hbFont;
        public readonly int upem;
        readonly nint hbBlob, hbFace;
        readonly FontBackingLease fontBacking;
        int lifetimeState;
        /// <summary>
        /// Counts leases, and for a moment also the attempts that TryAcquire is about to take back.
        /// </summary>
        int activeUsers;

        // Read without a lock; 0 and empty boxes are answers too.
        readonly ConcurrentDictionary<int, uint> glyphCache = new();
        readonly ConcurrentDictionary<uint, int> advanceCache = new();
        readonly ConcurrentDictionary<uint, HB.hb_glyph_extents_t> inkCache = new();

        readonly Lock cacheLock = new();
        /// <summary>
        /// The plain dictionaries and featureSupport are touched only under cacheLock, since they
        /// can't take a read during a write.
        /// </summary>
        readonly Dictionary<ulong, uint> alternateGlyphCache = [];
        readonly Dictionary<int, bool> supsCodepointCache = [], subsCodepointCache = [];
        byte featureSupport;
        HB.hb_ot_var_axis_info_t[]? cachedAxisInfos;
        volatile bool axisInfosQueried;

        /// <summary>Takes over the lease, also when it fails.</summary>
        public FontCacheEntry(FontBackingLease fontBacking, int faceIndex)
        {
            ArgumentNullException.ThrowIfNull(fontBacking);
            this.fontBacking = fontBacking;
            hbFont = HB.CreateFont(fontBacking.Pointer, fontBacking.Length, out hbBlob, out hbFace, out upem, faceIndex);
            if (hbFont == 0)
            {
                fontBacking.Dispose();
                GC.SuppressFinalize(this);
                throw new InvalidOperationException("[HarfBuzz] Failed to create font.");
            }
            fontBacking.LeaveToOwner();
            // Immutable objects of the engine can be used by several threads at once, which the
            // leases rely on.
            HB.MakeFaceImmutable(hbFace);
            HB.MakeFontImmutable(hbFont);
        }

        ~FontCacheEntry()
        {
            Retire();
            // Nobody can hold a lease any more, even if one was never given back.
            CompleteDispose();
        }

        public bool IsValid => Volatile.Read(ref lifetimeState) == Active && hbFont != 0;
        public bool IsDestroyed => Volatile.Read(ref lifetimeState) == Destroyed;

        public bool TryAcquire(out Lease lease)
        {
            lease = default;
            if (Volatile.Read(ref lifetimeState) != Active) return false;
            Interlocked.Increment(ref activeUsers);
            // The state is read again because the entry may have been retired before the count
            // went up. If Retire saw a count of 1 it left the destruction to the last user. That
            // is then this call, whose Release brings the count to 0 and completes it. Without the
            // second look a lease could be given on a destroyed font.
            if (Volatile.Read(ref lifetimeState) == Active)
            {
                lease = new Lease(this);
                return true;
            }
            Release();
            return false;
        }

        void Release()
        {
            if (Interlocked.Decrement(ref activeUsers) == 0 && Volatile.Read(ref lifetimeState) == Retired) CompleteDispose();
        }

        /// <summary>Retires the entry. Its native objects go with the last lease.</summary>
        public void Dispose()
        {
            Retire();
            GC.SuppressFinalize(this);
        }

        void Retire()
        {
            if (Interlocked.CompareExchange(ref lifetimeState, Retired, Active) != Active) return;
            RetireSubFonts();
            if (Volatile.Read(ref activeUsers) == 0) CompleteDispose();
        }

        void CompleteDispose()
        {
            // Retire, Release and the finalizer can all arrive here. The exchange lets just one of
            // them through, so that the native objects are freed once.
            if (Interlocked.CompareExchange(ref lifetimeState, Destroyed, Retired) != Retired) return;
            DestroySubFonts();
            HB.DestroyFont(hbFont, hbBlob, hbFace);
            fontBacking?.Dispose(); // the finalizer also comes for an entry that was refused for having none
        }

        /// <summary>The right to use the entry's font. Disposed exactly once.</summary>
        public readonly struct Lease(FontCacheEntry owner) : IDisposable
        {
            /// <summary>
            /// A default lease has no owner: it gives 0 and its Dispose does nothing. Copies of a
            /// real lease share one count, so only one of them may be disposed.
            /// </summary>
            public nint Font => owner?.hbFont ?? 0;
            public bool IsFor(FontCacheEntry entry) => owner == entry;
            public void Dispose() => owner?.Release();
        }

        /// <summary>
        /// False means either that the font lacks the character or that the entry was retired
        /// before it could be asked. Only the first is stored, as 0; IsValid tells them apart, as
        /// GetGlyphIndex does.
        /// </summary>
        public bool TryGetGlyph(int codepoint, out uint glyphIndex)
        {
            if (glyphCache.TryGetValue(codepoint, out glyphIndex)) return glyphIndex != 0;
            if (!TryAcquire(out var lease)) return false;
            using (lease) HB.TryGetGlyph(hbFont, (uint)codepoint, out glyphIndex);
            glyphCache[codepoint] = glyphIndex;
            return glyphIndex != 0;
        }

        public int GetGlyphAdvance(uint glyphIndex)
        {
            if (advanceCache.TryGetValue(glyphIndex, out var advance)) return advance;
            if (!TryAcquire(out var lease)) return 0;
            using (lease) advance = HB.GetGlyphAdvance(hbFont, glyphIndex);
            return advanceCache[glyphIndex] = advance;
        }

        public bool TryGetGlyphInk(uint glyphIndex, out HB.hb_glyph_extents_t extents)
        {
            if (!inkCache.TryGetValue(glyphIndex, out extents))
            {
                if (!TryAcquire(out var lease)) return false;
                using (lease) HB.TryGetGlyphExtents(hbFont, glyphIndex, out extents);
                inkCache[glyphIndex] = extents;
            }
            // The engine measures height downwards from the top, so it is commonly negative; hence
            // the test against 0 and not for a positive size. A space has an empty box and gives
            // false.
            return extents.width != 0 && extents.height != 0;
        }

        /// <summary>The glyph of a character under features, when they give exactly one; for math, from the font or an instance of it.</summary>
        public bool TryGetAlternateGlyph(
            nint font, int variationKey, int codepoint, uint scriptTag, HB.hb_feature_t[]? features, out uint glyphIndex)
        {
            if (features is not { Length: > 0 }) return TryGetGlyph(codepoint, out glyphIndex);

            // The font handle is not part of the key, so variationKey must differ for each
            // instance that is passed. Everything else that can change the result is folded in,
            // the range of each feature too.
            var key = XxHash64.Combine(XxHash64.Combine((uint)variationKey, (uint)codepoint), scriptTag);
            foreach (ref readonly var feature in features.AsSpan())
            {
                key = XxHash64.Combine(key, (ulong)feature.tag << 32 | feature.value);
                key = XxHash64.Combine(key, (ulong)feature.start << 32 | feature.end);
            }
            key = XxHash64.Combine(key, (ulong)features.Length);

            lock (cacheLock)
                if (alternateGlyphCache.TryGetValue(key, out glyphIndex)) return glyphIndex != 0;
            if (!TryAcquire(out var lease)) return false;
            using (lease)
            {
                var count = HB.ShapeRun(
                    font, EnsureBuffer(), [codepoint], 0, 1, HB.DIRECTION_LTR, scriptTag, 0, HB.BUFFER_FLAG_REMOVE_DEFAULT_IGNORABLES,
                    features, features.Length, out var infos, out _);
                // No glyph, or several, is stored as 0, so that a failed request isn't shaped
                // again.
                glyphIndex = count == 1 ? infos[0].codepoint : 0;
            }
            lock (cacheLock) alternateGlyphCache[key] = glyphIndex;
            return glyphIndex != 0;
        }

        public bool HasMathData()
        {
            // Throws where the other questions give an empty answer, so that a retired entry isn't
            // taken for a font without math data.
            if (!TryAcquire(out var lease)) throw new ObjectDisposedException(nameof(FontCacheEntry));
            using (lease) return HB.MathHasData(hbFace);
        }

        public HB.hb_ot_var_axis_info_t[]? GetAxisInfos()
        {
            // The flag is needed because null is an answer too. It is volatile and set after the
            // array, so a thread that sees it without the lock also sees the array. Callers share
            // that array and must not change it.
            if (axisInfosQueried) return cachedAxisInfos;
            lock (cacheLock)
            {
                if (axisInfosQueried) return cachedAxisInfos;
                cachedAxisInfos = ReadAxisInfos();
                axisInfosQueried = true;
                return cachedAxisInfos;
            }
        }

        HB.hb_ot_var_axis_info_t[]? ReadAxisInfos()
        {
            if (!TryAcquire(out var lease)) return null;
            using var held = lease;
            var count = HB.GetAxisCount(hbFace);
            if (count <= 0) return null;
            var axes = new HB.hb_ot_var_axis_info_t[count];
            var written = HB.GetAxisInfos(hbFace, axes);
            // Drops the empty tail when fewer axes were written than counted: with 4 counted and 2
            // written, the first 2 are returned.
            return written <= 0 ? null : written < count ? axes[..written] : axes;
        }

        public bool TryGetFeature(byte checkedBit, byte supportedBit, out bool supported)
        {
            lock (cacheLock)
            {
                supported = (featureSupport & supportedBit) != 0;
                return (featureSupport & checkedBit) != 0;
            }
        }

        public void SetFeature(byte checkedBit, byte supportedBit, bool supported)
        {
            // Both bits are set in one step under the lock, so no reader finds a feature checked
            // without its result. Superscripts add 4 | 8 = 12 when supported and 4 when not.
            lock (cacheLock) featureSupport |= (byte)(checkedBit | (supported ? supportedBit : 0));
        }

        public bool TryGetFeatureForCodepoint(int codepoint, bool superscript, out bool supported)
        {
            lock (cacheLock) return CodepointCache(superscript).TryGetValue(codepoint, out supported);
        }

        public void SetFeatureForCodepoint(int codepoint, bool superscript, bool supported)
        {
            lock (cacheLock) CodepointCache(superscript)[codepoint] = supported;
        }

        /// <summary>
        /// To be called with cacheLock held, also while the returned table is used.
        /// </summary>
        Dictionary<int, bool> CodepointCache(bool superscript) => superscript ? supsCodepointCache : subsCodepointCache;
    }
}
