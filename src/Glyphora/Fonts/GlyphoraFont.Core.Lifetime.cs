namespace Halvane;

public partial class GlyphoraFont
{
    partial class Core
    {
        static readonly Lock liveCoresLock = new();
        static readonly List<WeakReference<Core>> liveCores = [];
        [ThreadStatic]
        static bool suppressAtlasInvalidation;

        internal Shaper.FontCacheEntry? shaperCache;
        bool disposed;

        /// <summary>Glyphs have left the atlases: texts ask for theirs again.</summary>
        public static event Action? AnyAtlasEntriesCleared;

        // What else a lost core leaves behind, its face and its shaping entry, ends by itself.
        ~Core()
        {
            glyphOutlineSource?.Dispose();
            Interlocked.Exchange(ref fontBackend, null)?.Dispose();
        }

        void Register()
        {
            lock (liveCoresLock)
            {
                if (liveCores.Count >= 1024 && liveCores.Count % 256 == 0) liveCores.RemoveAll(static known => !known.TryGetTarget(out _));
                liveCores.Add(new(this));
            }
        }

        /// <summary>Newest first.</summary>
        static List<Core> GetLiveCores()
        {
            var live = new List<Core>();
            lock (liveCoresLock)
                for (var i = liveCores.Count - 1; i >= 0; i--)
                    if (liveCores[i].TryGetTarget(out var core)) live.Add(core);
                    else liveCores.RemoveAt(i);
            return live;
        }

        /// <summary>Frees all that use makes. The font's id, measures and axes stay.</summary>
        public virtual void ClearDynamicData()
        {
            glyphLookupDictionary?.Clear();
            ReleaseGlyphData();
        }

        void ReleaseGlyphData()
        {
            // Before the face, which it has on loan.
            Interlocked.Exchange(ref glyphCurveCache, null)?.Dispose();
            ReleaseFTFace();
            ClearAtlasEntries();
            Shaper.ClearCache(this);
        }

        void ClearAtlasEntries()
        {
            if (suppressAtlasInvalidation) return;
            // Fonts of the computer are also let go by threads that shape; the atlases belong to the main one.
            var id = ExistingRuntimeFontId;
            if (MainThread.IsCurrent) Clear();
            else MainThread.Post(Clear);

            void Clear()
            {
                if (id != 0) GlyphAtlas.ForEachInstance(atlas => atlas.ClearForFont(id));
                AnyAtlasEntriesCleared?.Invoke();
            }
        }

        /// <summary>Forgets the glyphs of one variation instance.</summary>
        internal void ClearVariation(long varHash48)
        {
            if (glyphLookupDictionary is not { Count: > 0 } table) return;
            var keys = ArrayPool<long>.Rent(table.Count);
            var count = 0;
            foreach (var key in table.Keys)
                if (key >> 16 == varHash48 << 16 >> 16) keys[count++] = key;
            for (var i = 0; i < count; i++) table.Remove(keys[i]);
            ArrayPool<long>.Return(keys);
            if (count > 255 && count >= table.Count) table.TrimExcess();
        }

        /// <summary>Frees all that use makes of a font, and of its copies that wear another font's style.</summary>
        internal static void ClearDynamicData(Core? core, bool notify)
        {
            if (core is null) return;
            WithNotices(notify, core, static core =>
            {
                foreach (var live in GetLiveCores()) live.ClearStyledFallbackFor(core);
                core.ClearDynamicData();
            });
        }

        internal static void ClearAllLiveDynamicData(bool notify) => WithNotices(notify, GetLiveCores(), static live =>
        {
            foreach (var core in live) core.ClearStyledFallbacks(disposing: false);
            foreach (var core in live) core.ClearDynamicData();
        });

        static void WithNotices<T>(bool notify, T argument, Action<T> clear)
        {
            var saved = suppressAtlasInvalidation;
            suppressAtlasInvalidation = saved || !notify;
            try
            {
                clear(argument);
            }
            finally
            {
                suppressAtlasInvalidation = saved;
            }
        }

        public virtual void Dispose()
        {
            if (disposed) return;
            disposed = true;
            GC.SuppressFinalize(this);
            lock (liveCoresLock) liveCores.RemoveAll(known => !known.TryGetTarget(out var core) || core == this);
            ReleaseGlyphData();
            glyphOutlineSource?.Dispose();
            Interlocked.Exchange(ref fontBackend, null)?.Dispose();
            ClearStyledFallbacks(disposing: true);
            fontSource = null;
        }
    }
}
