namespace Zarnock.Engine.Assets;

/// <summary>Where files live, by what they are for.</summary>
public static class Folders
{
    /// <summary>Holds all that the player saved. Tests and player profiles set one of their own.</summary>
    public static string Root
    {
        get;
        set => field = Path.GetFullPath(value);
    } = DefaultRoot();

    /// <summary>What must last.</summary>
    public static string Persistent => Root;

    /// <summary>What can be fetched or made again.</summary>
    public static string Cache => Path.Combine(Root, "cache");

    /// <summary>What came with the program. Never written to.</summary>
    public static string Content { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The path of a file named from outside, which must not lead out of its folder.</summary>
    public static string PathInside(string folder, string name)
    {
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        var path = Path.GetFullPath(Path.Combine(root, name));
        // The folder itself may be written with a slash at its end: only the length tells it from what lies in it.
        return path.Length > root.Length && path.StartsWith(root, StringComparison.Ordinal)
            ? path
            : throw new ArgumentException($"\"{name}\" leads out of its folder.", nameof(name));
    }

    static string DefaultRoot()
    {
        var data = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return Path.Combine(data == "" ? AppContext.BaseDirectory : data, "Zarnock");
    }
}
