/*
 * Builds a rope from a file or from bytes in memory. Load picks mapping or chunked reading, and
 * FromBytes takes the bytes as they are; DetectBom then settles the encoding. UTF-8 is cut into
 * slices that blocks refer to without copying, so their memory must outlive the call, while other
 * encodings are decoded whole into chars. Both ways fill a RopeBuilder, whose blocks the rope
 * adopts at the end.
 */
using System.Text;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>Makes documents of files and bytes. UTF-8 stays as it is until it is edited; other encodings are decoded at once.</summary>
public static class FileTextSource
{
    internal const int ChunkBytes = 1 << 20;

    /// <summary>From so many blocks on, all processors look through the text.</summary>
    const int ParallelBlocks = 8;

    public static Rope Load(string path, ScanProfile? profile = null, TextFileEncoding encoding = TextFileEncoding.Auto,
        FileTextBackend backend = FileTextBackend.Auto)
    {
        if (string.IsNullOrEmpty(path)) throw new ArgumentNullException(nameof(path));
        var file = new FileInfo(path);
        if (!file.Exists) throw new FileNotFoundException("Text file not found.", path);
        // The length is cast to int below, and one array may have to hold the whole file.
        if (file.Length > int.MaxValue) throw new NotSupportedException("Files above 2 GB are not supported.");

        profile ??= new();
        var rope = new Rope(profile);
        if (file.Length == 0) return rope;
        var builder = new RopeBuilder(profile);
        var length = (int)file.Length;
        // A mapping asked for by name lets its failure reach the caller. Auto tries one only for
        // packaged files and otherwise, or when that fails, reads in chunks.
        if (backend == FileTextBackend.MemoryMapped) LoadMapped(path, length, encoding, profile, builder);
        else if (backend == FileTextBackend.ChunkedRead || !IsPackaged(path) || !TryLoadMapped(path, length, encoding, profile, builder))
            LoadChunked(path, encoding, profile, builder);
        rope.AdoptBlocks(builder);
        return rope;
    }

    /// <summary>The document goes on referring to the bytes: they must not change.</summary>
    public static Rope FromBytes(ReadOnlyMemory<byte> bytes, ScanProfile? profile = null, TextFileEncoding encoding = TextFileEncoding.Auto)
    {
        profile ??= new();
        var rope = new Rope(profile);
        if (bytes.IsEmpty) return rope;
        var builder = new RopeBuilder(profile);
        // The result can be ignored: there is no mapping to hand to the builder or to dispose.
        AddMemory(bytes, encoding, profile, builder);
        rope.AdoptBlocks(builder);
        return rope;
    }

