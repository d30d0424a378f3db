using System.Text.Json;

namespace Zarnock.Engine.Assets;

/// <summary>The assets that came with the program, in one folder.</summary>
sealed class AssetPack(string folder) : AssetSource(ReadEntries(folder))
{
    internal override string PathOf(AssetEntry entry) => Folders.PathInside(folder, entry.File);

    internal override byte[] Read(AssetEntry entry) => Guard(folder, () => base.Read(entry));

    static AssetEntry[] ReadEntries(string folder) => Guard(folder, () => ReadCatalog(File.ReadAllBytes(Path.Combine(folder, CatalogFile))));

    /// <summary>What came with the program is there, or the program is broken: its player is told how to mend it.</summary>
    static T Guard<T>(string folder, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            throw new InvalidDataException($"The game's content in \"{folder}\" is missing or damaged: unpack the whole folder of the game anew.", e);
        }
    }
}
