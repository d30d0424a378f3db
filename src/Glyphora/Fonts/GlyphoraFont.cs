/*
 * Keeps the settings of a font asset and manages the core built from them. CaptureRuntimeSlot
 * wraps a factory that holds the font source and a snapshot of the values, and the first read of
 * Runtime has the core made. Property setters go through the state methods, whose callbacks either
 * drop the slot or write the new measures into the living core. CreateFontAsset checks a file's
 * bytes with TryReadFileFace and then fills a font in an order that matters, since changing the
 * file hash drops the source.
 */
using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>
/// A font that texts, font stacks and variants refer to: which file and face, and how it is tuned. What shapes and draws is its
/// <see cref="Runtime"/>, made on first use. A change of a measure reaches a living runtime; any other change replaces it.
/// </summary>
[StateSource]
public partial class GlyphoraFont : DataAsset
{
    /// <summary>Degrees of synthetic slant.</summary>
    public const int DefaultItalicStyle = 30;
    /// <summary>The width of a space was not measured yet.</summary>
    public const int SpaceAdvanceUninitialized = -100;

    static int runtimeMetricsRevision;

    /// <summary>
    /// Each attribute names the method that answers a change of its field. RebuildRuntime belongs
    /// to values a core takes at construction, ApplyRuntimeMetricsChange to those that
    /// ApplyMeasures can write later; the methods with a ref parameter correct the new value first.
    /// </summary>
    [StateField(nameof(RebuildRuntime))] int fontDataHash;
    [StateField(nameof(ApplyRuntimeMetricsChange))] float italicStyle = DefaultItalicStyle;
    [StateField(nameof(ApplyRuntimeMetricsChange))] int spacingOffset;
    [StateField(nameof(ApplyRuntimeMetricsChange))] int spaceAdvance = SpaceAdvanceUninitialized;
    [StateField(nameof(ApplyRuntimeMetricsChange))] float fakeBoldWeight;
    [StateField(nameof(RebuildRuntime))] FaceInfo faceInfo;
    [StateField(nameof(ApplyUnitsPerEmChange))] int unitsPerEm = 1000;
    [StateField(nameof(ApplyFontScaleChange))] float fontScale = 1;
    [StateField(nameof(ApplyRuntimeMetricsChange))] bool participatesInNormalization = true;
    [StateField(nameof(ApplySdfDetailMultiplierChange))] float sdfDetailMultiplier = 1;
    [StateField(nameof(ApplyTileSizeOffsetChange))] int tileSizeOffset;
    [StateField(nameof(ApplyPixelsPerEmChange))] int pixelsPerEm;
    [StateField(nameof(ApplyRuntimeMetricsChange))] bool snapToPixelGrid = true;
    [StateList(nameof(RebuildRuntime))] List<GlyphOverride> glyphOverrides = [];
    [StateList(nameof(RebuildRuntime))] List<AxisDefault> axisDefaults = [];

    /// <summary>SHA-256 of the packed font file: its name.</summary>
    internal byte[]? payloadSourceHash;
    /// <summary>Bytes of the font file once unpacked.</summary>
    internal int payloadRawLength;

    /// <summary>
    /// Null after InvalidateRuntime; the next CaptureRuntimeSlot makes a new one from the values of
    /// that moment.
    /// </summary>
    FontRuntimeSlot? runtimeSlot;
    /// <summary>
    /// Survives a rebuild of the runtime, and is dropped when the file hash changes or the font is
    /// destroyed.
    /// </summary>
    FontSource? embeddedRuntimeFontSource;
    /// <summary>
    /// Above 0, RebuildRuntime does nothing. A counter rather than a flag lets such sections nest.
    /// </summary>
    int metadataMutationDepth;

    /// <summary>Raised whenever the measures of any font change: texts shaped before then are out of date.</summary>
    public static int RuntimeMetricsRevision => Volatile.Read(ref runtimeMetricsRevision);

