/*
 * Describes the block layout of each texel format and asks the plug-in what it can upload.
 * TryGetFormatLayout is the local table from which the other format questions are answered.
 * TryQuerySupport checks format, dimension and shape in that order, then AskForSupport calls the
 * plug-in and compares its reply with the local layout through IsBelievable. A reply that
 * disagrees is reported as AbiMismatch, so later size calculations do not rest on it.
 */
using Zarnock.Engine.Drawing;
using static Halvane.GpuUploadFormat;

namespace Halvane;

// How texels lie in memory, and what the plug-in can upload.
public static partial class GpuUpload
{
    /// <summary>
    /// The sum of all declared flags, 1 + 2 + 4 + 8 + 16 + 32 + 64. A new flag has to be added here
    /// too, or IsBelievable rejects each answer that carries it.
    /// </summary>
    const GpuUploadSupportFlags KnownSupportFlags = (GpuUploadSupportFlags)127;
    const GpuUploadAspectMask DepthStencil = GpuUploadAspectMask.Depth | GpuUploadAspectMask.Stencil;

    /// <summary>
    /// Derived through MapFormat, so a format added there is included without a second list.
    /// </summary>
    static readonly HashSet<GpuUploadFormat> engineFormats = [.. Enum.GetValues<TextureFormat>().Select(MapFormat)];

    /// <summary>
    /// Engine formats without an arm become Unknown, for which TryGetFormatLayout finds no layout.
    /// </summary>
    public static GpuUploadFormat MapFormat(TextureFormat format) => format switch
    {
        TextureFormat.R8 => R8UNorm,
        TextureFormat.Rg8 => RG8UNorm,
        TextureFormat.Rgba8 => RGBA8UNorm,
        TextureFormat.Rgba8Srgb => RGBA8SRgb,
        TextureFormat.R16F => R16SFloat,
        TextureFormat.Rgba16F => RGBA16SFloat,
        TextureFormat.Rgba32F => RGBA32SFloat,
        _ => Unknown,
    };

    internal static bool IsEngineFormat(GpuUploadFormat format) => engineFormats.Contains(format);

    /// <summary>
    /// Gives the layout of one aspect of a format. False, with a default layout, if the format is
    /// unknown or lacks that aspect.
    /// </summary>
    public static bool TryGetFormatLayout(GpuUploadFormat format, GpuUploadAspect aspect, out GpuUploadFormatLayout layout)
    {
        // Up to RGBA32SFloat every four formats are one, two, three and four channels of the same kind.
        var channels = ((int)format - 1) % 4 + 1;
        // Three channels give 3, 6 or 12 bytes in the ranges of 8, 16 and 32 bits. Arms are tried
        // from the top, so where a range further down spans a format named earlier, the earlier
        // arm wins; keep that order when adding formats.
        layout = format switch
        {
            >= R8SRgb and <= RGBA8SInt => Plain(channels),
            >= R16UNorm and <= RGBA16SInt or >= R16SFloat and <= RGBA16SFloat => Plain(2 * channels),
            >= R32UInt and <= RGBA32SInt or >= R32SFloat and <= RGBA32SFloat => Plain(4 * channels),
            BGR8SRgb or BGR8UNorm or BGR8SNorm or BGR8UInt or BGR8SInt => Plain(3),
            >= BGRA8SRgb and <= BGRA8SInt => Plain(4),
            >= R4G4B4A4UNormPack16 and <= A1R5G5B5UNormPack16 => Plain(2),
            >= E5B9G9R9UFloatPack32 and <= A2R10G10B10SIntPack32 => Plain(4),
            D16UNorm => Deep(GpuUploadAspectMask.Depth, 2),
            D24UNorm or D32SFloat => Deep(GpuUploadAspectMask.Depth, 4),
            D24UNormS8UInt or D32SFloatS8UInt => Deep(DepthStencil, 4),
            D16UNormS8UInt => Deep(DepthStencil, 2),
            S8UInt => Deep(GpuUploadAspectMask.Stencil, 1),
            RGBADXT1SRgb or RGBADXT1UNorm or RBC4SNorm or RBC4UNorm or (>= RGBETCUNorm and <= RGBA1ETC2UNorm) or REACSNorm or REACUNorm => Blocks(4, 4, 8),
            RGBPVRTC2BppSRgb or RGBPVRTC2BppUNorm or RGBAPVRTC2BppSRgb or RGBAPVRTC2BppUNorm => Pvrtc(8),
            RGBPVRTC4BppSRgb or RGBPVRTC4BppUNorm or RGBAPVRTC4BppSRgb or RGBAPVRTC4BppUNorm => Pvrtc(4),
            RGBAASTC5X5SRgb or RGBAASTC5X5UNorm or RGBAASTC5X5UFloat => Blocks(5, 5, 16),
            RGBAASTC6X6SRgb or RGBAASTC6X6UNorm or RGBAASTC6X6UFloat => Blocks(6, 6, 16),
            RGBAASTC8X8SRgb or RGBAASTC8X8UNorm or RGBAASTC8X8UFloat => Blocks(8, 8, 16),
            RGBAASTC10X10SRgb or RGBAASTC10X10UNorm or RGBAASTC10X10UFloat => Blocks(10, 10, 16),
            RGBAASTC12X12SRgb or RGBAASTC12X12UNorm or RGBAASTC12X12UFloat => Blocks(12, 12, 16),
            >= RGBADXT3SRgb and <= RGBAASTC4X4UFloat => Blocks(4, 4, 16),
            YUV2 => Blocks(2, 1, 4) with { Features = GpuUploadFormatFeatures.None },
            A10R10G10B10XRSRgbPack32 or A10R10G10B10XRUNormPack32 => Plain(8),
            >= R10G10B10XRSRgbPack32 and <= A2R10G10B10XRUNormPack32 => Plain(4),
            _ => default,
        };
        // An unlisted format has no aspects and fails here as well. Asking for the color of a
        // depth format fails in the same way.
        if ((layout.Aspects & AspectMask(aspect)) != 0) return true;
        layout = default;
        return false;

        // Treats a single texel as a block of 1×1, so size calculations need no separate case for
        // uncompressed formats.
        GpuUploadFormatLayout Plain(int bytes) => Blocks(1, 1, bytes) with { Features = GpuUploadFormatFeatures.None };

        GpuUploadFormatLayout Blocks(int width, int height, int bytes) =>
            new(format, aspect, GpuUploadAspectMask.Color, GpuUploadFormatFeatures.Compressed, width, height, 1, bytes, 1, 1, 1);

        // At least 2×2 blocks are stored, however small the mip is. With blocks of 4×4 texels that
        // is 8×8 texels, or 4 × 8 = 32 bytes.
        GpuUploadFormatLayout Pvrtc(int width) => Blocks(width, 4, 8) with
        {
            Features = GpuUploadFormatFeatures.Compressed | GpuUploadFormatFeatures.Pvrtc,
            MinimumBlocksX = 2,
            MinimumBlocksY = 2,
        };

        // The planes are laid out separately: for D24UNormS8UInt a depth texel takes 4 bytes and a
        // stencil texel 1. The cast of aspects to features works because Depth is 2 and Stencil 4
        // in both enums.
        GpuUploadFormatLayout Deep(GpuUploadAspectMask aspects, int depthBytes) => Plain(aspect == GpuUploadAspect.Stencil ? 1 : depthBytes) with
        {
            Aspects = aspects,
            Features = (GpuUploadFormatFeatures)aspects,
        };
    }

