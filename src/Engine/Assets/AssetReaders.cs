using System.Text;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Sound;

namespace Zarnock.Engine.Assets;

/// <summary>How the content of a file becomes an asset of a type.</summary>
public static class AssetReaders
{
    sealed record Reader(string Kind, Func<AssetEntry, Func<object?>> Read);

    static readonly Dictionary<Type, Reader> s_readers = new()
    {
        [typeof(byte[])] = OfContent("", (_, content) => () => content),
        [typeof(string)] = OfContent("text", (_, content) => () => Encoding.UTF8.GetString(content)),
        [typeof(SpriteAtlas)] = OfContent("atlas", (entry, content) => SpriteAtlasFile.Read(entry.Address, content)),
        [typeof(AudioClip)] = OfContent("sound", (entry, content) =>
        {
            var clip = SoundFile.Read(entry.Address, content, entry.FilePath);
            return () => clip;
        }),
        [typeof(Sprite)] = new("sprite", entry => () => Resources.Load<SpriteAtlas>(entry.Atlas)?.GetSprite(entry.Address)),
    };

    /// <summary>
    /// Teaches assets of a type. <paramref name="read"/> runs on any thread and returns what is left to do on the main thread.
    /// </summary>
    public static void Add<T>(string kind, Func<AssetEntry, byte[], Func<T?>> read) where T : class =>
        s_readers[typeof(T)] = OfContent(kind, (entry, content) => read(entry, content));

    /// <summary>Teaches assets that open their file themselves, once they need what is in it.</summary>
    public static void Add<T>(string kind, Func<AssetEntry, T?> make) where T : class =>
        s_readers[typeof(T)] = new(kind, entry => () => make(entry));

    static Reader OfContent(string kind, Func<AssetEntry, byte[], Func<object?>> read) => new(kind, entry => read(entry, entry.Source.Read(entry)));

    /// <summary>The kind of file that holds assets of a type; "" where any will do. A class that nobody taught is read from settings.</summary>
    internal static string KindOf(Type type) => s_readers.TryGetValue(type, out var reader) ? reader.Kind : "settings";

    internal static Func<object?> Read(Type type, AssetEntry entry)
    {
        if (s_readers.TryGetValue(type, out var reader)) return reader.Read(entry);
        var content = entry.Source.Read(entry);
        return () =>
        {
            var asset = SettingsReader.Read(type, content, entry.File);
            (asset as DataAsset)?.Enable();
            return asset;
        };
    }
}
