/*
 * Joins a root folder and a path into one location and loads the text found there. Load looks for
 * "://" in the location: with it a WebLoad takes over and is returned, without it the file is read
 * on the spot. The encoding goes both ways, the backend only to the local reader.
 */
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>A file in one of the program's folders, anywhere on the disk, or on the web.</summary>
public sealed partial class FileDocumentSource : DocumentSource
{
    [StateProperty] DocumentPathRoot root = DocumentPathRoot.PackagedAssets;

    /// <summary>Relative to the root, or the whole path for an absolute one.</summary>
    [StateProperty] string? path = "";
    [StateProperty] TextFileEncoding encoding;
    [StateProperty] FileTextBackend backend;

    public override bool IsEmpty => string.IsNullOrEmpty(path);
    public string ResolvedLocation => IsEmpty ? "" : Combine(RootLocation(root), path);
    public bool IsRemote => IsUrl(ResolvedLocation);

    /// <summary>
    /// Absolute ends in the empty root, for which Combine returns the path alone.
    /// </summary>
    public static string RootLocation(DocumentPathRoot root) => root switch
    {
        DocumentPathRoot.PackagedAssets => Folders.Content,
        DocumentPathRoot.PersistentData => Folders.Persistent,
        DocumentPathRoot.Data => AppContext.BaseDirectory,
        DocumentPathRoot.TemporaryCache => Folders.Cache,
        _ => "",
    };

    public static bool IsUrl(string? location) => location?.Contains("://", StringComparison.Ordinal) ?? false;

    public static string Combine(string? rootLocation, string? relative)
    {
        if (string.IsNullOrEmpty(rootLocation)) return relative ?? "";
        if (string.IsNullOrEmpty(relative)) return rootLocation;
        // A web root gets one slash at the join: "root/" and "\a\b.txt" give "root/a/b.txt". On
        // disk, Path.Combine drops the root if the second path is itself rooted.
        return IsUrl(rootLocation)
            ? $"{rootLocation.TrimEnd('/')}/{relative.Replace('\\', '/').TrimStart('/')}"
            : System.IO.Path.Combine(rootLocation, relative);
    }

    public override IDisposable? Load(ScanProfile? profile, Action<Rope> onLoaded)
    {
        ArgumentNullException.ThrowIfNull(onLoaded);
        var location = ResolvedLocation;
        if (location == "") throw new InvalidOperationException("FileDocumentSource has no path.");
        if (IsUrl(location)) return new WebLoad(location, profile, encoding, onLoaded);
        // The callback runs before Load returns, and a failed read throws to the caller.
        onLoaded(FileTextSource.Load(location, profile, encoding, backend));
        return null;
    }
}
