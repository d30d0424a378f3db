using MemoryPack;

namespace Zarnock.Game.App;

/// <summary>What the player chose to read, and what the game knew of its languages. They go by their English names.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class LocalizationStorage
{
    /// <summary>Empty until a language was chosen.</summary>
    [MemoryPackOrder(0)] public string SavedLanguage { get; set; } = "";

    /// <summary>The one to which the saved levels belong.</summary>
    [MemoryPackOrder(1)] public string LastLanguage { get; set; } = "English";
    [MemoryPackOrder(2)] public List<string> LastAvailableLanguages { get; set; } = [];
    [MemoryPackOrder(3)] public Dictionary<string, string> LastLocalizationVersionDictionary { get; set; } = [];
}
