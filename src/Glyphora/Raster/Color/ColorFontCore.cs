/*
 * Loads a colour font from a file, from bytes or from a backend that draws its own glyphs, and
 * keeps the sizes and flags that describe its pictures. File and byte loads meet in
 * LoadFromSource, which opens a face just long enough to read its properties; LoadFromBackend
 * fills the sizes and names from the backend instead. Both set fontLoaded, which LoadFontFace then
 * reports without loading anything itself. The renderer pool opens faces of its own, and is let go
 * both when dynamic data is cleared and when the font is disposed.
 */
namespace Halvane;

/// <summary>
/// A font whose glyphs are pictures: strikes of bitmaps, or trees of paints. Effects around them get a silhouette from the picture's alpha.
/// </summary>
partial class ColorFontCore : GlyphoraFont.Core
{
    public const int DefaultSize = 128;
    const float FallbackAscent = 0.8f;
    const float FallbackDescent = 0.2f;

    int colorPixelSize = DefaultSize;
    /// <summary>The texels of an em in the pictures. A strike is known by its height, which is mostly more than that.</summary>
    int pixelsPerEm = DefaultSize;
    int upem = 2048;
    bool fontLoaded;
    int loadedFaceIndex;
    /// <summary>The pictures are images of their own (sbix), which say little about where they stand.</summary>
    bool isSbix;
    bool isBitmapColor;
    bool canRenderCOLRv1;
    ColorGlyphRendererPool? rendererPool;

    /// <summary>
    /// A font without colour loads as well, so a successful load doesn't imply this.
    /// </summary>
    public bool HasColorFormat { get; private set; }
    public int ColorPixelSize => colorPixelSize;
    /// <summary>
    /// The colour atlas, once it exists, decides; before that the size is worked out from the pixel
    /// size.
    /// </summary>
    public int AtlasSize => GlyphAtlas.Color?.PageResolution ?? GlyphAtlas.ColorPageSize(colorPixelSize);
    public override bool IsColor => true;
    public override GlyphoraFontError LoadFontFace() => fontLoaded ? GlyphoraFontError.Success : GlyphoraFontError.InvalidFile;

    protected virtual bool RasterizesViaPools => true;
    protected virtual string DiagnosticNamePrefix => "ColorFont";
    /// <summary>False for a font that only lends silhouettes.</summary>
    protected virtual bool KeepsColorTile => true;

    public static ColorFontCore? CreateFromPath(string path, int faceIndex, int pixelSize)
    {
        var font = new ColorFontCore();
        return font.LoadFromPath(path, faceIndex, pixelSize) ? font : null;
    }

    public static ColorFontCore? CreateFromData(byte[] data, int faceIndex, int pixelSize, string? sourceName)
    {
        var font = new ColorFontCore();
        return font.LoadFromData(data, faceIndex, pixelSize, sourceName) ? font : null;
    }

    public bool LoadFromSystemPath(string path, int faceIndex, int pixelSize) => LoadFromPath(path, faceIndex, pixelSize, stableSystemFile: true);

