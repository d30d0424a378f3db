using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

/// <summary>Knows how many levels the campaign has in the player's language. New ones may be published at any time.</summary>
public sealed class EndlessLevelsCountProvider(
    EndlessRemoteLevelsLoader endlessRemoteLevelsLoader, EndlessStorageModel endlessStorageModel, SignalBus signalBus,
    PersistentLevelsController persistentLevelsController) : IPreLoadInit, ILateDisposable
{
    BundleLevelMetaData? m_levelMetaData;
    bool m_metaFileRequested;

    /// <summary>The number was asked for anew, and may be another.</summary>
    public event Action OnLevelCountChanged = () => { };

    public int Order => -100;

    /// <summary>The player has completed every level that there is.</summary>
    public bool IsLevelsChainEnded => endlessStorageModel.Data.CurrentLevelIndex.Value >= GetMaxLevelsCount();

    public bool IsNextBundleExists =>
        (endlessRemoteLevelsLoader.GetCurrentBundleIndex() + 1) * endlessRemoteLevelsLoader.GetLevelsCountPerBundle() < GetMaxLevelsCount();

    public bool EndlessLevelsExists => endlessRemoteLevelsLoader.IsBundleLoaded();

    public void PostLoadInit()
    {
        RequestMetafile();
        signalBus.Subscribe<LanguageChangedSignal>(RequestMetafile);
        signalBus.Subscribe<LevelCompletedSignal>(RequestMetafile);
        Terms.Changed.Add(RequestMetafile);
    }

    public void LateDispose() => Terms.Changed.Remove(RequestMetafile);

    /// <summary>0 while nothing is known.</summary>
    public int GetMaxLevelsCount()
    {
        var usesPersistentLevels = persistentLevelsController.HasPersistentLevels(endlessRemoteLevelsLoader.GetCurrentBundleIndex().ToString());
        var metaData = m_levelMetaData ?? (usesPersistentLevels ? persistentLevelsController.GetPersistentMetafile() : null);
        return metaData?.LevelsCount.GetValueOrDefault(Terms.CurrentLanguage) ?? 0;
    }

    public void RequestMetafile()
    {
        if (!m_metaFileRequested) RequestAsync().Forget();
    }

    async Task RequestAsync()
    {
        m_metaFileRequested = true;
        try
        {
            // A request that failed must not make the campaign look finished.
            m_levelMetaData = await endlessRemoteLevelsLoader.RequestMetafile() ?? m_levelMetaData;
        }
        finally
        {
            m_metaFileRequested = false;
        }
        OnLevelCountChanged();
    }
}
