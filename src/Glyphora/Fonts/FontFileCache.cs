using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>
/// Private copies of font files: a face reads its file in place, so the file must never change under it. Copies are named by path, length and
/// time of what they were made from.
/// </summary>
static class FontFileCache
{
    const int BufferSize = 65536;

    static string Root => Path.Combine(Folders.Cache, "Glyphora", "FontCache", "snapshots");

    public static FileFontSource OpenSnapshot(string path)
    {
        var original = new FileInfo(Path.GetFullPath(path));
        if (!original.Exists) throw new FileNotFoundException("Font file does not exist.", path);
        if (original.Length is < 1 or > int.MaxValue) throw new InvalidDataException($"Font file '{original.FullName}' has an unsupported length.");

        var name = SnapshotName(original);
        var snapshot = Path.Combine(Root, name + ".sfnt");
        if (!FileHasLength(snapshot, original.Length)) Publish(original, snapshot, name);
        return FileFontSource.OpenFile(snapshot);
    }

    static string SnapshotName(FileInfo file) => Sha256.HexOf($"{file.FullName}|{file.Length:X8}|{file.LastWriteTimeUtc.Ticks:X16}");

    static void Publish(FileInfo original, string snapshot, string name)
    {
        Directory.CreateDirectory(Root);
        var temporary = Path.Combine(Root, $"{Guid.NewGuid():N}.tmp");
        try
        {
            long written;
            using (var from = new FileStream(original.FullName, FileMode.Open, FileAccess.Read, FileShare.Read, BufferSize, FileOptions.SequentialScan))
            using (var to = new FileStream(temporary, FileMode.CreateNew, FileAccess.Write, FileShare.None, BufferSize, FileOptions.SequentialScan))
            {
                from.CopyTo(to);
                to.Flush(flushToDisk: true);
                written = to.Length;
            }
            var now = new FileInfo(original.FullName);
            if (written != original.Length || !now.Exists || now.Length != original.Length || now.LastWriteTimeUtc != original.LastWriteTimeUtc)
                throw new IOException($"Font file '{original.FullName}' changed while it was copied.");
            PublishTemporaryFile(temporary, snapshot, written, name);
        }
        finally
        {
            File.Delete(temporary);
        }
    }

    /// <summary>A copy of a font that has changed since is never opened again: each goes after a month, to be made anew if need be.</summary>
    public static void RemoveOldSnapshots(DateTime utcNow)
    {
        if (!Directory.Exists(Root)) return;
        foreach (var file in Directory.EnumerateFiles(Root))
        {
            if (utcNow - File.GetLastWriteTimeUtc(file) < TimeSpan.FromDays(30)) continue;
            try
            {
                File.Delete(file);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // In use; the next start tries again.
            }
        }
    }

    public static bool FileHasLength(string path, long length) => new FileInfo(path) is { Exists: true } file && file.Length == length;

    /// <summary>
    /// Gives a finished file its final name. When another writer was first, its file stays and the temporary one is the caller's to delete.
    /// </summary>
    public static void PublishTemporaryFile(string temporaryPath, string finalPath, long expectedLength, string sourceId)
    {
        if (FileHasLength(finalPath, expectedLength)) return;
        try
        {
            File.Move(temporaryPath, finalPath, overwrite: true);
        }
        catch (IOException) when (FileHasLength(finalPath, expectedLength))
        {
            return;
        }
        if (!FileHasLength(finalPath, expectedLength))
            throw new InvalidDataException($"Glyphora font cache entry '{sourceId}' was not published completely.");
    }
}
