/*
 * Checks how files, packaged assets and downloads become ropes. The file tests write a temporary
 * file with known bytes and read it back through FileTextSource or FileDocumentSource. Local and
 * packaged documents reach the callback before Load returns, while a download arrives during later
 * frames and can be given up through the object Load returns. For downloads, a fake handler takes
 * the place of the static WebCall.Handler, which has to be put back afterwards.
 */
using System.Net;
using System.Text;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;

namespace Halvane.Tests.Storage;

public sealed class DocumentSourceTests : IDisposable
{
    readonly string path = Path.GetTempFileName();

    public void Dispose() => File.Delete(path);

    /// <summary>
    /// The theory passes indexes into this array. WriteAllText puts the encoding's byte order mark
    /// first, except for UTF8Encoding(false), which has none, so that file must be read as UTF-8 by
    /// default.
    /// </summary>
    static readonly Encoding[] encodings =
    [
        new UTF8Encoding(true), new UTF8Encoding(false), new UnicodeEncoding(false, true), new UnicodeEncoding(true, true),
        new UTF32Encoding(false, true), new UTF32Encoding(true, true),
    ];

    public static TheoryData<int, FileTextBackend> EveryWay =>
        new(from encoding in Enumerable.Range(0, encodings.Length) from backend in Enum.GetValues<FileTextBackend>() select (encoding, backend));

    [Theory]
    [MemberData(nameof(EveryWay))]
    public void A_file_reads_the_same_in_every_encoding_and_way(int encoding, FileTextBackend backend)
    {
        const string text = "Zażółć\r\ngęślą \U0001F600\n";
        File.WriteAllText(path, text, encodings[encoding]);
        using var rope = FileTextSource.Load(path, backend: backend);
        Assert.Equal(text, rope.ToString());
        // The \r\n counts as one separator and the final \n opens an empty paragraph: two
        // separators, three paragraphs.
        Assert.Equal(3, rope.ParagraphCount);
    }

    [Fact]
    public void Characters_across_the_ends_of_chunks_stay_whole()
    {
        // Each of the first four texts has another part of the sequence at the end of the first chunk.
        for (var shift = 0; shift < 5; shift++)
        {
            // The emoji takes four UTF-8 bytes. With shift 0 it ends exactly at the chunk's end,
            // with 1 to 3 it leaves 3, 2 or 1 bytes there, and with 4 it starts the next chunk.
            var text = new string('x', FileTextSource.ChunkBytes - 4 + shift) + "\U0001F600\r\n" + new string('y', 20);
            File.WriteAllText(path, text);
            using var rope = FileTextSource.Load(path, backend: FileTextBackend.ChunkedRead);
            Assert.Equal((text.Length, 2), (rope.Length, rope.ParagraphCount));
            Assert.True(rope.ContentEquals(text));
        }
    }

    [Theory]
    [InlineData(new byte[] { 0xFF, 0xFE, 0, 0 }, TextFileEncoding.Auto, TextFileEncoding.Utf32LittleEndian, 4)]
    [InlineData(new byte[] { 0xFF, 0xFE, 0, 0 }, TextFileEncoding.Utf16LittleEndian, TextFileEncoding.Utf16LittleEndian, 0)]
    [InlineData(new byte[] { 0xFF, 0xFE, 0x61 }, TextFileEncoding.Utf8, TextFileEncoding.Utf8, 0)]
    [InlineData(new byte[] { 0xEF, 0xBB, 0xBF }, TextFileEncoding.Auto, TextFileEncoding.Utf8, 3)]
    [InlineData(new byte[] { 0x61 }, TextFileEncoding.Auto, TextFileEncoding.Utf8, 0)]
    public void The_mark_tells_the_encoding_unless_another_is_asked_for(byte[] head, TextFileEncoding asked, TextFileEncoding expected, int length)
    {
        // The result is the number of bytes to skip, and asked is replaced by the encoding found.
        // FF FE 00 00 begins like a UTF-16 mark too, so Auto must try the longer UTF-32 mark
        // first; an explicit choice stays and skips nothing.
        Assert.Equal(length, FileTextSource.DetectBom(head, ref asked));
        Assert.Equal(expected, asked);
    }

