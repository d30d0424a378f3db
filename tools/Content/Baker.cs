using Zarnock.Engine.Assets;

namespace Zarnock.Tools.Content;

/// <summary>Knows one kind of source: the files of one folder of the content.</summary>
abstract class Baker(string folder, string pattern)
{
    /// <summary>All but that of fonts, which needs their packages. The campaign's comes first. Those of events lie beside their events.</summary>
    public static IReadOnlyList<Baker> All { get; } =
    [
        .. from type in typeof(Baker).Assembly.GetTypes()
           where type is { IsAbstract: false } && type.IsSubclassOf(typeof(Baker)) && type.GetConstructor([]) is not null
           orderby type != typeof(LevelBaker), type.Name
           select (Baker)Activator.CreateInstance(type)!,
    ];

    public string Folder => folder;

    /// <summary>The list of the calendar that it bakes itself, having more to say of each run than its dates.</summary>
    public virtual string? CalendarList => null;

    /// <summary>Splits the files into pieces that are baked by themselves.</summary>
    public abstract IEnumerable<Job> Plan(IReadOnlyList<string> files);

    /// <summary>Its sayings, and what their levels ask of a player. Without a plan they grow harder as the campaign does.</summary>
    public virtual IEnumerable<(string File, LevelPlan? Plan)> FindSayings(IReadOnlyList<string> files) => [];

    /// <summary>Looks at what can only be told once everything is baked.</summary>
    public virtual void Check(IReadOnlyList<string> files) { }

    public IReadOnlyList<string> Find(string source)
    {
        var path = Path.Combine(source, folder);
        return Directory.Exists(path) ? [.. Directory.EnumerateFiles(path, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal)] : [];
    }

    /// <summary>One asset that is its file, named like it.</summary>
    protected static Job Single(string kind, string file, Func<byte[]> make, string? extension = null)
    {
        var address = Path.GetFileNameWithoutExtension(file);
        var path = $"{kind}/{address}{extension ?? Path.GetExtension(file)}";
        return new(path, [file], () => [new(new AssetEntry { Address = address, Kind = kind, File = path }, make())]);
    }
}
