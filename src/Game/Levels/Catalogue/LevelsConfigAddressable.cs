namespace Zarnock.Game.Levels;

/// <summary>Where the parts of levels are: the addresses of templates, or of what their common node is set up with.</summary>
public sealed class LevelsConfigAddressable
{
    public Dictionary<string, string> Levels = [];

    /// <exception cref="KeyNotFoundException">No such part is set up.</exception>
    public string GetLevel(string id) => Levels.TryGetValue(id, out var address) ? address : throw new KeyNotFoundException($"No level is called \"{id}\".");
}
