namespace Zarnock.Game.Levels;

public sealed class BundleLevelMetaData
{
    /// <summary>How many levels there are, by the English name of their language.</summary>
    public Dictionary<string, int> LevelsCount { get; set; } = [];
}