    /// <summary>Null without a font file.</summary>
    public Core? Runtime => CaptureRuntimeSlot().Runtime;
    /// <summary>
    /// Looks without making a core, so plain property reads stay cheap.
    /// </summary>
    public Core? ExistingRuntime => runtimeSlot?.ExistingRuntime;
    public bool HasRuntime => ExistingRuntime is not null;

    public static implicit operator Core?(GlyphoraFont? font) => Exists(font) ? font.Runtime : null;

    internal FontRuntimeSlot CaptureRuntimeSlot() => runtimeSlot ??= CreateRuntimeSlot();
    internal virtual FontRuntimeSlot CreateRuntimeSlot() => new(CaptureRuntimeFactory());
    internal virtual Func<Core?> CaptureRuntimeFactory() => CaptureEmbeddedRuntimeFactory(CreateStandardRuntime);

    /// <summary>Remembers source and values as they are now; the runtime is made of them later.</summary>
    internal Func<Core?> CaptureEmbeddedRuntimeFactory(Func<FontSource, RuntimeSnapshot, Core?> factory)
    {
        // Both are taken outside the lambda; read inside it, they would show the asset as it is at
        // first use, not as it is now.
        var source = CaptureEmbeddedFontSource();
        var snapshot = CaptureRuntimeSnapshot();
        return () => source is null ? null : factory(source, snapshot);
    }

    static Core? CreateStandardRuntime(FontSource source, RuntimeSnapshot snapshot) => snapshot.Create(source);

    internal RuntimeSnapshot CaptureRuntimeSnapshot() => new()
    {
        faceInfo = faceInfo,
        unitsPerEm = unitsPerEm,
        fontScale = fontScale,
        participatesInNormalization = participatesInNormalization,
        sdfDetailMultiplier = sdfDetailMultiplier,
        tileSizeOffset = tileSizeOffset,
        italicStyle = italicStyle,
        spacingOffset = spacingOffset,
        spaceAdvance = spaceAdvance,
        fakeBoldWeight = fakeBoldWeight,
        glyphOverrides = [.. glyphOverrides],
        name = Name,
        axisDefaults = [.. axisDefaults],
        pixelsPerEm = pixelsPerEm,
        snapToPixelGrid = snapToPixelGrid,
    };

    internal virtual FontSource? CaptureFontSource() => CaptureEmbeddedFontSource();
    internal virtual bool UsesEmbeddedSource => true;

    /// <summary>
    /// A hash of 0 names no file, and nothing is looked up. A null result is not remembered, so the
    /// next call tries again.
    /// </summary>
    FontSource? CaptureEmbeddedFontSource() => embeddedRuntimeFontSource ??=
        fontDataHash == 0 ? null : EmbeddedFontCatalog.Resolve(fontDataHash, payloadSourceHash, payloadRawLength);

    public FaceInfo FaceInfo
    {
        get => ExistingRuntime?.FaceInfo ?? faceInfo with { unitsPerEm = UnitsPerEm };
        set => SetFaceInfoState(value);
    }

