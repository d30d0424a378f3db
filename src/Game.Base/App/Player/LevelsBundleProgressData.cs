using R3;

namespace Zarnock.Game.App;

public sealed class LevelsBundleProgressData
{
    public string BundleId { get; set; } = "";
    public int CurrentLevelNumber { get; set; } = 1;
    public ReactiveProperty<int> CurrentLevelIndex { get; } = new(0);
    public ReactiveProperty<int> CurrentSubLevel { get; } = new(0);

    /// <summary>Indexes of levels; one that was completed again stands here again.</summary>
    public List<int> CompletedLevels { get; set; } = [];

    /// <summary>The level that <see cref="AttemptsCount"/> counts for.</summary>
    public int AttemptsLevelIndex { get; set; } = -1;
    public int AttemptsCount { get; set; } = 1;
    public int CustomAttemptsCount { get; set; }
    public Dictionary<string, int> LevelAttemptsCount { get; set; } = [];
}
