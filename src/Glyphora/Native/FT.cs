using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// Faces, glyphs, bitmaps and outlines. Every operation takes the face that <see cref="LoadFace(byte[], int)"/> gave and answers
/// neutrally without one. A face and its glyph slot belong to one thread at a time.
/// </summary>
static unsafe partial class FT
{
    const int MinPixelBufferSize = 262144;

    static readonly Lock libraryLock = new();
    static readonly ConcurrentDictionary<nint, GCHandle> pinnedFontData = new();
    static volatile bool initialized;
    static nint library;

    [ThreadStatic]
    static byte[]? pixelBuffer;

    public static bool IsInitialized => initialized;

    /// <summary>Opens the library, once for the process. Opening faces needs it.</summary>
    public static bool Initialize()
    {
        if (initialized) return true;
        lock (libraryLock)
        {
            if (initialized) return true;
            initialized = GlyphoraNative.gy_ft_init(out library) == 0;
            if (!initialized) CatZones.native.MeowError("[FT] Initialization failed");
            return initialized;
        }
    }

    /// <summary>Opens a face and keeps its bytes alive and in place until <see cref="UnloadFace"/>. 0 when they are no font.</summary>
    public static nint LoadFace(byte[]? fontData, int faceIndex)
    {
        if (fontData is null || fontData.Length == 0 || !initialized) return 0;
        var pin = GCHandle.Alloc(fontData, GCHandleType.Pinned);
        nint face;
        lock (libraryLock)
        {
            if (GlyphoraNative.gy_ft_new_memory_face(library, pin.AddrOfPinnedObject(), fontData.Length, faceIndex, out face) != 0) face = 0;
            if (face != 0) pinnedFontData[face] = pin;
        }
        if (face == 0) pin.Free();
        return face;
    }

    /// <summary>Opens a face over memory that the caller keeps valid and in place until <see cref="UnloadFace"/>.</summary>
    internal static nint LoadFace(nint fontData, int length, int faceIndex)
    {
        if (length < 1 || fontData == 0 || !initialized) return 0;
        lock (libraryLock)
            return GlyphoraNative.gy_ft_new_memory_face(library, fontData, length, faceIndex, out var face) == 0 ? face : 0;
    }

    public static void UnloadFace(nint face)
    {
        if (!IsUsable(face)) return;
        lock (libraryLock)
        {
            GlyphoraNative.gy_ft_done_face(face);
            if (pinnedFontData.TryRemove(face, out var pin)) pin.Free();
        }
    }

    static bool IsUsable(nint face) => face != 0 && initialized;

    public static FaceInfo GetFaceInfo(nint face)
    {
        var info = default(FaceInfo);
        if (IsUsable(face))
            GlyphoraNative.gy_ft_get_face_info(
                face, out info.faceFlags, out info.numGlyphs, out info.unitsPerEm, out info.numFixedSizes, out info.numFaces, out info.faceIndex,
                out info.ascender, out info.descender, out info.height);
        return info;
    }

    public static ExtendedFaceInfo GetExtendedFaceInfo(nint face)
    {
        var info = default(ExtendedFaceInfo);
        if (!IsUsable(face)) return info;
        info.hasOS2 = GlyphoraNative.gy_ft_get_extended_face_info(
            face, out info.capHeight, out info.xHeight, out info.superscriptYOffset, out info.superscriptYSize,
            out info.subscriptYOffset, out info.subscriptYSize, out info.strikeoutPosition, out info.strikeoutSize,
            out info.underlinePosition, out info.underlineThickness, out var familyName, out var styleName,
            out info.weightClass, out info.styleFlags, out info.typoAscender, out info.typoDescender, out info.typoLineGap,
            out info.winAscent, out info.winDescent, out info.fsSelection) != 0;
        info.familyName = Marshal.PtrToStringUTF8(familyName);
        info.styleName = Marshal.PtrToStringUTF8(styleName);
        return info;
    }

    /// <summary>The pixel height of a bitmap strike.</summary>
    public static int GetFixedSize(nint face, int strike) => IsUsable(face) ? GlyphoraNative.gy_ft_get_fixed_size(face, strike) : 0;

    public static int GetFixedSizePpem(nint face, int strike) => IsUsable(face) ? GlyphoraNative.gy_ft_get_fixed_size_ppem(face, strike) : 0;

    public static int[] GetAllFixedSizes(nint face)
    {
        var count = GetFaceInfo(face).numFixedSizes;
        if (count < 1) return [];
        var sizes = new int[count];
        for (var i = 0; i < count; i++) sizes[i] = GetFixedSize(face, i);
        return sizes;
    }

    /// <summary>How far a character rises above the baseline, in font units; 0 without a glyph.</summary>
    public static int GetGlyphBearingYUnscaled(nint face, uint codePoint) => LoadUnscaled(face, codePoint) ? GetGlyphMetrics(face).bearingY : 0;

    /// <summary>In font units; 0 without a glyph.</summary>
    public static int GetGlyphAdvanceUnscaled(nint face, uint codePoint) => LoadUnscaled(face, codePoint) ? GetGlyphMetrics(face).advanceX : 0;

    static bool LoadUnscaled(nint face, uint codePoint) =>
        GetCharIndex(face, codePoint) is var glyph and not 0 && LoadGlyph(face, glyph, LOAD_NO_SCALE);

    public static uint GetCharIndex(nint face, uint codePoint) => IsUsable(face) ? GlyphoraNative.gy_ft_get_char_index(face, codePoint) : 0;

    public static bool SetPixelSize(nint face, int size) => IsUsable(face) && GlyphoraNative.gy_ft_set_pixel_sizes(face, (uint)size, (uint)size) == 0;