    /// <summary>
    /// A living core answers first, but none is made for the question; without one, an em below 1
    /// reads as 1000, as it would in the core.
    /// </summary>
    public int UnitsPerEm { get => ExistingRuntime?.UnitsPerEm ?? (unitsPerEm < 1 ? 1000 : unitsPerEm); set => SetUnitsPerEmState(value); }
    public float FontScale { get => ExistingRuntime?.FontScale ?? (fontScale > 0 ? fontScale : 1); set => SetFontScaleState(value); }
    public bool ParticipatesInNormalization
    {
        get => ExistingRuntime?.ParticipatesInNormalization ?? participatesInNormalization;
        set => SetParticipatesInNormalizationState(value);
    }
    public float ItalicStyle { get => ExistingRuntime?.ItalicStyle ?? italicStyle; set => SetItalicStyleState(value); }
    public int SpacingOffset { get => ExistingRuntime?.SpacingOffset ?? spacingOffset; set => SetSpacingOffsetState(value); }
    public int SpaceAdvance { get => ExistingRuntime?.SpaceAdvance ?? spaceAdvance; set => SetSpaceAdvanceState(value); }
    public float FakeBoldWeight { get => ExistingRuntime?.FakeBoldWeight ?? fakeBoldWeight; set => SetFakeBoldWeightState(value); }
    /// <summary>Above 0 for a font drawn on a grid of whole pixels.</summary>
    public int PixelsPerEm { get => ExistingRuntime?.PixelsPerEm ?? pixelsPerEm; set => SetPixelsPerEmState(value); }
    public bool SnapToPixelGrid { get => ExistingRuntime?.SnapToPixelGrid ?? snapToPixelGrid; set => SetSnapToPixelGridState(value); }
    public float SdfDetailMultiplier { get => sdfDetailMultiplier; set => SetSdfDetailMultiplierState(value); }
    /// <summary>Sizes of atlas tiles above or below the usual one, from -2 to 2.</summary>
    public int TileSizeOffset { get => tileSizeOffset; set => SetTileSizeOffsetState(value); }

    /// <summary>
    /// A living core decides alone. Without one, a source with bytes or a file hash other than 0 is
    /// enough, so the file need not be loaded to answer.
    /// </summary>
    public virtual bool HasFontData => ExistingRuntime?.HasFontData ?? embeddedRuntimeFontSource?.Length > 0 || fontDataHash != 0;
    /// <summary>The runtime's id, which names the font while the program runs; 0 without one.</summary>
    public virtual int FontDataHash => Runtime?.FontDataHash ?? 0;
    /// <summary>Hash of the font file: the name under which the catalog knows it.</summary>
    public virtual int RawFontDataHash => ExistingRuntime?.RawFontDataHash ?? fontDataHash;
    public virtual int AtlasPadding => ExistingRuntime?.AtlasPadding ?? 1;
    /// <summary>
    /// A stored axis list settles it, an empty one meaning no; only a font without a list has its
    /// runtime made to find out.
    /// </summary>
    public virtual bool IsVariable => variableAxes is { } known ? known.Length > 0 : Runtime?.IsVariable ?? false;
    public virtual bool IsColor => ExistingRuntime?.IsColor ?? false;
    public virtual GlyphoraFontError LoadFontFace() => Runtime?.LoadFontFace() ?? GlyphoraFontError.InvalidFile;
    public virtual byte[]? CopyFontData() => CaptureFontSource()?.CopyBytes();
    public Dictionary<long, Glyph>? GlyphLookupTable => Runtime?.GlyphLookupTable;
    public int MaterializedGlyphCount => ExistingRuntime?.MaterializedGlyphCount ?? 0;

    public void ReadFontAssetDefinition() => Runtime?.ReadFontDefinition();
    public uint GetGlyphIndexForUnicode(uint codePoint) => Runtime?.GetGlyphIndexForUnicode(codePoint) ?? 0;
    public virtual void ClearDynamicData() => Runtime?.ClearDynamicData();
    public void ResetInstanceFontDataHash() => Runtime?.ResetInstanceFontDataHash();

    protected override void OnEnabled()
    {
        if (UsesEmbeddedSource) CaptureRuntimeSlot();
    }

    protected override void OnDisabled() => InvalidateRuntime();

    protected override void OnDestroyed()
    {
        InvalidateRuntime();
        embeddedRuntimeFontSource = null;
    }

    internal void InvalidateRuntime()
    {
        var slot = runtimeSlot;
        // Cleared before Dispose, so code that asks the font for its runtime during disposal does
        // not get the slot that is going away.
        runtimeSlot = null;
        slot?.Dispose();
    }

    internal void RebuildRuntime(StateMember member)
    {
        if (metadataMutationDepth != 0) return;
        // The kept source belongs to the old hash; the next capture resolves the new one.
        if (member == Members.FontDataHash) embeddedRuntimeFontSource = null;
        // Done before the change is published, so that a listener asking for the runtime gets a
        // new one.
        InvalidateRuntime();
        PublishStateChange(member);
    }

