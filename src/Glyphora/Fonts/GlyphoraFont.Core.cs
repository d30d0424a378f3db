/*
 * Holds the face of a font, as file bytes or as a backend, with the measures that shaping and
 * drawing read, and gives the font its identity. A core gets its face in a constructor or once
 * later, through SetFontSource or SetFontBackend. The run-time id, the file hash and the axis data
 * wait until they are asked for. Ids come from one counter shared by all cores, and 0 stands for
 * none.
 */
namespace Halvane;

public partial class GlyphoraFont
{
    /// <summary>
    /// The runtime of one face: what shaping, layout and rasterising ask of a font. It is read from many threads; everything costly is made
    /// on first use.
    /// </summary>
    public partial class Core : IDisposable
    {
        const int SpaceAdvanceUnset = SpaceAdvanceUninitialized;

        /// <summary>
        /// The last id given out. The first is 1, which leaves 0 free to mean that none was taken.
        /// </summary>
        static int nextRuntimeFontId;

        internal FontSource? fontSource;
        internal IFontFaceBackend? fontBackend;
        internal FaceInfo faceInfoField;
        internal int unitsPerEmField = 1000;
        internal float fontScaleField = 1;
        internal bool participatesInNormalizationField = true;
        internal float sdfDetailMultiplierField = 1;
        internal int tileSizeOffsetField;
        internal float italicStyleField;
        internal int spacingOffsetField;
        internal int spaceAdvanceField = SpaceAdvanceUnset;
        internal float fakeBoldWeightField;
        internal int pixelsPerEmField;
        internal bool snapToPixelGridField = true;
        string? nameField;
        readonly AxisDefault[]? axisDefaults;
        readonly FontAxes axes;
        /// <summary>
        /// Retained by the constructors that are given one, so the core owns a share of it that
        /// must be disposed.
        /// </summary>
        readonly IGlyphOutlineSource? glyphOutlineSource;

        /// <summary>
        /// Fixed at construction, whereas FontDataHash is given on demand and can be reset.
        /// </summary>
        internal readonly long identity = FontRuntimeSlot.NextIdentity();
        int instanceFontDataHash;
        /// <summary>
        /// 0 means not computed yet; a file whose hash is 0 is hashed again at each request.
        /// </summary>
        int rawFontDataHashCache;
        internal bool isSystemFont;
        /// <summary>The weight that was asked of the operating system.</summary>
        internal int systemWeight;

        /// <summary>A runtime whose face is assigned later.</summary>
        protected Core()
        {
            // Made without axis choices, because no face is known yet.
            axes = new(this, null);
            Register();
        }

        /// <summary>
        /// A null or empty array leaves the core without a source, and HasFontData then says false.
        /// </summary>
        public Core(
            byte[]? bytes, FaceInfo faceInfo, int unitsPerEm, float fontScale = 1, float sdfDetailMultiplier = 1, int tileSizeOffset = 0,
            float italicStyle = 0, int spacingOffset = 0, float fakeBoldWeight = 0, IReadOnlyList<GlyphOverride>? glyphOverrides = null,
            string? name = null, IReadOnlyList<AxisDefault>? axisDefaults = null, int spaceAdvance = SpaceAdvanceUnset, int pixelsPerEm = 0,
            bool snapToPixelGrid = true)
            : this(
                bytes is { Length: > 0 } ? new ArrayFontSource(bytes) : null, faceInfo, unitsPerEm, fontScale, sdfDetailMultiplier, tileSizeOffset,
                italicStyle, spacingOffset, fakeBoldWeight, glyphOverrides, name, axisDefaults, spaceAdvance, null, pixelsPerEm, snapToPixelGrid) { }

        internal Core(
            FontSource? source, FaceInfo faceInfo, int unitsPerEm, float fontScale, float sdfDetailMultiplier, int tileSizeOffset,
            float italicStyle, int spacingOffset, float fakeBoldWeight, IReadOnlyList<GlyphOverride>? glyphOverrides, string? name,
            IReadOnlyList<AxisDefault>? axisDefaults, int spaceAdvance, IGlyphOutlineSource? glyphOutlineSource, int pixelsPerEm, bool snapToPixelGrid)
        {
            fontSource = source;
            faceInfoField = faceInfo;
            italicStyleField = italicStyle;
            spacingOffsetField = spacingOffset;
            spaceAdvanceField = spaceAdvance;
            tileSizeOffsetField = tileSizeOffset;
            fakeBoldWeightField = fakeBoldWeight;
            // Unusable numbers are replaced rather than refused: an em of 0 becomes 1000, a scale
            // that is negative or NaN becomes 1, and 200 pixels per em become 128.
            unitsPerEmField = unitsPerEm < 1 ? 1000 : unitsPerEm;
            fontScaleField = fontScale > 0 ? fontScale : 1;
            pixelsPerEmField = Math.Clamp(pixelsPerEm, 0, 128);
            sdfDetailMultiplierField = sdfDetailMultiplier > 0 ? sdfDetailMultiplier : 1;
            snapToPixelGridField = snapToPixelGrid;
            this.glyphOverrides = glyphOverrides is { Count: > 0 } ? new(glyphOverrides) : null;
            nameField = name;
            // A copy, so that later changes to the caller's list do not reach the core. FontAxes
            // is handed this same array and must be made after it.
            this.axisDefaults = axisDefaults?.ToArray();
            axes = new(this, this.axisDefaults);
            this.glyphOutlineSource = glyphOutlineSource?.Retain();
            Register();
        }