    public static bool TryGetFormatAspects(GpuUploadFormat format, out GpuUploadAspectMask aspects)
    {
        aspects = default;
        foreach (var aspect in Enum.GetValues<GpuUploadAspect>())
        {
            // A layout lists all aspects of its format, not just the one asked for, so the first
            // hit is enough: Depth already yields Depth and Stencil for a combined format.
            if (!TryGetFormatLayout(format, aspect, out var layout)) continue;
            aspects = layout.Aspects;
            return true;
        }
        return false;
    }

    /// <summary>
    /// A value outside the enum gives no bits, so tests against the mask fail instead of throwing.
    /// </summary>
    public static GpuUploadAspectMask AspectMask(GpuUploadAspect aspect) => aspect switch
    {
        GpuUploadAspect.Color => GpuUploadAspectMask.Color,
        GpuUploadAspect.Depth => GpuUploadAspectMask.Depth,
        GpuUploadAspect.Stencil => GpuUploadAspectMask.Stencil,
        _ => default,
    };

    /// <summary>Whether textures of a format can be uploaded into at all.</summary>
    public static bool Supports(TextureFormat format, GpuUploadDimension dimension) =>
        TryQuerySupport(new(MapFormat(format), dimension, GpuUploadResourceKind.Texture, 0, 0, 0, 0, 0, 1), GpuUploadAspect.Color, out var info, out _)
        && info.Supported;

    /// <summary>Asks about a texture, or with every size 0 about its format alone.</summary>
    public static bool TryQuerySupport(in GpuUploadResourceDescription description, GpuUploadAspect aspect, out GpuUploadSupportInfo info,
        out GpuUploadError error)
    {
        info = default;
        if (!TryBegin(out error)) return false;
        // The first failed check names the error, and the plug-in is asked only when all pass.
        // Success means that an answer came; whether the upload is possible is in info.Supported.
        error = !TryGetFormatLayout(description.Format, aspect, out _) ? GpuUploadError.UnsupportedFormat
            : description.Dimension is < GpuUploadDimension.Texture2D or > GpuUploadDimension.CubeArray ? GpuUploadError.UnsupportedDimension
            : !HasValidShape(description, aspect) ? GpuUploadError.InvalidArgument
            : AskForSupport(description, aspect, out info);
        return error == GpuUploadError.None;
    }

    static bool HasValidShape(in GpuUploadResourceDescription d, GpuUploadAspect aspect)
    {
        if (d.SampleCount < 1 || !IsResourceAspect(d.ResourceKind, aspect)) return false;
        // All five must be 0 for a question about the format alone. A mixture, such as 256×256
        // with MipCount 0, is refused.
        var isFormatOnly = d is { Width: 0, Height: 0, Depth: 0, Layers: 0, MipCount: 0 };
        return isFormatOnly || d is { Width: >= 1, Height: >= 1, MipCount: >= 1 } && IsDimensionShape(d);
    }