    /// <summary>
    /// The added separator keeps out a sibling folder whose name merely begins with that of the
    /// content folder.
    /// </summary>
    static bool IsPackaged(string path) =>
        Path.GetFullPath(path).StartsWith(Path.GetFullPath(Folders.Content) + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    static bool TryLoadMapped(string path, int length, TextFileEncoding encoding, ScanProfile profile, RopeBuilder builder)
    {
        try
        {
            LoadMapped(path, length, encoding, profile, builder);
            return true;
        }
        catch (Exception e) when (e is NotSupportedException or TypeLoadException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    static void LoadMapped(string path, int length, TextFileEncoding encoding, ScanProfile profile, RopeBuilder builder)
    {
        IDisposable mapping = new MappedFileMemory(path, length);
        // Blocks of UTF-8 point into the mapping, so the builder takes it over. Decoded text is a
        // copy, and the mapping can go at once.
        if (AddMemory(((MappedFileMemory)mapping).Memory, encoding, profile, builder)) builder.SourceHandle = mapping;
        else mapping.Dispose();
    }

    static void LoadChunked(string path, TextFileEncoding encoding, ScanProfile profile, RopeBuilder builder)
    {
        using var stream = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, 1 << 16, FileOptions.SequentialScan);
        var buffer = new byte[Math.Min(ChunkBytes, stream.Length)];
        var end = stream.ReadAtLeast(buffer, buffer.Length, throwOnEndOfStream: false);
        var start = DetectBom(buffer.AsSpan(0, end), ref encoding);

        if (encoding != TextFileEncoding.Utf8)
        {
            // Decoding needs the bytes in one piece, so the buffer grows to the file's length and
            // the rest is read behind the first chunk.
            Array.Resize(ref buffer, Math.Max(end, (int)stream.Length));
            end += stream.ReadAtLeast(buffer.AsSpan(end), buffer.Length - end, throwOnEndOfStream: false);
            AddDecodedChars(buffer.AsSpan(start..end), encoding, builder);
            return;
        }

        while (true)
        {
            // At the end of the file nothing follows that could complete the last bytes, so they
            // are added as they are.
            var isLast = stream.Position >= stream.Length;
            var held = isLast ? 0 : HoldBack(buffer.AsSpan(start..end));
            AddUtf8(buffer.AsMemory(start..(end - held)), profile, builder);
            if (isLast) return;

            // The blocks keep the old buffer.
            var next = new byte[held + ChunkBytes];
            buffer.AsSpan(end - held, held).CopyTo(next);
            // The new bytes go behind those held back. The last read may leave the buffer partly
            // unused, so end, not its length, marks where the text stops.
            end = held + stream.ReadAtLeast(next.AsSpan(held), ChunkBytes, throwOnEndOfStream: false);
            (buffer, start) = (next, 0);
        }
    }

    /// <summary>How many of the last bytes belong together with the next chunk: the start of a character, or a CR.</summary>
    internal static int HoldBack(ReadOnlySpan<byte> chunk)
    {
        if (chunk.IsEmpty) return 0;
        // A CR waits for the next chunk, so that an LF following it is not parted from it.
        if (chunk[^1] == '\r') return 1;
        var tail = 1;
        while (tail < Math.Min(chunk.Length, 4) && (chunk[^tail] & 0xC0) == 0x80) tail++;
        // The loop has stepped back over continuation bytes to the lead byte, which tells the
        // length. A chunk ending in E2 82 gives tail 2 and length 3, so 2 bytes are held; with E2
        // 82 AC both are 3 and none is. A stray continuation byte counts as length 1 and is not
        // held.
        var length = chunk[^tail] switch { < 0xC0 => 1, < 0xE0 => 2, < 0xF0 => 3, _ => 4 };
        return tail < length ? tail : 0;
    }

    /// <summary>Returns whether the document keeps the bytes.</summary>
    static bool AddMemory(ReadOnlyMemory<byte> bytes, TextFileEncoding encoding, ScanProfile profile, RopeBuilder builder)
    {
        var text = bytes[DetectBom(bytes.Span, ref encoding)..];
        if (encoding == TextFileEncoding.Utf8) AddUtf8(text, profile, builder);
        else AddDecodedChars(text.Span, encoding, builder);
        return encoding == TextFileEncoding.Utf8;
    }

    /// <summary>Settles the encoding and returns the length of the mark that tells it. Told another encoding, a mark is text.</summary>
    internal static int DetectBom(ReadOnlySpan<byte> head, ref TextFileEncoding encoding)
    {
        // The UTF-32 little-endian mark begins with the UTF-16 one and so must be tried first.
        // Without a mark the answer is UTF-8 with length 0.
        var (marked, length) = head switch
        {
            [0, 0, 0xFE, 0xFF, ..] => (TextFileEncoding.Utf32BigEndian, 4),
            [0xEF, 0xBB, 0xBF, ..] => (TextFileEncoding.Utf8, 3),
            [0xFF, 0xFE, 0, 0, ..] => (TextFileEncoding.Utf32LittleEndian, 4),
            [0xFF, 0xFE, ..] => (TextFileEncoding.Utf16LittleEndian, 2),
            [0xFE, 0xFF, ..] => (TextFileEncoding.Utf16BigEndian, 2),
            _ => (TextFileEncoding.Utf8, 0),
        };
        if (encoding == TextFileEncoding.Auto) encoding = marked;
        return encoding == marked ? length : 0;
    }

    static void AddUtf8(ReadOnlyMemory<byte> bytes, ScanProfile profile, RopeBuilder builder)
    {
        var slices = new List<ReadOnlyMemory<byte>>(bytes.Length / (TextBlock.TargetChars / 2) + 1);
        while (!bytes.IsEmpty)
        {
            // The target counts chars but is applied to bytes, which errs on the small side: UTF-8
            // text never has more chars than bytes.
            var cut = bytes.Length > TextBlock.TargetChars ? RopeBuilder.ChooseUtf8Cut(bytes.Span, TextBlock.TargetChars) : bytes.Length;
            slices.Add(bytes[..cut]);
            bytes = bytes[cut..];
        }

        var summaries = new TextScanResult[slices.Count];
        // Each call writes only its own slot, so no lock is needed, but the profile is shared and
        // must not change meanwhile. The summaries must be complete before the next loop, which
        // adds the blocks one by one in text order.
        if (slices.Count >= ParallelBlocks) WorkerPool.Execute(slices.Count, Summarize);
        else for (var i = 0; i < slices.Count; i++) Summarize(i);
        for (var i = 0; i < slices.Count; i++) builder.Add(TextBlock.FromUtf8(slices[i], summaries[i]));

        void Summarize(int i) => summaries[i] = TextScan.Summarize(slices[i].Span, profile);
    }

    static void AddDecodedChars(ReadOnlySpan<byte> bytes, TextFileEncoding encoding, RopeBuilder builder)
    {
        Encoding decoder = encoding switch
        {
            TextFileEncoding.Utf16LittleEndian => new UnicodeEncoding(bigEndian: false, byteOrderMark: false),
            TextFileEncoding.Utf16BigEndian => new UnicodeEncoding(bigEndian: true, byteOrderMark: false),
            TextFileEncoding.Utf32LittleEndian => new UTF32Encoding(bigEndian: false, byteOrderMark: false),
            TextFileEncoding.Utf32BigEndian => new UTF32Encoding(bigEndian: true, byteOrderMark: false),
            _ => throw new ArgumentOutOfRangeException(nameof(encoding)),
        };
        // The array has room for the most chars that so many bytes can give; only the part really
        // decoded is added. Malformed bytes become U+FFFD, as these decoders are not told to
        // throw.
        var text = new char[decoder.GetMaxCharCount(bytes.Length)];
        builder.AddChars(text.AsSpan(0, decoder.GetChars(bytes, text)));
    }
}