    [Fact]
    public void Text_of_a_mapped_file_that_was_let_go_fails_instead_of_reading_gone_memory()
    {
        File.WriteAllText(path, "mapped");
        var rope = FileTextSource.Load(path, backend: FileTextBackend.MemoryMapped);
        using var lease = rope.Lease(0, 1);
        // The lease is still open here, so disposing the rope must invalidate it rather than wait
        // for it.
        rope.Dispose();
        Assert.Throws<ObjectDisposedException>(() => lease.CopyChars(new char[6]));
    }

    [Fact]
    public void A_source_says_where_its_document_is_and_what_is_wrong()
    {
        var source = new FileDocumentSource { Root = DocumentPathRoot.Absolute };
        Assert.True(source.IsEmpty);
        Assert.Equal("FileDocumentSource has no path.", Assert.Throws<InvalidOperationException>(() => source.Load(null, _ => { })).Message);
        // The source has no path either, so this also shows that the callback is checked before
        // the path.
        Assert.Throws<ArgumentNullException>("onLoaded", () => source.Load(null, null!));

        var changes = 0;
        source.Changed += (IStateChangeSource _, in StateChange _) => changes++;
        source.Path = path + ".missing";
        Assert.Throws<FileNotFoundException>(() => source.Load(null, _ => { }));
        source.Path = path;
        Rope? loaded = null;
        // Null means there is nothing left to cancel: the callback has already run. The two
        // changes counted below are the two paths set; loading adds none.
        Assert.Null(source.Load(null, rope => loaded = rope));
        Assert.Equal((2, 0), (changes, loaded!.Length));

        // Backslashes turn into slashes, and the two slashes that meet at the joint become one.
        Assert.Equal("http://a.b/c/d/e.txt", FileDocumentSource.Combine("http://a.b/c/", "\\d\\e.txt"));
        source.Path = "https://a.b/c.txt";
        Assert.True(source.IsRemote);
    }

    [Fact]
    public void Copies_of_a_source_share_the_text_that_came_with_the_program()
    {
        var source = new TextAssetDocumentSource { Asset = "packaged"u8.ToArray() };
        var copy = StateCopy.Copy(source);
        // Replaying a source onto a copy with the same asset must succeed without raising Changed,
        // since that would cause a needless load.
        copy.Changed += static (IStateChangeSource _, in StateChange _) => Assert.Fail("Nobody needs to load it again.");
        Assert.True(StateCopy.TryReplay(copy, source));
        string? loaded = null;
        copy.Load(null, rope => loaded = rope.ToString());
        Assert.Equal(("packaged", true), (loaded, new TextAssetDocumentSource().IsEmpty));
    }

    sealed class Server : HttpMessageHandler
    {
        /// <summary>
        /// The task is already complete, so any delay seen by the test comes from the delivery and
        /// not from the answer.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token) => Task.FromResult(
            request.RequestUri!.AbsolutePath == "/text" ? new HttpResponseMessage { Content = new StringContent("from afar") } : new(HttpStatusCode.NotFound));
    }

    [Theory]
    [InlineData("https://test/text", false, "from afar")]
    [InlineData("https://test/text", true, null)]
    [InlineData("https://test/nowhere", false, null)]
    public void A_download_arrives_later_unless_it_fails_or_is_given_up(string address, bool giveUp, string? expected)
    {
        var previous = WebCall.Handler;
        WebCall.Handler = new Server();
        using var host = new GameHost();
        string? loaded = null;

        using var load = new FileDocumentSource { Root = DocumentPathRoot.Absolute, Path = address }.Load(null, rope => loaded = rope.ToString());
        Assert.Null(loaded);
        if (giveUp) load!.Dispose();
        // Frames have to pass before the callback can run. A 404 and a disposed load both leave
        // loaded null, because the callback is not called.
        host.Run(async () => { for (var frame = 0; frame < 5; frame++) await Wait.NextFrame(); });

        Assert.Equal(expected, loaded);
        WebCall.Handler = previous;
    }
}
