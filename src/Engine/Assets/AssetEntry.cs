using System.Text.Json.Serialization;

namespace Zarnock.Engine.Assets;

/// <summary>One asset as a catalog lists it.</summary>
public sealed class AssetEntry
{
    /// <summary>The name by which code asks for it, unique within its kind.</summary>
    public required string Address { get; init; }

    /// <summary>What the file holds: "settings", "text", "atlas", "sprite", "sound" …</summary>
    public string Kind { get; init; } = "";

    /// <summary>32 hex digits, for references that outlive a change of the address.</summary>
    public string Id { get; init; } = "";

    public string[] Labels { get; init; } = [];

    /// <summary>Where the content is, relative to the catalog.</summary>
    public string File { get; init; } = "";

    /// <summary>Bytes of the file.</summary>
    public long Size { get; init; }

    /// <summary>The address of the atlas that holds a sprite.</summary>
    public string Atlas { get; init; } = "";

    /// <summary>The asset itself where code made it and no file holds it: a template, say.</summary>
    [JsonIgnore] public object? Object { get; init; }

    /// <summary>The file with the content, for those who read or map it themselves. It is there once the asset is at hand.</summary>
    [JsonIgnore] public string FilePath => Source.PathOf(this);

    internal AssetSource Source { get; set; } = null!;

    internal bool IsOf(Type type)
    {
        if (Object is not null) return type.IsInstanceOfType(Object);
        var kind = AssetReaders.KindOf(type);
        return kind == "" || kind == Kind;
    }

    /// <summary>Reads the content on any thread. What is returned gives the asset and belongs on the main thread.</summary>
    internal Func<object?> Read(Type type) => AssetReaders.Read(type, this);
}
