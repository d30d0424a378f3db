using ZstdSharp.Unsafe;

namespace Halvane;

// Packed fonts, and the files that come with the program.
static unsafe partial class GlyphoraNative
{
    internal static int gy_zstd_decompress(byte* source, int sourceSize, byte* destination, int capacity)
    {
        var written = Methods.ZSTD_decompress(destination, (nuint)capacity, source, (nuint)sourceSize);
        return Methods.ZSTD_isError(written) ? -(int)Methods.ZSTD_getErrorCode(written) : (int)written;
    }

    /// <summary>Negative when the frame declares no size or is none.</summary>
    internal static long gy_zstd_get_frame_content_size(byte* source, int sourceSize) =>
        (long)Methods.ZSTD_getFrameContentSize(source, (nuint)sourceSize);

    internal static nint gy_zstd_stream_create() => (nint)Methods.ZSTD_createDCtx();

    internal static void gy_zstd_stream_destroy(nint decoder) => Methods.ZSTD_freeDCtx((ZSTD_DCtx_s*)decoder);

    /// <summary>1 when the frame is complete and written out, 0 while it isn't, negative on an error.</summary>
    internal static int gy_zstd_stream_decompress(
        nint decoder, byte* source, int sourceSize, out int consumed, byte* destination, int capacity, out int produced)
    {
        var input = new ZSTD_inBuffer_s { src = source, size = (nuint)sourceSize };
        var output = new ZSTD_outBuffer_s { dst = destination, size = (nuint)capacity };
        var hint = Methods.ZSTD_decompressStream((ZSTD_DCtx_s*)decoder, &output, &input);
        (consumed, produced) = ((int)input.pos, (int)output.pos);
        return Methods.ZSTD_isError(hint) ? -(int)Methods.ZSTD_getErrorCode(hint) : hint == 0 ? 1 : 0;
    }

    static string? assetFolder;

    internal static int gy_android_asset_manager_init(string folder)
    {
        assetFolder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        return 1;
    }

    /// <summary>A file in the packaged-assets folder; 0 when there is none, or when the path leads out of the folder.</summary>
    internal static nint gy_android_asset_open(string path, out long length)
    {
        length = 0;
        if (assetFolder is null) return 0;
        var full = Path.GetFullPath(Path.Combine(assetFolder, path));
        if (!full.StartsWith(assetFolder, StringComparison.Ordinal) || !File.Exists(full)) return 0;
        var stream = new FileStream(full, FileMode.Open, FileAccess.Read, FileShare.Read, bufferSize: 0, FileOptions.SequentialScan);
        length = stream.Length;
        return ToHandle(stream);
    }

    internal static int gy_android_asset_read(nint asset, byte* destination, int capacity)
    {
        try
        {
            return Get<FileStream>(asset).Read(new Span<byte>(destination, capacity));
        }
        catch (IOException)
        {
            return -1;
        }
    }

    internal static void gy_android_asset_close(nint asset) => Destroy<FileStream>(asset);
}
