/*
 * Recognizes and unpacks Zstandard frames with a native decoder, either whole in memory or in
 * chunks into a file. In memory, the size that the frame declares sets the size of the result,
 * which the decoder must fill exactly. For streams, the caller supplies the expected length and
 * hash instead. The overload with a path creates the file and passes it to the one with a
 * FileStream, which holds the decoder and the buffers while DecodeFrame runs the loop.
 */
using Zarnock.Engine;

namespace Halvane;

/// <summary>Unpacks fonts, in memory or from a stream into a file, and reads the files that are packaged with the program.</summary>
static unsafe partial class Zstd
{
    const int StreamBufferSize = 65536;
    const int Sha256Size = 32;

    static ReadOnlySpan<byte> Magic => [0x28, 0xB5, 0x2F, 0xFD];

    /// <summary>
    /// Looks at the first four bytes only, so true does not mean that the rest is intact. Null or
    /// anything shorter gives false.
    /// </summary>
    public static bool IsCompressed(byte[]? data) => data is not null && data.AsSpan().StartsWith(Magic);

    public static long GetFrameContentSize(byte[] compressedData)
    {
        ArgumentNullException.ThrowIfNull(compressedData);
        return GetFrameContentSize(compressedData.AsSpan());
    }

    /// <summary>The size that the frame declares to unpack to.</summary>
    public static long GetFrameContentSize(ReadOnlySpan<byte> compressedData)
    {
        if (compressedData.IsEmpty) throw new ArgumentException("Zstd frame is empty.", nameof(compressedData));
        long size;
        fixed (byte* source = compressedData) size = GlyphoraNative.gy_zstd_get_frame_content_size(source, compressedData.Length);
        // A declared size of 0 passes here, but Decompress refuses it.
        return size < 0 ? throw new InvalidDataException("Zstd frame does not declare a valid content size.") : size;
    }

    public static byte[]? Decompress(byte[]? compressedData)
    {
        // Null and empty arrays come back as they are, without an error.
        if (compressedData is null || compressedData.Length == 0) return compressedData;
        var size = GetFrameContentSize(compressedData);
        // Checked before the allocation, because the size comes from the input itself.
        if (size is < 1 or > int.MaxValue) throw new InvalidDataException("Zstd frame has an unsupported decompressed size.");

        var raw = new byte[size];
        int written;
        fixed (byte* source = compressedData, destination = raw)
            written = GlyphoraNative.gy_zstd_decompress(source, compressedData.Length, destination, raw.Length);
        // A frame that declares 1000 bytes but yields 990 throws here, rather than returning an
        // array with ten unwritten bytes at its end.
        return written == raw.Length ? raw : throw new InvalidDataException($"Zstd decompression failed: expected {size} bytes, got {written}.");
    }

    /// <summary>Unpacks into a new file, which is gone again when anything about the input is wrong.</summary>
    public static void DecompressStreamToFile(
        Stream compressedInput, string outputPath, long expectedRawLength, ReadOnlySpan<byte> expectedCompressedSha256)
    {
        if (string.IsNullOrWhiteSpace(outputPath)) throw new ArgumentException("Output path is empty.", nameof(outputPath));
        // CreateNew throws when the file exists. That happens outside the try, so the catch below
        // never deletes a file that was there before.
        var output = new FileStream(
            outputPath, FileMode.CreateNew, FileAccess.Write, FileShare.None, StreamBufferSize, FileOptions.SequentialScan);
        try
        {
            // The using closes the file before the catch runs; an open handle could make the
            // deletion fail.
            using (output) DecompressStreamToFile(compressedInput, output, expectedRawLength, expectedCompressedSha256);
        }
        catch (Exception error)
        {
            try
            {
                File.Delete(outputPath);
            }
            catch (Exception deletion)
            {
                // Keeps both errors when the deletion fails as well.
                throw new AggregateException(error, deletion);
            }
            throw;
        }
    }

