using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>The levels of an event that come in one file.</summary>
public interface ISingleBundleLevelsLoader
{
    bool IsBundleLoaded();
    Task<bool> TryLoadBundle(string loadTrigger, CancellationToken token = default);
    void ClearCachedBundle();
    void RemoveCurrentBundle();
}

/// <summary>Has an event's levels fetched, and its pictures with their colours, and keeps at it until both are there.</summary>
public abstract class BaseEventContentLoader(
    IAddressablesLoadingService assets, ISingleBundleLevelsLoader levels, string atlasKey, string visualDataKey, string logFormat) : ILateDisposable
{
    const float LoadRetryCooldown = 10;

    readonly ReactiveProperty<bool> m_isLoaded = new();
    readonly Subject<bool> m_contentLoaded = new();
    readonly CancellationTokenSource m_life = new();
    CancellationTokenSource? m_loading;
    Task<bool>? m_download;
    SpriteAtlas? m_spriteAtlas;
    bool m_hasVisualData;

    public ReadOnlyReactiveProperty<bool> IsContentLoadedReactiveProperty => m_isLoaded;

    /// <summary>Comes each time that what was asked for has arrived.</summary>
    public Observable<bool> ContentLoadedCommand => m_contentLoaded;

    /// <summary>What is there belongs to the run that is meant now.</summary>
    public bool IsReady => m_isLoaded.Value && levels.IsBundleLoaded();

    protected abstract (string Id, string Label) Catalog { get; }

    public void LateDispose() => m_life.Cancel();

    public void TryLoadContent()
    {
        if (m_loading is null) Load(m_loading = CancellationTokenSource.CreateLinkedTokenSource(m_life.Token)).Forget();
    }

    /// <summary>Null for a picture that can't be had now.</summary>
    public async Task<Sprite?> TryLoadIcon(string iconId, CancellationToken token) =>
        await TryLoadAddressableContent().WaitAsync(token) ? m_spriteAtlas?.GetSprite(iconId) : null;

    /// <summary>The levels are to be read anew.</summary>
    public void ClearLoadedBundle()
    {
        m_loading?.Cancel();
        m_loading = null;
        levels.ClearCachedBundle();
        m_isLoaded.Value = false;
    }

    /// <summary>Deletes the levels from the device, and the pictures too if told so.</summary>
    public void ReleaseAllAssets(bool releaseAddressableContent)
    {
        if (releaseAddressableContent) Log.Try(ReleaseAddressableContent);
        Log.Try(levels.RemoveCurrentBundle);
        ClearLoadedBundle();
    }

    protected abstract void ReadVisualData(string json);

    /// <summary>All who ask share one download. One that has failed is begun anew.</summary>
    protected Task<bool> TryLoadAddressableContent() =>
        m_download is { IsCompleted: false } or { IsCompletedSuccessfully: true, Result: true } ? m_download : m_download = Download(m_life.Token);

    /// <summary>Pictures do without their colours. These are then asked for again whenever somebody wants them.</summary>
    protected async Task<bool> TryLoadVisualData(CancellationToken token) =>
        await TryLoadAddressableContent().WaitAsync(token) && (m_hasVisualData || await FetchVisualData(token));

    async Task Load(CancellationTokenSource loading)
    {
        var token = loading.Token;
        try
        {
            while (!await TryLoadOnce(token)) await Wait.Seconds(LoadRetryCooldown, token);
            token.ThrowIfCancellationRequested();
            m_isLoaded.Value = true;
            m_contentLoaded.OnNext(true);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            ProjectDebug.SendCrashlytics($"{logFormat}. {e.Message}");
        }
        finally
        {
            if (m_loading == loading) m_loading = null;
            loading.Dispose();
        }
    }

    async Task<bool> TryLoadOnce(CancellationToken token)
    {
        var pictures = TryLoadAddressableContent();
        var hasLevels = levels.IsBundleLoaded() || await levels.TryLoadBundle("auto", token);
        return await pictures.WaitAsync(token) && hasLevels;
    }

    async Task<bool> Download(CancellationToken token)
    {
        if (!await assets.PreloadContent(Catalog.Id, Catalog.Label, token)) return false;

        m_spriteAtlas ??= await assets.LoadAsset<SpriteAtlas>(atlasKey, token);
        await FetchVisualData(token);
        return m_spriteAtlas is not null;
    }

    /// <summary>False when there are none now. A text that can't be read won't be better the next time.</summary>
    async Task<bool> FetchVisualData(CancellationToken token)
    {
        if (await assets.LoadAsset<string>(visualDataKey, token) is not { } json) return false;
        Log.Try(() => ReadVisualData(json));
        return m_hasVisualData = true;
    }

    void ReleaseAddressableContent()
    {
        (m_download, m_spriteAtlas, m_hasVisualData) = (null, null, false);
        assets.ReleaseAsset(visualDataKey);
        assets.ReleaseAsset(atlasKey);

        // Only the catalog knows which files are its own.
        assets.CleanCache(Catalog.Label);
        assets.RemoveCatalog(Catalog.Id);
    }
}
