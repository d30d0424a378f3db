namespace Zarnock.Engine.Assets;

/// <summary>
/// Writes files so that nothing is lost however the program ends: the new content is on disk before the previous file becomes the backup
/// and the new one takes its place. Every save goes through here.
/// </summary>
public static class SafeFile
{
    public const string BackupSuffix = ".backup", TemporarySuffix = ".temp", DamagedSuffix = ".damaged";

    /// <summary>The folder is made when it is missing. Without other paths, the two helper files stand beside the file.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content, string? backupPath = null, string? temporaryPath = null)
    {
        var temporary = temporaryPath ?? path + TemporarySuffix;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using (var file = Create(temporary))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        var backup = backupPath ?? path + BackupSuffix;
        foreach (var place in (ReadOnlySpan<string>)[path, backup])
            if (Directory.Exists(place)) SetAside(place);
        if (File.Exists(path))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(backup))!);
            File.Move(path, backup, overwrite: true);
        }
        File.Move(temporary, path, overwrite: true);
    }

    /// <summary>
    /// Reads a file that <see cref="Write"/> wrote, or its backup when the file is missing or <paramref name="parse"/> fails on it.
    /// Null when neither holds anything. What is damaged is set aside, or the next write would make it the backup.
    /// </summary>
    /// <exception cref="IOException">
    /// A file is there but can't be opened, which may pass: who went on without it would write over what it holds.
    /// </exception>
    public static T? Read<T>(string path, Func<byte[], T> parse, string? backupPath = null) where T : class
    {
        foreach (var candidate in (ReadOnlySpan<string>)[path, backupPath ?? path + BackupSuffix])
        {
            if (!File.Exists(candidate)) continue;
            var content = Open(candidate);
            try
            {
                return parse(content);
            }
            catch (Exception e)
            {
                Log.Write(new(LogSeverity.Warning, $"Can't read \"{candidate}\": {e.Message}", e));
                SetAside(candidate);
            }
        }
        return null;
    }

    /// <summary>The same for what the game can do without: null also for a file that can't be opened.</summary>
    public static T? TryRead<T>(string path, Func<byte[], T> parse, string? backupPath = null) where T : class
    {
        try
        {
            return Read(path, parse, backupPath);
        }
        catch (IOException e)
        {
            Log.Write(new(LogSeverity.Warning, $"Can't read \"{path}\": {e.Message}", e));
            return null;
        }
    }

    static FileStream Create(string path)
    {
        try
        {
            return Open();
        }
        catch (UnauthorizedAccessException) when (File.Exists(path))
        {
            // A start as another user has left it.
            SetAside(path);
            return Open();
        }

        // Without a lock: a program that was ended a moment ago may still hold one on the file it left.
        FileStream Open() => new(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
    }

    static byte[] Open(string path)
    {
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (UnauthorizedAccessException e)
        {
            throw new IOException(e.Message, e);
        }
    }

    static void SetAside(string path)
    {
        try
        {
            var aside = path + DamagedSuffix;
            if (File.Exists(path))
            {
                File.Move(path, aside, overwrite: true);
                return;
            }
            // Nobody knows what is in a folder: none is written over.
            while (Path.Exists(aside)) aside += DamagedSuffix;
            Directory.Move(path, aside);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(new(LogSeverity.Warning, $"Can't set \"{path}\" aside: {e.Message}", e));
        }
    }

    /// <summary>Removes the file with its backup, so that the old content does not come back.</summary>
    public static void Delete(string path, string? backupPath = null)
    {
        foreach (var file in (ReadOnlySpan<string>)[backupPath ?? path + BackupSuffix, path])
            if (File.Exists(file)) File.Delete(file);
    }
}
