/*
 * Fills the settings with months that can be read from the device. LoadBundles empties them, goes
 * through the months up to today, requests a missing one only if the saves hold a trace of it, and
 * then tries the current month. It runs at the first PostLoadInit and at each
 * LanguageChangedSignal.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

/// <summary>At the start, and again in another language: reads the months that are on the device, and fetches those that the player has begun.</summary>
public sealed class MonthlyEventBundlesInitializer(
    MonthlyRemoteLevelsLoader levelsLoader, MonthlyRemoteLevelsLoaderManager loaderManager, MonthlyEventLevelsConfig config, SignalBus signalBus,
    MonthlyCurrentBundleLoader currentBundleLoader, LevelsSaveStorageModel levelsSaveStorageModel, MonthlyDateTimeProvider dateTimeProvider)
    : IPreLoadInit, IInitializable, ILateDisposable
{
    bool m_isInitialized;

    public int Order => 0;

    public void Initialize() => signalBus.Subscribe<LanguageChangedSignal>(LoadBundles);

    public void PostLoadInit()
    {
        // Further calls load nothing; after this only a change of language does.
        if (!m_isInitialized) LoadBundles();
        m_isInitialized = true;
    }

    public void LateDispose() => config.Clear();

    void LoadBundles()
    {
        config.Clear();
        // Without metadata the list is empty, and no month is read or requested here.
        foreach (var month in config.MonthlyEventMetaData?.GetMonthsUntil(dateTimeProvider.GetCurrentDateTime()) ?? [])
            if (levelsLoader.LoadBundleFromLocalDirectory(month.ToFileKey()) is null && IsTouched(month)) loaderManager.LoadBundle(month.ToFileKey());
        // Comes after the loop, so that a month just read from the device need not be requested.
        currentBundleLoader.TryLoadCurrentBundle();
    }

    bool IsTouched(DateTime month)
    {
        var (saves, prefix, fileKey) = (levelsSaveStorageModel.Data, month.ToLevelPrefix(), month.ToFileKey());
        // One saved level, completed level or completed bundle is enough. Completed bundles are
        // also compared by file key, since their ids may begin with either form.
        return saves.SaveLevelsData.Keys.Concat(saves.CompletedLevelsIdList).Concat(saves.CompletedBundlesIdList).Any(id => id.StartsWith(prefix, StringComparison.Ordinal))
            || saves.CompletedBundlesIdList.Exists(id => id.StartsWith(fileKey, StringComparison.Ordinal));
    }
}
