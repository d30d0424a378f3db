/*
 * Shares the instances of a variable font among threads, one for each key, and counts the users of
 * each. AcquireSubFont needs a lease on the base entry, finds or makes the instance and hands out
 * a lease of its own. An instance without users stays for reuse until it is retired, and a retired
 * one is destroyed when its last user leaves. All of this state is guarded by subFontsLock.
 */
namespace Halvane;

static unsafe partial class Shaper
{
    // The instances of a variable font, each a font of its own over the same face.
    partial class FontCacheEntry
    {
        readonly Lock subFontsLock = new();
        readonly Dictionary<int, SubFont> subFonts = [];

        internal sealed class SubFont(nint pointer)
        {
            public nint pointer = pointer;
            /// <summary>
            /// Starts at 1 for the caller that has it made.
            /// </summary>
            public int users = 1;
            /// <summary>Ends with its last user.</summary>
            public bool retired;
        }

        /// <summary>The right to use one instance. Ends before the lease on its base font.</summary>
        public readonly struct SubFontLease(FontCacheEntry owner, SubFont entry) : IDisposable
        {
            public nint Pointer => entry?.pointer ?? 0;

            public void Dispose()
            {
                if (entry is not null) owner.ReleaseSubFont(entry);
            }
        }

        /// <summary>The instance under this key, made with these variations when it is new.</summary>
        public SubFontLease AcquireSubFont(Lease fontLease, int varKey, HB.hb_variation_t[]? variations)
        {
            if (!fontLease.IsFor(this)) throw new InvalidOperationException("A variation sub-font requires an active lease for its base font.");
            lock (subFontsLock)
            {
                // The variations are not compared with those of a known instance, so a key must
                // always stand for the same values.
                if (subFonts.TryGetValue(varKey, out var known))
                {
                    known.users++;
                    return new SubFontLease(this, known);
                }
                var font = HB.CreateSubFont(hbFont);
                if (font == 0) throw new InvalidOperationException("[HarfBuzz] Failed to create variation sub-font.");
                try
                {
                    fixed (HB.hb_variation_t* first = variations) HB.SetVariations(font, first, variations?.Length ?? 0);
                    // Has to follow SetVariations, as an immutable font ignores changes.
                    HB.MakeFontImmutable(font);
                    var created = new SubFont(font);
                    subFonts.Add(varKey, created);
                    return new SubFontLease(this, created);
                }
                catch
                {
                    HB.DestroyFontOnly(font);
                    throw;
                }
            }
        }

        public void RetireSubFont(int varKey)
        {
            // Once it is out of the table nobody new can find it, and the next request under this
            // key makes another.
            lock (subFontsLock)
                if (subFonts.Remove(varKey, out var subFont)) Retire(subFont);
        }

        void ReleaseSubFont(SubFont subFont)
        {
            lock (subFontsLock)
                if (--subFont.users == 0 && subFont.retired) DestroySubFont(subFont);
        }

        void RetireSubFonts()
        {
            lock (subFontsLock)
            {
                foreach (var subFont in subFonts.Values) Retire(subFont);
                subFonts.Clear();
            }
        }

        /// <summary>
        /// Catches instances made after RetireSubFonts by someone who still held a base lease. None
        /// is in use by now, as their leases end before that one.
        /// </summary>
        void DestroySubFonts()
        {
            lock (subFontsLock)
            {
                foreach (var subFont in subFonts.Values) DestroySubFont(subFont);
                subFonts.Clear();
            }
        }

        /// <summary>
        /// To be called with subFontsLock held, or the count could change between the test and the
        /// destruction.
        /// </summary>
        static void Retire(SubFont subFont)
        {
            subFont.retired = true;
            if (subFont.users == 0) DestroySubFont(subFont);
        }

        static void DestroySubFont(SubFont subFont)
        {
            HB.DestroyFontOnly(subFont.pointer);
            subFont.pointer = 0;
        }
    }
}