    public static bool SelectFixedSize(nint face, int strike) => IsUsable(face) && GlyphoraNative.gy_ft_select_size(face, strike) == 0;

    public static bool LoadGlyph(nint face, uint glyph, int flags) => IsUsable(face) && GlyphoraNative.gy_ft_load_glyph(face, glyph, flags) == 0;

    public static bool RenderGlyph(nint face, int mode) =>
        IsUsable(face) && GlyphoraNative.gy_ft_get_glyph_slot(face) is var slot and not 0 && GlyphoraNative.gy_ft_render_glyph(slot, mode) == 0;

    public static GlyphMetrics GetGlyphMetrics(nint face)
    {
        var metrics = default(GlyphMetrics);
        if (IsUsable(face))
            GlyphoraNative.gy_ft_get_glyph_metrics(
                face, out metrics.width, out metrics.height, out metrics.bearingX, out metrics.bearingY, out metrics.advanceX, out metrics.advanceY);
        return metrics;
    }

    /// <summary>How far the slot's bitmap rises above the baseline, in pixels.</summary>
    public static int GetBitmapTop(nint face) => IsUsable(face) ? GlyphoraNative.gy_ft_get_bitmap_top(face) : 0;

    public static BitmapData GetBitmapData(nint face)
    {
        var bitmap = default(BitmapData);
        if (IsUsable(face))
            GlyphoraNative.gy_ft_get_bitmap_info(face, out bitmap.width, out bitmap.height, out bitmap.pitch, out bitmap.pixelMode, out bitmap.buffer);
        return bitmap;
    }

    /// <summary>The slot's bitmap as RGBA, black where it has no colours of its own, in this thread's scratch array, valid until the next call; null without a bitmap.</summary>
    public static byte[]? GetBitmapRGBA(nint face)
    {
        var bitmap = GetBitmapData(face);
        if (bitmap.width < 1 || bitmap.height < 1 || bitmap.buffer == 0) return null;
        var need = checked(bitmap.width * bitmap.height * 4);
        if (pixelBuffer is null || pixelBuffer.Length < need) pixelBuffer = new byte[Math.Max(need, MinPixelBufferSize)];
        return Convert(bitmap, pixelBuffer) ? pixelBuffer : null;
    }

    /// <summary>Writes the slot's bitmap as RGBA; false without a bitmap or when the array is too short.</summary>
    public static bool CopyBitmapAsRGBA(nint face, byte[]? destination)
    {
        var bitmap = GetBitmapData(face);
        if (bitmap.width < 1 || bitmap.height < 1 || bitmap.buffer == 0) return false;
        return destination is not null && destination.Length >= (long)bitmap.width * bitmap.height * 4 && Convert(bitmap, destination);
    }

    static bool Convert(in BitmapData bitmap, byte[] destination)
    {
        if (bitmap.pixelMode is not (PIXEL_MODE_BGRA or PIXEL_MODE_GRAY or PIXEL_MODE_MONO)) return false;
        fixed (byte* first = destination)
        {
            var target = (uint*)first;
            for (var y = 0; y < bitmap.height; y++, target += bitmap.width)
            {
                var row = (byte*)bitmap.buffer + (nint)y * bitmap.pitch;
                switch (bitmap.pixelMode)
                {
                    case PIXEL_MODE_BGRA:
                        for (var x = 0; x < bitmap.width; x++)
                        {
                            var pixel = ((uint*)row)[x];
                            target[x] = pixel & 0xFF00FF00 | (pixel & 0xFF) << 16 | pixel >> 16 & 0xFF;
                        }
                        break;
                    case PIXEL_MODE_GRAY:
                        for (var x = 0; x < bitmap.width; x++) target[x] = (uint)row[x] << 24;
                        break;
                    default:
                        for (var x = 0; x < bitmap.width; x++) target[x] = (row[x >> 3] >> (7 - (x & 7)) & 1) == 0 ? 0 : 0xFF000000;
                        break;
                }
            }
        }
        return true;
    }

    /// <summary>Adds the outline in the face's slot to a path of <see cref="BL"/>.</summary>
    public static bool OutlineToBlendPath(nint face, nint path) => IsUsable(face) && path != 0 && GlyphoraNative.gy_ft_outline_to_blpath(face, path) != 0;

    /// <summary>
    /// The unscaled outline as quadratic curves of 8 floats (start, control and end point, y up, then two unused) and the last curve
    /// of each contour. 0 on success; <see cref="GlyphoraNative.OutlineTooLarge"/> when the curve buffer is too small.
    /// </summary>
    public static int OutlineDecompose(
        nint face, uint glyph, float* curves, int* types, out int curveCount, int maxCurves, int* contours, out int contourCount, int maxContours,
        out int bearingX, out int bearingY, out int advanceX, out int width, out int height)
    {
        if (IsUsable(face))
            return GlyphoraNative.gy_ft_outline_decompose(
                face, glyph, curves, types, out curveCount, maxCurves, contours, out contourCount, maxContours,
                out bearingX, out bearingY, out advanceX, out width, out height);
        (curveCount, contourCount, bearingX, bearingY, advanceX, width, height) = (0, 0, 0, 0, 0, 0, 0);
        return -1;
    }

    /// <summary>The position on the face's variation axes, in 16.16 fixed point.</summary>
    public static bool SetVarDesignCoordinates(nint face, int* coordinates, int count) =>
        IsUsable(face) && count > 0 && GlyphoraNative.gy_ft_set_var_design_coordinates(face, (uint)count, coordinates) == 0;

    public static float Fixed16Dot16ToFloat(nint value) => value / 65536f;

    public static float F2Dot14ToFloat(nint value) => value / 16384f;
}
