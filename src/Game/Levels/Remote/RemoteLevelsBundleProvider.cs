using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

/// <summary>The bundles of the main catalogue, by their ids.</summary>
public sealed class RemoteLevelsBundleProvider(User user)
{
    readonly OrderedDictionary<string, RemoteLevelsBundle> m_levelsBundles = [];

    /// <summary>The levels of the bundle that the player is at.</summary>
    public List<LevelData> Levels => m_levelsBundles.GetValueOrDefault(user.Data.LevelsData.CurrentLevelsBundle.Value)?.Levels ?? [];
    public List<string> BundlesId => [.. m_levelsBundles.Keys];
    public IReadOnlyDictionary<string, RemoteLevelsBundle> GetBundles => m_levelsBundles;

    /// <exception cref="InvalidOperationException">Two bundles have one id.</exception>
    public void Init(IEnumerable<RemoteLevelsBundle> bundles)
    {
        foreach (var bundle in bundles)
            if (!m_levelsBundles.TryAdd(bundle.BundleId, bundle)) throw new InvalidOperationException($"$Bundle with id {bundle.BundleId} already exist!");
    }
}