        internal FontSource? Source => fontSource;
        internal IFontFaceBackend? FontBackend => fontBackend;
        public virtual bool HasFontData => fontSource is { Length: > 0 };
        /// <summary>
        /// True for a core with file bytes alone too, so FontDataHash gives ids to both kinds.
        /// </summary>
        public bool HasFontBackend => HasFontData || fontBackend is not null;
        public virtual byte[]? CopyFontData() => fontSource?.CopyBytes();
        internal FontBackingLease? OpenFontData() => fontSource?.Open();
        public string? FontIdentity => fontBackend is { } backend ? backend.Identity : fontSource?.Identity;

        internal void SetFontSource(FontSource source)
        {
            // A face is assigned once: a second one could meet cached ids and axis data that
            // belong to the first.
            if (fontSource is not null || fontBackend is not null) throw new InvalidOperationException("Font source is already assigned.");
            ArgumentNullException.ThrowIfNull(source);
            fontSource = source;
        }

        internal void SetFontBackend(IFontFaceBackend backend)
        {
            if (fontSource is not null || fontBackend is not null) throw new InvalidOperationException("Font backend is already assigned.");
            ArgumentNullException.ThrowIfNull(backend);
            fontBackend = backend.Retain() ?? throw new InvalidOperationException("Font backend retain returned no owner.");
        }

        /// <summary>The font's id for as long as the program runs, given out on first use; 0 without a face.</summary>
        public virtual int FontDataHash
        {
            get
            {
                // Looks before allocating, so that repeated reads use up no ids and a core without
                // a face keeps 0 until it gets one.
                var id = ExistingRuntimeFontId;
                if (id != 0 || !HasFontBackend) return id;
                id = AllocateRuntimeFontId();
                // Two threads may both allocate, say 7 and 8. The one that stores first wins, the
                // other returns the stored id, and its own number goes unused.
                var earlier = Interlocked.CompareExchange(ref instanceFontDataHash, id, 0);
                return earlier == 0 ? id : earlier;
            }
        }

        public virtual int GetCachedInstanceId() => FontDataHash;

        /// <summary>
        /// Reads the id without giving one out: 0 until FontDataHash has been asked for.
        /// </summary>
        public int ExistingRuntimeFontId => Volatile.Read(ref instanceFontDataHash);

        /// <summary>The next id that names a font at run time. Others that draw glyphs take theirs from here too.</summary>
        public static int AllocateRuntimeFontId()
        {
            var id = Interlocked.Increment(ref nextRuntimeFontId);
            // Past int.MaxValue the increment wraps to a negative number; throwing then keeps the
            // counter from coming round to ids already in use.
            return id > 0 ? id : throw new InvalidOperationException("Glyphora runtime font identity space exhausted.");
        }

        /// <summary>Hash of the font file.</summary>
        public virtual int RawFontDataHash
        {
            get
            {
                // Without a source the result stays 0, also when there is a backend.
                if (rawFontDataHashCache == 0 && fontSource is not null) rawFontDataHashCache = fontSource.ComputeLegacyHash();
                return rawFontDataHashCache;
            }
        }

        /// <summary>The next use takes a new id.</summary>
        public void ResetInstanceFontDataHash() => (instanceFontDataHash, rawFontDataHashCache) = (0, 0);

        public string? Name { get => nameField; set => nameField = value; }
        public virtual int AtlasPadding => 1;
        public virtual bool IsColor => false;

        public FaceInfo FaceInfo
        {
            // The stored face info may carry another em size; the core's own, never below 1,
            // replaces it in the copy handed out.
            get => faceInfoField with { unitsPerEm = UnitsPerEm };
            set => faceInfoField = value;
        }

        public int UnitsPerEm
        {
            get => unitsPerEmField < 1 ? 1000 : unitsPerEmField;
            set => unitsPerEmField = value < 1 ? 1000 : value;
        }

        /// <summary>Null for a font that has none.</summary>
        internal HB.hb_ot_var_axis_info_t[]? VariableAxes => axes.Infos;
        public bool IsVariable => VariableAxes is not null;

        // Where the font stands on its axes by itself: as values, for the shaper and for the rasteriser.
        internal float[]? DefaultAxisValues => axes.DefaultValues;
        internal HB.hb_variation_t[]? DefaultHbVariations => axes.HbVariations;
        internal int[]? DefaultFtCoords => axes.FtCoords;

        /// <summary>The weight and slant of the font as it is.</summary>
        public void GetDefaultStyle(out int weight, out bool slanted) =>
            FontAxes.ResolveStyle(faceInfoField, VariableAxes, DefaultAxisValues, out weight, out slanted);

        public int DefaultWeight
        {
            get
            {
                GetDefaultStyle(out var weight, out _);
                return weight;
            }
        }

        public int PixelsPerEm => pixelsPerEmField;
        /// <summary>Drawn on a grid of whole pixels.</summary>
        public bool IsPixel => pixelsPerEmField > 0;
        /// <summary>
        /// At 1000 units and 16 pixels per em, one pixel is 62.5 units. Meaningful only when
        /// IsPixel is true: at 0 pixels the division gives infinity.
        /// </summary>
        public float UnitsPerPixel => (float)UnitsPerEm / pixelsPerEmField;
        /// <summary>
        /// Read from the core's own field, so a styled fallback answers with the value copied when
        /// it was built.
        /// </summary>
        public float SdfDetailMultiplier => sdfDetailMultiplierField;
        public int TileSizeOffset => tileSizeOffsetField;
    }
}
