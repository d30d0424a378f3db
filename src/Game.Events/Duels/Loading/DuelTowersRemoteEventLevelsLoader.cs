using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Duels;

/// <summary>Fetches the towers of a run, which come in one file.</summary>
public sealed class DuelTowersRemoteEventLevelsLoader : BaseRemoteLevelsLoader, ISingleBundleLevelsLoader
{
    public const string BundleId = "duel_tower_bundle";

    readonly DuelTowersLevelLoaderPathCreator m_paths;
    readonly DuelTowersStorageModel m_storage;
    readonly DuelTowersLifetimeController m_lifetime;
    IDisposable? m_activity;
    string m_cachedPath = "";

    public DuelTowersRemoteEventLevelsLoader(
        SignalBus signals, LevelsLoaderController loader, DuelTowersLevelLoaderPathCreator paths, DuelTowersStorageModel storage,
        DuelTowersLifetimeController lifetime) : base(signals, loader)
    {
        (m_paths, m_storage, m_lifetime) = (paths, storage, lifetime);
        loader.Init(paths, DuelTowersEventBundle.Read);
    }

    public override ELevelMode LevelMode => ELevelMode.DuelTowers;
    public override int Order => 0;
    public DuelTowersEventBundle? CurrentEventBundle { get; private set; }
    public bool IsLoadingInProcess { get; private set; }

    public override string GetBundleAnalyticsName() => m_paths.GetAnalyticsFileName(BundleId);

    public override void PostLoadInit() => m_activity ??= m_lifetime.IsEventActiveReactive.Subscribe(isActive =>
    {
        if (isActive) LoadInBackground();
    });

    public override void LateDispose() => m_activity?.Dispose();

    /// <summary>Reads the file if it is on the device. Another run, or another language, has another.</summary>
    public bool IsBundleLoaded()
    {
        if (!m_paths.HasPaths) return false;
        if (m_cachedPath != m_paths.GetLocalPath(BundleId)) ClearCachedBundle();
        if (CurrentEventBundle is null && LevelsLoaderController.TryGetLevelsBundleFromLocalDirectory(BundleId, out var json)) CacheLevelData(json);
        return CurrentEventBundle is not null;
    }

    public void LoadInBackground()
    {
        if (!IsLoadingInProcess) TryLoadBundle("auto").Forget();
    }

    public async Task<bool> TryLoadBundle(string loadTrigger, CancellationToken token = default)
    {
        IsLoadingInProcess = true;
        try
        {
            if (IsBundleLoaded()) return true;
            if (!m_paths.HasPaths) return false;
            var answer = await LevelsLoaderController.RequestBundle(BundleId, loadTrigger, token);
            if (answer.Result != ELevelLoaderResult.Success) return false;
            CacheLevelData(answer.LevelsData);
            OnLevelsLoaded();
            return true;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            ProjectDebug.SendCrashlytics($"{DuelTowersConstants.LogFormat}. {e.Message}");
            return false;
        }
        finally
        {
            IsLoadingInProcess = false;
        }
    }

    /// <summary>That of the next duel.</summary>
    public LevelData? GetLevelData() => CurrentEventBundle?.GetAuthorBundle(m_storage.ProgressData.CurrentBundleIndex)?.Levels is { } levels
        ? levels.ElementAtOrDefault(Math.Min(m_storage.ProgressData.CurrentLevelIndex, levels.Count - 1))
        : null;

    public async Task<LevelData?> RequestLevelData(CancellationToken token)
    {
        if (GetLevelData() is { } level) return level;
        await Wait.Until(() => !IsLoadingInProcess, token);
        await TryLoadBundle(BundleId, token);
        return GetLevelData();
    }

    public void ClearCachedBundle() => CurrentEventBundle = null;

    public void RemoveCurrentBundle()
    {
        ClearCachedBundle();
        if (m_paths.HasPaths) PellorFileSystemUtils.TryDeleteDirectory(m_paths.GetLocalFolderPath());
    }

    void CacheLevelData(string json) => (CurrentEventBundle, m_cachedPath) = (DuelTowersEventBundle.Read(json), m_paths.GetLocalPath(BundleId));
}
