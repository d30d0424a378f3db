using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Shared;

/// <summary>Where the one file of an event lies. Each run, and each language, has another.</summary>
public interface IBundlePaths : ILevelLoaderPathCreator
{
    /// <summary>False between runs of an event that has no file then.</summary>
    bool HasPaths { get; }

    /// <summary>Holds the run's files in all languages.</summary>
    string GetLocalFolderPath();
}

/// <summary>Brings the levels of an event that come in one file: from the device, or else from the content server.</summary>
public abstract class BundleLoader<T> : BaseRemoteLevelsLoader, ISingleBundleLevelsLoader where T : class
{
    readonly IBundlePaths m_paths;
    readonly BaseEventLifetimeController m_lifetime;
    readonly string m_bundleId;
    readonly Func<string, T> m_read;
    IDisposable? m_activity;
    string m_cachedPath = "";

    /// <param name="read">Throws for a file that can't be played: it is fetched anew.</param>
    protected BundleLoader(
        SignalBus signals, LevelsLoaderController loader, IBundlePaths paths, BaseEventLifetimeController lifetime, string bundleId, Func<string, T> read)
        : base(signals, loader)
    {
        (m_paths, m_lifetime, m_bundleId, m_read) = (paths, lifetime, bundleId, read);
        loader.Init(paths, read);
    }

    public sealed override int Order => 0;

    /// <summary>Null until it is loaded.</summary>
    public T? CurrentEventBundle { get; private set; }

    public bool IsLoadingInProcess { get; private set; }

    public sealed override string GetBundleAnalyticsName() => m_paths.GetAnalyticsFileName(m_bundleId);

    public sealed override void PostLoadInit() => m_activity ??= m_lifetime.IsEventActiveReactive.Subscribe(isActive =>
    {
        if (isActive) LoadInBackground();
    });

    public sealed override void LateDispose() => m_activity?.Dispose();

    /// <summary>Reads the file if it is on the device.</summary>
    public bool IsBundleLoaded()
    {
        if (!m_paths.HasPaths) return false;
        if (CurrentEventBundle is not null && m_cachedPath != m_paths.GetLocalPath(m_bundleId)) ClearCachedBundle();
        if (CurrentEventBundle is null && LevelsLoaderController.TryGetLevelsBundleFromLocalDirectory(m_bundleId, out var json)) Keep(json);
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
            var answer = await LevelsLoaderController.RequestBundle(m_bundleId, loadTrigger, token);
            if (answer.Result != ELevelLoaderResult.Success) return false;
            Keep(answer.LevelsData);
            OnLevelsLoaded();
            return true;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            ProjectDebug.SendCrashlytics($"[{m_bundleId}]. {e.Message}");
            return false;
        }
        finally
        {
            IsLoadingInProcess = false;
        }
    }

    public void ClearCachedBundle() => Show(null);

    public void RemoveCurrentBundle()
    {
        ClearCachedBundle();
        if (m_paths.HasPaths) PellorFileSystemUtils.TryDeleteDirectory(m_paths.GetLocalFolderPath());
    }

    /// <summary>For a player who waits for a level.</summary>
    protected async Task<bool> WaitForBundle(CancellationToken token)
    {
        await Wait.Until(() => !IsLoadingInProcess, token);
        return await TryLoadBundle(m_bundleId, token);
    }

    protected virtual void OnBundleChanged(T? bundle) { }

    void Keep(string json)
    {
        m_cachedPath = m_paths.GetLocalPath(m_bundleId);
        Show(m_read(json));
    }

    void Show(T? bundle) => OnBundleChanged(CurrentEventBundle = bundle);
}
