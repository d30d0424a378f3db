using System.Text.Json;

namespace Zarnock.Engine.Assets;

/// <summary>The assets that came with the program, in one folder.</summary>
sealed class AssetPack(string folder) : AssetSource(ReadEntries(folder))
{
    internal override string PathOf(AssetEntry entry) => Folders.PathInside(folder, entry.File);

    static AssetEntry[] ReadEntries(string folder)
    {
        try
        {
            return ReadCatalog(File.ReadAllBytes(Path.Combine(folder, CatalogFile)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            throw new InvalidDataException($"The game's content in \"{folder}\" is missing or damaged: install the game anew, or build it with ./play.", e);
        }
    }
}