    void ApplyRuntimeMetricsChange(StateMember member)
    {
        Interlocked.Increment(ref runtimeMetricsRevision);
        // A living core gets the measures written in. A slot not yet used gets a new factory,
        // since the old one holds the former snapshot. Without a slot nothing is needed, as the
        // next capture reads the fields.
        if (ExistingRuntime is { } core)
        {
            CaptureRuntimeSnapshot().ApplyMeasures(core);
            // Which font draws a character is remembered, and a system font lends its style to those that do.
            if (core.isSystemFont) SharedFontCache.InvalidateAll();
        }
        else if (runtimeSlot is { IsMaterialized: false } slot) slot.ReplaceFactory(CaptureRuntimeFactory());
        PublishStateChange(member);
    }

    void ApplyUnitsPerEmChange(StateMember member, int previous, ref int current)
    {
        // Corrected before the comparison: a change from 1000 to 0 becomes 1000 again, and no
        // rebuild follows.
        if (current < 1) current = 1000;
        if (current != previous) RebuildRuntime(member);
    }

    void ApplyFontScaleChange(StateMember member, float previous, ref float current)
    {
        // Written as a negation so that NaN, for which any comparison with > is false, is caught
        // along with 0 and negatives.
        if (!(current > 0)) current = 1;
        if (current != previous) ApplyRuntimeMetricsChange(member);
    }

    void ApplySdfDetailMultiplierChange(StateMember member, float previous, ref float current)
    {
        if (!(current > 0)) current = 1;
        // Rebuilds where the font scale does not, because ApplyMeasures leaves the detail
        // multiplier out.
        if (current != previous) RebuildRuntime(member);
    }

    void ApplyTileSizeOffsetChange(StateMember member, int previous, ref int current)
    {
        // Setting 5 on a font at 2 is clamped to 2 and changes nothing.
        current = Math.Clamp(current, -2, 2);
        if (current != previous) RebuildRuntime(member);
    }

    void ApplyPixelsPerEmChange(StateMember member, int previous, ref int current)
    {
        current = Math.Clamp(current, 0, 128);
        if (current != previous) RebuildRuntime(member);
    }

    /// <summary>Anything about the font may have changed.</summary>
    internal void NotifyConfigurationChanged() => PublishStateChange(this, new StateChange(default, StateChangeKind.Reset, -1, -1));

    /// <summary>Writes what was read from the font itself: the runtime stays as it is.</summary>
    internal void SetResolvedMetadata(FaceInfo faceInfo, int unitsPerEm, int? spaceAdvance = null)
    {
        // Holds back RebuildRuntime, and with it the published change, while face info and em size
        // are written. The space width is not held back: ApplyRuntimeMetricsChange does not look
        // at the counter, so it still reaches a living core.
        metadataMutationDepth++;
        try
        {
            SetFaceInfoState(faceInfo);
            SetUnitsPerEmState(unitsPerEm);
            if (spaceAdvance is { } space) SetSpaceAdvanceState(space);
        }
        finally
        {
            // In a finally block, since a counter left raised would stop all later rebuilds of
            // this font.
            metadataMutationDepth--;
        }
    }

    internal void SetRawFontDataHash(int value) => SetFontDataHashState(value);

    public static int ComputeFontDataHash(byte[]? data)
    {
        if (data is not { Length: > 0 }) return 0;
        // Pinned because the other overload reads through a raw address, and the garbage collector
        // must not move the array meanwhile.
        var pin = GCHandle.Alloc(data, GCHandleType.Pinned);
        try
        {
            return ComputeFontDataHash(pin.AddrOfPinnedObject(), data.Length);
        }
        finally
        {
            pin.Free();
        }
    }

