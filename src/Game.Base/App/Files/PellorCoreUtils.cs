using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.App;

/// <summary>Whole folders at once.</summary>
public static class PellorCoreUtils
{
    /// <summary>What a link leads to belongs to somebody else, and may have no end.</summary>
    public static EnumerationOptions WithoutLinks { get; } = new() { AttributesToSkip = FileAttributes.ReparsePoint };

    /// <summary>The same for all that is in a folder, at any depth.</summary>
    public static EnumerationOptions AllWithoutLinks { get; } = new() { AttributesToSkip = FileAttributes.ReparsePoint, RecurseSubdirectories = true };

    /// <summary>Copies into a folder that is made for it. A file that is already there is an error. Links are left out.</summary>
    public static void CopyFolder(string source, string destination, bool recursive)
    {
        if (!Directory.Exists(source))
        {
            Log.Error($"Source directory not found: {Path.GetFullPath(source)}");
            return;
        }
        // Listed before the copy could become a part of it.
        var folders = Directory.GetDirectories(source, "*", WithoutLinks);
        Directory.CreateDirectory(destination);
        foreach (var file in Directory.GetFiles(source, "*", WithoutLinks)) File.Copy(file, Path.Combine(destination, Path.GetFileName(file)));
        if (!recursive) return;
        foreach (var folder in folders) CopyFolder(folder, Path.Combine(destination, Path.GetFileName(folder)), recursive);
    }

    /// <summary>Deletes what is in a folder, but for some folders in it: those of the logs, when none are named. What is in use stays.</summary>
    public static void ClearFolderExcept(string folder, IReadOnlyCollection<string>? kept = null)
    {
        kept ??= [Path.Combine(Folders.Persistent, "Debug"), Path.Combine(Folders.Persistent, "Logs")];
        if (!Directory.Exists(folder))
        {
            Log.Warning($"Была попытка очистить папку по пути: {folder}, но эта папка отсутствует!");
            return;
        }
        var failures = new List<string>();
        foreach (var file in Directory.GetFiles(folder)) Try(File.Delete, file);
        foreach (var inner in Directory.GetDirectories(folder).Except(kept)) Try(static path => Directory.Delete(path, recursive: true), inner);
        if (failures.Count == 0) Log.Info("Очистка папки завершена!");
        else Log.Warning($"Очистка папки завершена, но часть файлов удалить не удалось (они заняты другим процессом):\n{string.Join('\n', failures)}");

        void Try(Action<string> delete, string path)
        {
            try
            {
                delete(path);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                failures.Add($"{path} — {e.Message}");
            }
        }
    }

    /// <summary>Writes a text to a file in a folder that is made for it.</summary>
    public static void CreateStringFile(string text, string folder, string fileName)
    {
        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, fileName), text + Environment.NewLine);
    }
}
