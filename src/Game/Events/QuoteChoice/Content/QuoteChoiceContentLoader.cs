/*
 * Loads two things side by side: the addressable pictures with their icon data, and the bundle of
 * levels. TryLoadContent starts a loop that tries again every 10 seconds until both are there,
 * then raises the flag and the command. TryLoadIcon and TryLoadVisualData wait for the same
 * picture download, but need no levels and make no second attempt. ClearLoadedBundle stops the
 * loop and lowers the flag; LateDispose cancels m_life, from which the loop and the download take
 * their tokens.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Flow.Palettes;

namespace Zarnock.Game.Events;

/// <summary>Has the sayings and the pictures of the themes fetched, and keeps at it until both are there.</summary>
public sealed class QuoteChoiceContentLoader(
    IAddressablesLoadingService assets, QuoteChoiceRemoteEventLevelsLoader levels, QuoteChoiceRemoteConfig config) : ILateDisposable
{
    public const string AtlasKey = "atlas", VisualDataKey = "visual_data";
    const float LoadRetryCooldown = 10;

    readonly ReactiveProperty<bool> m_isLoaded = new();
    readonly Subject<bool> m_contentLoaded = new();
    readonly CancellationTokenSource m_life = new();
    /// <summary>
    /// Set while a loop is running, which keeps TryLoadContent from starting a second one.
    /// </summary>
    CancellationTokenSource? m_loading;
    Task<bool>? m_download;
    SpriteAtlas? m_spriteAtlas;
    List<QuoteChoiceIconsVisualData>? m_iconsVisualData;

    public ReadOnlyReactiveProperty<bool> IsContentLoadedReactiveProperty => m_isLoaded;
    public Observable<bool> ContentLoadedCommand => m_contentLoaded;

    public void LateDispose() => m_life.Cancel();

    public void TryLoadContent()
    {
        // The field is assigned before Load runs, so Load can clear it even if it ends without
        // ever waiting. A call after a finished load goes through the loop again and fires the
        // command again.
        if (m_loading is null) Load(m_loading = CancellationTokenSource.CreateLinkedTokenSource(m_life.Token)).Forget();
    }

    /// <summary>Null for a picture that can't be had now.</summary>
    public async Task<Sprite?> TryLoadIcon(string iconId, CancellationToken token) =>
        await TryLoadAddressableContent().WaitAsync(token) ? m_spriteAtlas?.GetSprite(iconId) : null;

    public async Task<QuoteChoiceIconsVisualData?> TryLoadVisualData(string iconId, CancellationToken token) =>
        await TryLoadAddressableContent().WaitAsync(token) ? m_iconsVisualData?.Find(data => data.IconId == iconId) : null;

    /// <summary>The sayings are to be read anew.</summary>
    public void ClearLoadedBundle()
    {
        m_loading?.Cancel();
        // Cleared here and not left to the cancelled loop, so that TryLoadContent can start a new
        // one at once.
        m_loading = null;
        levels.ClearCachedBundle();
        m_isLoaded.Value = false;
    }

    /// <summary>Deletes the sayings from the device, and the pictures too if told so.</summary>
    public void ReleaseAllAssets(bool releaseAddressableContent)
    {
        if (releaseAddressableContent) Log.Try(ReleaseAddressableContent);
        Log.Try(levels.RemoveCurrentBundle);
        ClearLoadedBundle();
    }

    async Task Load(CancellationTokenSource loading)
    {
        var token = loading.Token;
        try
        {
            while (!await TryLoadOnce(token)) await Wait.Seconds(LoadRetryCooldown, token);
            // The last attempt may succeed without noticing a cancel. Without this check it would
            // raise the flag again after ClearLoadedBundle has lowered it.
            token.ThrowIfCancellationRequested();
            m_isLoaded.Value = true;
            m_contentLoaded.OnNext(true);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // An exception ends the loop, unlike an attempt that returns false; loading goes on
            // only when TryLoadContent is called again.
            ProjectDebug.SendCrashlytics($"{QuoteChoiceConstants.LogFormat}. {e.Message}");
        }
        finally
        {
            // After ClearLoadedBundle the field may already belong to a newer loop, which must not
            // be forgotten here.
            if (m_loading == loading) m_loading = null;
            loading.Dispose();
        }
    }

    async Task<bool> TryLoadOnce(CancellationToken token)
    {
        // Started before the levels, so that both load at the same time. The token given to
        // WaitAsync ends only the waiting; the shared download goes on for the others who ask.
        var pictures = TryLoadAddressableContent();
        var hasSayings = levels.IsBundleLoaded() || await levels.TryLoadBundle("auto", token);
        return await pictures.WaitAsync(token) && hasSayings;
    }

    /// <summary>All who ask share one download. One that has failed is begun anew.</summary>
    Task<bool> TryLoadAddressableContent() =>
        m_download is { IsCompleted: false } or { IsCompletedSuccessfully: true, Result: true } ? m_download : m_download = Download(m_life.Token);

    async Task<bool> Download(CancellationToken token)
    {
        if (!await assets.PreloadContent(config.LoaderData.CatalogId, config.LoaderData.CatalogLabel, token)) return false;

        m_spriteAtlas ??= await assets.LoadAsset<SpriteAtlas>(AtlasKey, token);
        if (m_iconsVisualData is null && await assets.LoadAsset<string>(VisualDataKey, token) is { } json)
            Log.Try(() => m_iconsVisualData = PaletteJson.Read<List<QuoteChoiceIconsVisualData>>(json));
        // The atlas alone decides. When the icon data is missing the download still counts as
        // done, and TryLoadVisualData gives null.
        return m_spriteAtlas is not null;
    }

    void ReleaseAddressableContent()
    {
        (m_download, m_spriteAtlas, m_iconsVisualData) = (null, null, null);
        assets.ReleaseAsset(VisualDataKey);
        assets.ReleaseAsset(AtlasKey);

        // Only the catalog knows which files are its own.
        assets.CleanCache(config.LoaderData.CatalogLabel);
        assets.RemoveCatalog(config.LoaderData.CatalogId);
    }
}