    /// <summary>Samples about a thousand bytes of a large file.</summary>
    internal static unsafe int ComputeFontDataHash(nint data, int length)
    {
        if (length == 0) return 0;
        var hash = 2166136261;
        // Up to 4096 bytes, each one counts. At 10000 bytes the step is 9 and 1112 bytes are read;
        // a change between them goes unseen. The catalog finds files by this hash, so another step
        // or constant would no longer match stored values.
        var step = length <= 4096 ? 1 : length / 1024;
        // A long position cannot overflow when a step is added near the largest int length.
        for (long position = 0; position < length; position += step) hash = (hash ^ ((byte*)data)[position]) * 16777619;
        // The length goes in last, to tell apart files whose sampled bytes agree.
        return (int)((hash ^ (uint)length) * 16777619);
    }

    /// <summary>Frees the glyphs of all fonts.</summary>
    public static void ClearRuntimeData(bool notify = true)
    {
        Core.ClearAllLiveDynamicData(notify);
        SharedFontCache.Clear();
    }

    public static GlyphoraFont? CreateFontAsset(byte[]? fontData) => CreateFontAsset<GlyphoraFont>(fontData);

    /// <summary>A font of a file's bytes, which then must not change; null, with a message, when they are no font.</summary>
    public static T? CreateFontAsset<T>(byte[]? fontData) where T : GlyphoraFont, new()
    {
        if (fontData is not { Length: > 0 })
        {
            Log.Error("GlyphoraFontAsset: Cannot create font asset from null or empty byte array.");
            return null;
        }
        var source = new ArrayFontSource(fontData);
        if (!TryReadFileFace(source, 0, out var face))
        {
            Log.Error("GlyphoraFontAsset: Failed to load font face from byte array.");
            return null;
        }

        var font = new T();
        font.Enable();
        // Must come before the source is assigned: a changed hash makes RebuildRuntime set
        // embeddedRuntimeFontSource to null.
        font.SetFontDataHashState(ComputeFontDataHash(fontData));
        font.embeddedRuntimeFontSource = source;
        font.SetResolvedMetadata(face.faceInfo, face.faceInfo.unitsPerEm);
        font.SetPixelsPerEmState(PixelGrid.Detect(source, 0, face.faceInfo.unitsPerEm));
        // A pixel font stays out of normalization, as in Read.
        if (font.pixelsPerEm > 0) font.SetParticipatesInNormalizationState(false);
        // Needs the runtime, so the file's values have to be in place by now; the axis list is
        // then read from the same core.
        font.ReadFontAssetDefinition();
        font.SetVariableAxisMetadata(font.Runtime?.VariableAxes);
        return font;
    }

    internal static bool TryReadFileFace(FontSource? source, int faceIndex, out FileFace face)
    {
        // Set first, so that each false return leaves an empty face.
        face = default;
        if (source is null || faceIndex < 0 || !FT.Initialize()) return false;
        using var native = FreeTypeFace.TryCreate(source, faceIndex);
        if (native is null) return false;
        // What the shaper can't read would show a box for every letter: fonts packed for the web, and those of old printers.
        using (var data = source.Open())
            if (!SystemFontFaces.TryFindTable(SystemFontFaces.Data(data), faceIndex, HB.MakeTag('c', 'm', 'a', 'p'), out _)) return false;

        int unitsPerEm;
        using (var entry = new Shaper.FontCacheEntry(source.Open(), faceIndex)) unitsPerEm = entry.upem;
        var hasSpace = FT.GetCharIndex(native.Pointer, ' ') != 0;
        // Without a space glyph its width is taken as a quarter of the em, 250 at 1000 units, and
        // at least 1. The face count is also at least 1.
        face = new FileFace(
            Core.BuildFullFaceInfo(native.Pointer, unitsPerEm) with { faceIndex = faceIndex },
            hasSpace ? FT.GetGlyphAdvanceUnscaled(native.Pointer, ' ') : Math.Max(1, unitsPerEm / 4),
            hasSpace, Math.Max(1, FT.GetFaceInfo(native.Pointer).numFaces));
        return true;
    }
}
