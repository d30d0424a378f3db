using System.IO.Compression;
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.App;

/// <summary>Folders as zip archives.</summary>
public static class PellorPackerUtils
{
    /// <summary>An event has some dozens.</summary>
    const int MostEntries = 5000;

    /// <summary>Unpacks over what is there. An entry that would land outside of the folder is left out.</summary>
    /// <exception cref="InvalidDataException">It is no archive, too large, or has names that no file can have.</exception>
    public static void ExtractZipToFolder(string archivePath, string folder)
    {
        using var archive = File.OpenRead(archivePath);
        ExtractZipToFolder(archive, folder);
    }

    /// <summary>The same for an archive that was fetched. Whatever is in it, it is gone afterwards, and so fetched again if that is needed.</summary>
    public static void ExtractFetchedZip(string archivePath, string folder)
    {
        try
        {
            ExtractZipToFolder(archivePath, folder);
        }
        finally
        {
            File.Delete(archivePath);
        }
    }

    public static void ExtractZipToFolder(Stream content, string folder)
    {
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        var room = (long)Intake.MostBytes;
        Directory.CreateDirectory(root);
        try
        {
            using var archive = new ZipArchive(content);
            if (archive.Entries.Count > MostEntries) throw new InvalidDataException($"The archive has {archive.Entries.Count} entries.");
            foreach (var entry in archive.Entries)
            {
                var path = Path.GetFullPath(Path.Combine(root, entry.FullName));
                if (!path.StartsWith(root, StringComparison.Ordinal)) continue;
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                if (entry.Name == "") continue;
                using var packed = entry.Open();
                using var file = File.Create(path);
                room -= Intake.Copy(packed, file, room);
            }
        }
        catch (Exception e) when (e is ArgumentException or NotSupportedException or PathTooLongException)
        {
            throw new InvalidDataException($"The archive can't be unpacked: {e.Message}", e);
        }
    }

    /// <summary>Unpacks into a folder among the saves. A file that is already there is an error.</summary>
    public static void ExtractZipToLocalFolder(string archivePath, string folder) => ZipFile.ExtractToDirectory(archivePath, Folders.PathInside(Folders.Persistent, folder));

    /// <summary>Packs a folder, in the place of an older archive of that name. An empty one gives none.</summary>
    public static void CreateZip(string folder, string archiveFolder, string name, bool includesFolder = false, string extension = "zip")
    {
        if (!Directory.EnumerateFileSystemEntries(folder).Any())
        {
            Log.Warning("Указанная папка для создания архива пуста!");
            return;
        }
        Directory.CreateDirectory(archiveFolder);
        var path = Path.Combine(archiveFolder, $"{name}.{extension}");
        File.Delete(path);
        ZipFile.CreateFromDirectory(folder, path, CompressionLevel.Optimal, includesFolder);
    }
}