    /// <summary>
    /// Unpacks exactly one frame and checks it: its length, the SHA-256 of the packed bytes, and that nothing follows. What was written
    /// before an error stays in the file.
    /// </summary>
    public static void DecompressStreamToFile(
        Stream compressedInput, FileStream rawOutput, long expectedRawLength, ReadOnlySpan<byte> expectedCompressedSha256)
    {
        ArgumentNullException.ThrowIfNull(compressedInput);
        ArgumentNullException.ThrowIfNull(rawOutput);
        if (!compressedInput.CanRead) throw new ArgumentException("Compressed input is not readable.", nameof(compressedInput));
        if (!rawOutput.CanWrite) throw new ArgumentException("Raw output is not writable.", nameof(rawOutput));
        if (rawOutput.Position != 0 || rawOutput.Length != 0)
            throw new ArgumentException("Raw output must be an empty file positioned at its start.", nameof(rawOutput));
        if (expectedRawLength is < 1 or > int.MaxValue) throw new ArgumentOutOfRangeException(nameof(expectedRawLength));
        if (expectedCompressedSha256.Length != Sha256Size)
            throw new ArgumentException("Expected compressed SHA-256 must contain 32 bytes.", nameof(expectedCompressedSha256));

        // Created after the argument checks, so a refused argument leaves no native decoder
        // behind. The finally destroys it.
        var decoder = GlyphoraNative.gy_zstd_stream_create();
        if (decoder == 0) throw new InvalidOperationException("Unable to create the Zstd streaming decoder.");
        byte[]? input = null, output = null;
        try
        {
            // Rented arrays may be longer than asked for, so the loop counts with StreamBufferSize
            // and not with their lengths.
            input = ArrayPool<byte>.Rent(StreamBufferSize);
            output = ArrayPool<byte>.Rent(StreamBufferSize);
            var sum = new Sha256();
            DecodeFrame(compressedInput, rawOutput, expectedRawLength, decoder, input, output, sum);
            // The sum covers the whole input only now, because DecodeFrame returns only after the
            // source has ended. By then the output is fully written, so a mismatch is found after
            // the fact.
            if (!expectedCompressedSha256.SequenceEqual(sum.Finish()))
                throw new InvalidDataException("Compressed source SHA-256 does not match its catalog identity.");
            rawOutput.Flush(flushToDisk: true);
        }
        finally
        {
            ArrayPool<byte>.Return(input);
            ArrayPool<byte>.Return(output);
            GlyphoraNative.gy_zstd_stream_destroy(decoder);
        }
    }

    /// <summary>
    /// Feeds the decoder until it reports 1, the end of the frame. 0 means that it goes on;
    /// anything else throws.
    /// </summary>
    static void DecodeFrame(
        Stream source, FileStream target, long expectedLength, nint decoder, byte[] input, byte[] output, Sha256 sum)
    {
        long total = 0;
        int inputCount = 0, inputPosition = 0;
        var inputEnded = false;
        while (true)
        {
            // Reads more only when the last chunk is used up; leftover bytes are offered again
            // from inputPosition. Once the source has ended, the decoder is still called with no
            // input, so that it can hand over output it holds back.
            if (inputPosition == inputCount && !inputEnded)
            {
                inputCount = source.Read(input, 0, StreamBufferSize);
                inputPosition = 0;
                inputEnded = inputCount == 0;
                sum.Append(input.AsSpan(0, inputCount));
            }

            var available = inputCount - inputPosition;
            int status, consumed, produced;
            fixed (byte* from = input, to = output)
                status = GlyphoraNative.gy_zstd_stream_decompress(
                    decoder, from + inputPosition, available, out consumed, to, StreamBufferSize, out produced);
            if (status < 0) throw new InvalidDataException($"Zstd streaming decompression failed with status {status}.");
            if (status > 1) throw new InvalidDataException($"Zstd streaming decoder returned invalid status {status}.");
            // These counts move the positions in both buffers, so they are checked before use.
            // With 100 bytes available, a consumed count of 101 or -1 throws.
            if ((uint)consumed > (uint)available || (uint)produced > StreamBufferSize)
                throw new InvalidDataException("Zstd streaming decoder returned invalid buffer progress.");

            if (produced > 0)
            {
                // Checked before the write, so the file never grows beyond the expected length.
                if (total + produced > expectedLength) throw new InvalidDataException($"Decompressed data exceeds the expected {expectedLength} bytes.");
                total += produced;
                target.Write(output, 0, produced);
            }
            inputPosition += consumed;

            if (status == 1)
            {
                // If the frame ends after 300 bytes of a 500-byte chunk, the other 200 are
                // trailing data. If it ends exactly with the chunk, one more byte has to be tried,
                // since only a further read shows whether the source has ended.
                if (inputPosition != inputCount || !inputEnded && source.ReadByte() >= 0)
                    throw new InvalidDataException("Compressed input contains data after its Zstd frame.");
                if (total != expectedLength) throw new InvalidDataException($"Zstd frame produced {total} bytes instead of {expectedLength}.");
                return;
            }
            // When neither side moves, the next pass would repeat the same call without end. After
            // the end of the source this means a truncated frame; before it, the decoder had input
            // and still did nothing.
            if (consumed == 0 && produced == 0)
                throw inputEnded
                    ? new EndOfStreamException("Compressed input ended before the Zstd frame was complete.")
                    : new InvalidDataException("Zstd streaming decoder made no progress.");
        }
    }
}
