/*
 * Checks that Zstd unpacks a frame in memory and into a file, and that a file is kept only if
 * hash, size and end of the frame are all as announced. Every test instance packs the same 200,000
 * bytes and has its own folder, while Unpack feeds the data through a stream that gives short
 * reads.
 */
using ZstdSharp;
using Zarnock.Engine;

namespace Halvane.Tests;

public sealed class ZstdTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("zstd").FullName;
    /// <summary>
    /// The square exceeds an int from i = 46,341 on and wraps around, which does no harm here: the
    /// bytes only need to be the same in each run.
    /// </summary>
    readonly byte[] raw = [.. Enumerable.Range(0, 200_000).Select(i => (byte)(i * i >> 7))];
    readonly byte[] packed;

    public ZstdTests()
    {
        using var compressor = new Compressor(3);
        packed = compressor.Wrap(raw).ToArray();
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    string Output => Path.Combine(folder, "font");

    /// <summary>
    /// The hash is that of the packed bytes. By default it is computed from the data given, so
    /// damaged data passes the hash check and fails for the reason under test.
    /// </summary>
    void Unpack(byte[] data, long length, byte[]? hash = null) =>
        Zstd.DecompressStreamToFile(new DripStream(data), Output, length, hash ?? Sha256.Of(data));

    [Fact]
    public void A_frame_unpacks_in_memory_and_into_a_file()
    {
        Assert.True(Zstd.IsCompressed(packed));
        // Three bytes are too few for the four-byte magic number of a frame.
        Assert.False(Zstd.IsCompressed(packed[..3]));
        Assert.Equal(raw.Length, Zstd.GetFrameContentSize(packed));
        Assert.Equal(raw, Zstd.Decompress(packed));
        byte[] empty = [];
        Assert.Same(empty, Zstd.Decompress(empty));

        Unpack(packed, raw.Length);
        Assert.Equal(raw, File.ReadAllBytes(Output));
        // The file exists by now; unpacking again must fail and leave its content alone.
        Assert.Throws<IOException>(() => Unpack(packed, raw.Length));
        Assert.Equal(raw, File.ReadAllBytes(Output));
    }

    [Fact]
    public void A_frame_that_is_not_exactly_as_announced_leaves_no_file()
    {
        var wrongHash = Sha256.Of(packed);
        wrongHash[5]++;
        (string, Action)[] cases =
        [
            ("Compressed input contains data after its Zstd frame.", () => Unpack([.. packed, 0], raw.Length)),
            ("Compressed input ended before the Zstd frame was complete.", () => Unpack(packed[..^5], raw.Length)),
            ("Compressed source SHA-256 does not match its catalog identity.", () => Unpack(packed, raw.Length, wrongHash)),
            ("Decompressed data exceeds the expected 199999 bytes.", () => Unpack(packed, raw.Length - 1)),
            ("Zstd frame produced 200000 bytes instead of 200001.", () => Unpack(packed, raw.Length + 1)),
        ];
        // No case may leave a file, also because an existing one would make the next case fail for
        // another reason.
        foreach (var (message, act) in cases)
        {
            Assert.Equal(message, Assert.ThrowsAny<Exception>(act).Message);
            Assert.False(File.Exists(Output), message);
        }
        // The raw bytes begin with twelve zeros, so they do not start like a frame.
        Assert.Equal("Zstd frame does not declare a valid content size.", Assert.Throws<InvalidDataException>(() => Zstd.Decompress(raw)).Message);
    }

    /// <summary>Gives a few bytes at a time, as a slow disk may.</summary>
    sealed class DripStream(byte[] data) : MemoryStream(data)
    {
        public override int Read(byte[] buffer, int offset, int count) => base.Read(buffer, offset, Math.Min(count, 1000));
    }
}
