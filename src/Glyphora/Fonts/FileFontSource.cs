namespace Halvane;

/// <summary>A font file read in place. A file that changes gets a new identity.</summary>
public sealed class FileFontSource : FontSource
{
    static readonly Lock sourcesGate = new();
    static Dictionary<string, WeakReference<FileFontSource>> sources = new(StringComparer.Ordinal);

    readonly MappedFontBacking backing;

    FileFontSource(string fullPath)
    {
        var file = new FileInfo(fullPath);
        if (file.Length is < 1 or > int.MaxValue) throw new InvalidDataException($"Font file '{fullPath}' has an unsupported length.");
        FilePath = fullPath;
        Length = (int)file.Length;
        Identity = $"file:{fullPath}|{Length:X8}|{file.LastWriteTimeUtc.Ticks:X16}";
        backing = new MappedFontBacking(fullPath, Length);
    }

    public string FilePath { get; }
    public override string Identity { get; }
    public override int Length { get; }
    public override long OwnedByteCount => 0;
    public override FontBackingLease Open() => backing.Open();

    /// <summary>The source of a file, the same one for as long as the file stays as it is and somebody uses it.</summary>
    public static FileFontSource OpenFile(string path)
    {
        var opened = new FileFontSource(GetFullPath(path));
        lock (sourcesGate)
        {
            if (sources.TryGetValue(opened.Identity, out var known) && known.TryGetTarget(out var live))
            {
                opened.backing.DisposeUnused();
                return live;
            }
            sources[opened.Identity] = new(opened);
            return opened;
        }
    }

    /// <summary>Takes over a file that nobody else needs: its name goes at once, its bytes with the source.</summary>
    public static FileFontSource OpenEphemeral(string path)
    {
        var source = new FileFontSource(GetFullPath(path));
        try
        {
            File.Delete(source.FilePath);
            return File.Exists(source.FilePath)
                ? throw new IOException($"Unable to remove ephemeral font file '{source.FilePath}'.")
                : source;
        }
        catch
        {
            source.backing.DisposeUnused();
            throw;
        }
    }

    internal static void ResetRegistry()
    {
        lock (sourcesGate) sources = new(StringComparer.Ordinal);
    }

    static string GetFullPath(string path) =>
        string.IsNullOrWhiteSpace(path) ? throw new ArgumentException("Font file path is empty.", nameof(path)) : Path.GetFullPath(path);
}
