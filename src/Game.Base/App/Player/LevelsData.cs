using R3;

namespace Zarnock.Game.App;

/// <summary>How far the player is in each bundle of levels.</summary>
public sealed class LevelsData
{
    public const string DefaultLevelsBundle = "default_levels";

    IDisposable? m_subscription;

    /// <summary>The id of the bundle that is played. It always has progress.</summary>
    public ReactiveProperty<string> CurrentLevelsBundle { get; } = new(DefaultLevelsBundle);

    public Dictionary<string, LevelsBundleProgressData> BundlesProgress { get; } =
        new() { [DefaultLevelsBundle] = new() { BundleId = DefaultLevelsBundle } };

    internal LevelsBundleProgressData Current => BundlesProgress[CurrentLevelsBundle.Value];

    /// <summary>For modes whose levels are one row.</summary>
    /// <param name="number">Counted from 1.</param>
    public void CompleteLevel(string bundleId, int number)
    {
        if (!BundlesProgress.TryGetValue(bundleId, out var progress)) BundlesProgress[bundleId] = progress = new() { BundleId = bundleId };
        progress.CurrentLevelIndex.Value = number;
        progress.CompletedLevels.Add(number);
    }

    /// <summary>Makes all bundles known. From then on, going to another one begins its attempts anew.</summary>
    public void Init(IEnumerable<string> bundlesId)
    {
        foreach (var id in bundlesId) BundlesProgress.TryAdd(id, new() { BundleId = id });
        m_subscription?.Dispose();
        m_subscription = CurrentLevelsBundle.Skip(1).Subscribe(_ => (Current.AttemptsLevelIndex, Current.AttemptsCount) = (-1, 1));
    }
}
