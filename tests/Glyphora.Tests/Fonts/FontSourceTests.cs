/*
 * Tests the sources that font bytes are read from: arrays, files, files whose name is removed, and
 * cached snapshots. A source is opened for a lease, which gives a pointer and a length until it is
 * disposed, or is copied with CopyBytes. Each test works in a temporary folder of its own, and
 * Folders.Root points into it meanwhile, so snapshots don't land among real data.
 */
using Zarnock.Engine.Assets;

namespace Halvane.Tests;

public sealed class FontSourceTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("fonts").FullName;
    /// <summary>
    /// Read before the constructor body replaces it, so that Dispose can put it back.
    /// </summary>
    readonly string root = Folders.Root;

    public FontSourceTests() => Folders.Root = Path.Combine(folder, "player");

    public void Dispose()
    {
        Folders.Root = root;
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// The path is the same on each call, so a second call overwrites the file that a source was
    /// opened on.
    /// </summary>
    string CreateFile(byte fill, int length = 1000)
    {
        var path = Path.Combine(folder, "font.ttf");
        File.WriteAllBytes(path, [.. Enumerable.Repeat(fill, length)]);
        return path;
    }

    [Fact]
    public void A_lease_keeps_the_bytes_in_place_until_it_ends()
    {
        foreach (var source in new FontSource[] { new ArrayFontSource([1, 2, 3]), FileFontSource.OpenFile(CreateFile(7, 3)) })
        {
            var first = source.Open();
            var second = source.Open();
            Assert.Equal((first.Pointer, 3), (second.Pointer, second.Length));
            first.Dispose();
            // Disposing twice must count once; otherwise it would also end the second lease, whose
            // pointer is read below.
            first.Dispose();
            Assert.Equal((0, 0), (first.Pointer, first.Length));
            Assert.Equal(source.CopyBytes()[0], System.Runtime.InteropServices.Marshal.ReadByte(second.Pointer));
            second.Dispose();
            Assert.Equal(3, source.CopyBytes().Length);
        }
    }

    [Fact]
    public void An_unchanged_file_has_one_source_and_a_changed_one_another()
    {
        var path = CreateFile(1);
        var source = FileFontSource.OpenFile(path);
        Assert.Same(source, FileFontSource.OpenFile(path));
        // The length changes too, by one byte, so the two files differ in more than their
        // contents.
        CreateFile(2, 1001);
        var changed = FileFontSource.OpenFile(path);
        Assert.NotEqual(source.Identity, changed.Identity);
        Assert.Equal(2, changed.CopyBytes()[0]);
    }

    [Theory]
    [InlineData(500)]
    [InlineData(1500)]
    public void A_file_that_is_being_written_can_not_be_read_until_it_is_whole(int length)
    {
        var path = CreateFile(1);
        var source = FileFontSource.OpenFile(path);
        // The source was opened on 1000 bytes, so both a shorter and a longer file are refused.
        // Once the file has 1000 bytes again the same source can be read, without being opened
        // anew.
        CreateFile(1, length);
        Assert.Equal("Font backing did not provide readable data.", Assert.Throws<InvalidOperationException>(source.Open).Message);
        CreateFile(1);
        Assert.Equal(1000, source.CopyBytes().Length);
    }

    [Fact]
    public void An_ephemeral_file_lives_on_without_its_name()
    {
        var path = CreateFile(5);
        var source = FileFontSource.OpenEphemeral(path);
        // The name is gone as soon as the source is open, yet the data stays readable to its last
        // byte.
        Assert.False(File.Exists(path));
        Assert.Equal(5, source.CopyBytes()[999]);
    }

    [Fact]
    public void A_snapshot_stays_as_it_was_when_its_original_changes()
    {
        var path = CreateFile(1);
        var snapshot = FontFileCache.OpenSnapshot(path);
        Assert.Same(snapshot, FontFileCache.OpenSnapshot(path));
        File.Delete(path);
        Assert.Equal(1, snapshot.CopyBytes()[0]);
        Assert.Equal("Font file does not exist.", Assert.Throws<FileNotFoundException>(() => FontFileCache.OpenSnapshot(path)).Message);
        // An empty file exists, so it fails as invalid data and not as missing.
        CreateFile(0, 0);
        Assert.Throws<InvalidDataException>(() => FontFileCache.OpenSnapshot(path));

        var now = TimeProvider.System.GetUtcNow().UtcDateTime;
        // Age is judged against the time passed in: a snapshot just made stays, and one that is 31
        // days old goes.
        FontFileCache.RemoveOldSnapshots(now);
        Assert.True(File.Exists(snapshot.FilePath));
        FontFileCache.RemoveOldSnapshots(now.AddDays(31));
        Assert.False(File.Exists(snapshot.FilePath));
    }
}