    static bool IsResourceAspect(GpuUploadResourceKind kind, GpuUploadAspect aspect) =>
        kind == GpuUploadResourceKind.Texture ? aspect == GpuUploadAspect.Color : aspect is GpuUploadAspect.Depth or GpuUploadAspect.Stencil;

    /// <summary>
    /// Layers of cubes count faces, so a CubeArray with 12 layers holds two cubes. The test for at
    /// least 1 layer comes first and keeps 0 from passing as a multiple of 6.
    /// </summary>
    static bool IsDimensionShape(in GpuUploadResourceDescription d) => d is { Depth: >= 1, Layers: >= 1 } && d.Dimension switch
    {
        GpuUploadDimension.Texture2D => d is { Depth: 1, Layers: 1 },
        GpuUploadDimension.Texture2DArray => d.Depth == 1,
        GpuUploadDimension.Texture3D => d.Layers == 1,
        GpuUploadDimension.Cube => d is { Depth: 1, Layers: 6 },
        GpuUploadDimension.CubeArray => d.Depth == 1 && d.Layers % 6 == 0,
        _ => false,
    };

    /// <summary>
    /// Fills info only when the call succeeds and the answer is believable; otherwise it stays
    /// default. The code returned is the one that ObserveBackendError makes of the result.
    /// </summary>
    static GpuUploadError AskForSupport(in GpuUploadResourceDescription d, GpuUploadAspect aspect, out GpuUploadSupportInfo info)
    {
        info = default;
        if (!TryGetFormatLayout(d.Format, aspect, out var layout) || !IsResourceAspect(d.ResourceKind, aspect)) return GpuUploadError.UnsupportedFormat;
        var query = new GpuUploadAbi.SupportQuery
        {
            format = d.Format,
            dimension = d.Dimension,
            resourceKind = d.ResourceKind,
            aspect = aspect,
            width = d.Width,
            height = d.Height,
            depth = d.Depth,
            layers = d.Layers,
            mipCount = d.MipCount,
            sampleCount = d.SampleCount,
        };
        GpuUploadAbi.SupportInfo answer = default;
        var error = GpuUploadAbi.QuerySupport(ref query, ref answer);
        if (error == GpuUploadError.None && !IsBelievable(answer, layout)) error = GpuUploadError.AbiMismatch;
        if (error == GpuUploadError.None)
            info = new GpuUploadSupportInfo(answer.supported != 0, d.Format, d.Dimension, d.ResourceKind, aspect, answer.supportedAspects, layout, answer.flags,
                answer.stagingRowPitchAlignment, answer.stagingOffsetAlignment);
        return ObserveBackendError(error);
    }

    /// <summary>Every size that is computed later rests on both sides knowing the same blocks.</summary>
    static bool IsBelievable(in GpuUploadAbi.SupportInfo answer, in GpuUploadFormatLayout layout)
    {
        // Min catches a negative value in either alignment, and joining the reserved fields with |
        // finds any bit set in them. The last test refuses PaddedRowRepack without
        // ExplicitPitches.
        if (answer.structSize != GpuUploadAbi.SupportInfoSize || answer.supported > 1 || (answer.flags & ~KnownSupportFlags) != 0
            || (answer.supportedAspects & ~layout.Aspects) != 0 || Math.Min(answer.stagingRowPitchAlignment, answer.stagingOffsetAlignment) < 0
            || (answer.blockWidth, answer.blockHeight, answer.blockDepth, answer.bytesPerBlock)
                != (layout.BlockWidth, layout.BlockHeight, layout.BlockDepth, layout.BytesPerBlock)
            || (answer.minimumBlocksX, answer.minimumBlocksY, answer.minimumBlocksZ) != (layout.MinimumBlocksX, layout.MinimumBlocksY, layout.MinimumBlocksZ)
            || (answer.reserved0 | answer.reserved1 | answer.reserved2) != 0
            || (answer.flags & (GpuUploadSupportFlags.PaddedRowRepack | GpuUploadSupportFlags.ExplicitPitches)) == GpuUploadSupportFlags.PaddedRowRepack)
            return false;
        var isWholeMipOnly = (answer.flags & GpuUploadSupportFlags.WholeMipOnly) != 0;
        // A plain no needs no further checks. A yes must cover the aspect asked for, have powers
        // of two as alignments, which rules out 0, and set exactly one of WholeMipOnly and
        // Regional. PVRTC formats pass only as whole mips.
        return answer.supported == 0 || (answer.supportedAspects & AspectMask(layout.Aspect)) != 0
            && int.IsPow2(answer.stagingRowPitchAlignment) && int.IsPow2(answer.stagingOffsetAlignment)
            && isWholeMipOnly != ((answer.flags & GpuUploadSupportFlags.Regional) != 0)
            && (isWholeMipOnly || (layout.Features & GpuUploadFormatFeatures.Pvrtc) == 0);
    }
}
