using System.Text;
using Zarnock.Engine;

namespace Zarnock.Game.App;

/// <summary>A file or a folder with what is in it: folders first, in the order of their names.</summary>
public sealed record FileNode(string Path, bool IsFolder, DateTime CreationTime, IReadOnlyList<FileNode> Children)
{
    public string Name => System.IO.Path.GetFileName(Path.TrimEnd(System.IO.Path.DirectorySeparatorChar));

    /// <summary>The extension with its dot; empty for folders.</summary>
    public string Format => IsFolder ? "" : System.IO.Path.GetExtension(Path);
}

public enum FileTreeStringStyle
{
    /// <summary>With signs for files and folders.</summary>
    Normal = 0,
    /// <summary>With lines from each folder to what is in it.</summary>
    Console = 1,
    /// <summary>Nothing but the names, one a line.</summary>
    Short = 2,
}

/// <summary>Which files a downloaded folder must hold: their names, one a line.</summary>
public sealed class FileTreeTemplateConfig
{
    public FileTreeTemplateData[] TemplateDataList = [];
}

public sealed class FileTreeTemplateData
{
    public string Id = "", Data = "";
}

/// <summary>Lists, prints, checks and cleans folders.</summary>
public static class PellorFileSystemUtils
{
    const char EmSpace = '\u2003';

    /// <summary>What archives made on a Mac bring along.</summary>
    public static IReadOnlyList<string> MacIgnoreFileList { get; } = [".DS_Store", "__MACOSX"];

    /// <summary>Null when there is no such folder. Links are left out.</summary>
    public static FileNode? GetFileTree(string path)
    {
        if (!Directory.Exists(path))
        {
            Log.Error($"Папка не найдена: {path}");
            return null;
        }
        var folders = Directory.GetDirectories(path, "*", PellorCoreUtils.WithoutLinks).Order(StringComparer.Ordinal).Select(folder => GetFileTree(folder)!);
        var files = Directory.GetFiles(path, "*", PellorCoreUtils.WithoutLinks).Order(StringComparer.Ordinal)
            .Select(file => new FileNode(file, false, File.GetCreationTime(file), []));
        return new(path, true, Directory.GetCreationTime(path), [.. folders, .. files]);
    }

    public static string ToString(FileNode? node, FileTreeStringStyle style)
    {
        var text = new StringBuilder();
        if (node is null) return "";
        switch (style)
        {
            case FileTreeStringStyle.Normal: AddNormal(text, node, 0); break;
            case FileTreeStringStyle.Console: AddConsole(text, node, "", isLast: true, isRoot: true); break;
            case FileTreeStringStyle.Short: AddShort(text, node); break;
        }
        return text.ToString();
    }

    /// <summary>Whether a folder holds exactly what a template in the short style names. The name of the folder itself may differ.</summary>
    public static bool CheckStructureFileNode(FileNode? node, string? template, bool ignoreRootName = true)
    {
        if (template is null)
        {
            Log.Warning("file node null");
            return false;
        }
        string[] found = Lines(ToString(node, FileTreeStringStyle.Short)), expected = Lines(template);
        if (found.Length != expected.Length)
        {
            Log.Warning($"длина оригинала {found.Length} != длине шаблона {expected.Length}");
            return false;
        }
        var difference = Enumerable.Range(0, found.Length).FirstOrDefault(i => found[i] != expected[i] && !(ignoreRootName && i == 0), -1);
        if (difference >= 0) Log.Warning($"{found[difference]} != {expected[difference]}");
        return difference < 0;

        static string[] Lines(string text) => [.. text.ReplaceLineEndings("\n").Split('\n').Where(line => !string.IsNullOrWhiteSpace(line))];
    }

    /// <summary>Deletes all files and folders, at any depth, whose names match one of the patterns.</summary>
    public static void DeleteSpecificItems(string path, IReadOnlyCollection<string> patterns, bool deleteFiles = true, bool deleteFolders = true)
    {
        if (path == "" || patterns.Count == 0)
        {
            Log.Warning("Неверные параметры для удаления");
            return;
        }
        if (!Directory.Exists(path))
        {
            Log.Error($"Директория не существует: {path}");
            return;
        }
        var count = 0;
        foreach (var pattern in patterns)
        {
            if (deleteFiles) count += Directory.GetFiles(path, pattern, PellorCoreUtils.AllWithoutLinks).Count(TryDeleteFile);
            if (deleteFolders) count += Directory.GetDirectories(path, pattern, PellorCoreUtils.AllWithoutLinks).Count(TryDeleteDirectory);
        }
        Log.Info($"Очистка завершена. Удалено объектов: {count}");
    }

    /// <summary>False also when there is none.</summary>
    public static bool TryDeleteFile(string path) => File.Exists(path) && TryDelete(path, File.Delete, "Файл удалён", "Ошибка при удалении файла");

    public static bool TryDeleteDirectory(string path) =>
        Directory.Exists(path) && TryDelete(path, static folder => Directory.Delete(folder, recursive: true), "Директория удалена", "Ошибка при удалении директории");

    static bool TryDelete(string path, Action<string> delete, string done, string failed)
    {
        try
        {
            delete(path);
            Log.Info($"{done}: {path}");
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{failed} {path}: {e.Message}");
            return false;
        }
    }

    static void AddNormal(StringBuilder text, FileNode node, int level)
    {
        text.Append(EmSpace, level).Append(node.IsFolder ? "↳ " : $"{EmSpace}→ ").Append($" {node.Name} [{node.CreationTime:dd.MM.yyyy HH:mm:ss}]\n");
        foreach (var child in node.Children) AddNormal(text, child, level + 1);
    }

    static void AddConsole(StringBuilder text, FileNode node, string indent, bool isLast, bool isRoot = false)
    {
        if (!isRoot) text.Append(indent).Append(isLast ? "└──" : "├──");
        text.AppendLine($"{node.Name} [{node.CreationTime:dd.MM.yyyy HH:mm:ss}]");
        foreach (var child in node.Children) AddConsole(text, child, indent + (isLast ? "    " : "│   "), child == node.Children[^1]);
    }

    static void AddShort(StringBuilder text, FileNode node)
    {
        text.AppendLine(node.Name);
        foreach (var child in node.Children) AddShort(text, child);
    }
}
