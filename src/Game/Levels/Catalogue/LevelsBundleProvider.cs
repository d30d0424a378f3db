using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

public sealed class LevelsBundleProvider(User user)
{
    readonly OrderedDictionary<string, LevelsBundle> m_levelsBundles = [];

    /// <summary>The levels of the bundle that the player is at.</summary>
    public List<LevelsConfig.LevelConfig> Levels => m_levelsBundles[user.Data.LevelsData.CurrentLevelsBundle.Value].Levels;
    public IEnumerable<string> BundlesId => m_levelsBundles.Keys;

    /// <exception cref="InvalidOperationException">Two bundles have one id.</exception>
    public void Init(IEnumerable<LevelsBundle> bundles)
    {
        foreach (var bundle in bundles)
            if (!m_levelsBundles.TryAdd(bundle.BundleId, bundle)) throw new InvalidOperationException($"$Bundle with id {bundle.BundleId} already exist!");
        user.Data.LevelsData.Init(BundlesId);
        user.Save();
    }
}