    /// <param name="stableSystemFile">Read the file itself, which won't change, instead of a copy.</param>
    public bool LoadFromPath(string path, int faceIndex, int pixelSize, bool stableSystemFile = false)
    {
        // An empty path fails without a log entry, while a file that can't be opened or read is
        // logged. Either way the caller gets false, not an exception.
        if (string.IsNullOrEmpty(path)) return false;
        try
        {
            var source = stableSystemFile ? FileFontSource.OpenFile(path) : FontFileCache.OpenSnapshot(path);
            return LoadFromSource(source, faceIndex, pixelSize, path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException or InvalidOperationException)
        {
            CatZones.emoji.MeowError($"[ColorFont] Failed to open font file '{path}': {error.Message}");
            return false;
        }
    }

    /// <summary>
    /// Null or empty data gives false before a source is made. Unlike LoadFromPath, this catches
    /// nothing, so an exception from the loading reaches the caller.
    /// </summary>
    public bool LoadFromData(byte[]? data, int faceIndex, int pixelSize, string? sourceName) =>
        data is { Length: > 0 } && LoadFromSource(new ArrayFontSource(data), faceIndex, pixelSize, sourceName);

    internal bool LoadFromSource(FontSource? source, int faceIndex, int pixelSize, string? sourceName)
    {
        if (source is null) return false;
        // This face closes when the method ends. It serves only to read properties; glyphs are
        // drawn with the faces of the pool.
        using var native = FT.Initialize() ? FreeTypeFace.TryCreate(source, faceIndex) : null;
        if (native is null)
        {
            CatZones.emoji.MeowError("[ColorFont] Failed to load font from data");
            return false;
        }
        SetFontSource(source);
        var info = FT.GetFaceInfo(native.Pointer);
        HasColorFormat = info.HasColor;
        Name = $"{DiagnosticNamePrefix} ({sourceName ?? (FT.GetExtendedFaceInfo(native.Pointer).familyName is { } family and not "Unknown" ? family : "Data")})";
        (fontLoaded, loadedFaceIndex) = (true, faceIndex);
        faceInfoField.faceIndex = faceIndex;
        ConfigureFont(Shaper.GetUpem(this), pixelSize, FT.GetAllFixedSizes(native.Pointer), info.ascender, info.descender);
        // Must follow ConfigureFont, which has replaced the requested size with the height of a
        // strike, so that the same strike is found here.
        var strike = FreeType.NearestStrike(native.Pointer, colorPixelSize);
        // A strike 128 high with 109 pixels to the em leaves colorPixelSize at 128 and sets
        // pixelsPerEm to 109. Without a usable value the two are equal.
        pixelsPerEm = FT.GetFixedSizePpem(native.Pointer, strike) is > 0 and var ppem ? ppem : colorPixelSize;
        isSbix = info.HasSbix;
        // Depends on strikes alone and not on HasColor.
        isBitmapColor = info.numFixedSizes > 0 && !isSbix;
        // Only says that the font may have paints. Whether a glyph has one is asked when it is
        // drawn, and a glyph without one is drawn another way.
        canRenderCOLRv1 = info.HasColor && info.IsScalable && FT.HasCOLRTable(native.Pointer);
        return true;
    }

    void ConfigureFont(int upem, int pixelSize, int[] strikeSizes, int ascender, int descender)
    {
        this.upem = UnitsPerEm = upem;
        // The nearest strike wins, the first of equals: with strikes of 64 and 128, a request for
        // 100 is 36 and 28 away and gives 128. Without strikes the request stands.
        colorPixelSize = strikeSizes is [] ? pixelSize : strikeSizes.MinBy(size => Math.Abs(size - pixelSize));
        // An ascender below 1 or a descender that isn't negative counts as missing. With 2048
        // units to the em the fallbacks are 1638.4 and -409.6, which round to 1638 and -410, with
        // a line height of 2048.
        var ascent = ascender >= 1 ? ascender : upem * FallbackAscent;
        var descent = descender < 0 ? descender : -upem * FallbackDescent;
        FaceInfo = new()
        {
            faceIndex = loadedFaceIndex, unitsPerEm = upem,
            lineHeight = (int)MathF.Round(ascent - descent), ascentLine = (int)MathF.Round(ascent), descentLine = (int)MathF.Round(descent),
        };
        ReadFontDefinition();
    }

    internal void LoadFromBackend(IFontFaceBackend backend, int pixelSize, string? sourceName)
    {
        ArgumentNullException.ThrowIfNull(backend);
        // Checked before any field changes, so a refused backend leaves the font as it was.
        if (backend is not IColorGlyphBackend) throw new ArgumentException("A color font backend must rasterize its glyphs.", nameof(backend));
        SetFontBackend(backend);
        upem = UnitsPerEm = backend.UnitsPerEm;
        FaceInfo = backend.FaceInfo with { unitsPerEm = upem };
        // There are no strikes to choose from here, so the em and the picture size are the same,
        // and a size below 1 becomes 128.
        pixelsPerEm = colorPixelSize = pixelSize < 1 ? DefaultSize : pixelSize;
        HasColorFormat = fontLoaded = true;
        loadedFaceIndex = Math.Max(0, FaceInfo.faceIndex);
        Name = $"{DiagnosticNamePrefix} ({sourceName ?? FaceInfo.familyName ?? backend.Identity})";
        ReadFontDefinition();
    }

    public override void ClearDynamicData()
    {
        // Waits until batches in progress are drawn, so none of that pool's faces is still open
        // when the base class clears its data.
        DisposeFacePool();
        base.ClearDynamicData();
    }

    public override void Dispose()
    {
        DisposeFacePool();
        base.Dispose();
    }

    /// <summary>Frees the faces until the next glyph.</summary>
    public void DisposeFacePool() => Interlocked.Exchange(ref rendererPool, null)?.Dispose();
}
