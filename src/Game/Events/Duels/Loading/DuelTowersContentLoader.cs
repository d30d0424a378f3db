using Newtonsoft.Json;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

/// <summary>Fetches what a run needs, the towers and the portraits of their opponents, and keeps trying until both are there.</summary>
public sealed class DuelTowersContentLoader(
    IAddressablesLoadingService content, DuelTowersRemoteEventLevelsLoader levels, DuelTowersDataProvider dataProvider) : ILateDisposable
{
    public const string AtlasKey = "duels_atlas", VisualDataKey = "duels_visual_data";
    const float LoadRetryCooldown = 10;

    readonly ReactiveProperty<bool> m_isContentLoaded = new();
    readonly Subject<bool> m_contentLoaded = new();

    /// <summary>Null while nothing is being fetched.</summary>
    CancellationTokenSource? m_loading;

    Task? m_artLoading;
    SpriteAtlas? m_spriteAtlas;
    DuelTowersBotIconsContainer? m_iconsVisualData;

    public ReadOnlyReactiveProperty<bool> IsContentLoadedReactiveProperty => m_isContentLoaded;

    /// <summary>Comes each time that what was asked for has arrived.</summary>
    public Observable<bool> ContentLoadedCommand => m_contentLoaded;

    /// <summary>What is there belongs to the run that is meant now.</summary>
    public bool IsReady => m_isContentLoaded.Value && levels.IsBundleLoaded();

    bool HasArt => m_spriteAtlas is not null && m_iconsVisualData is not null;

    public void TryLoadContent()
    {
        if (m_loading is null) Load(m_loading = new()).Forget();
    }

    /// <summary>Null when it can't be had now.</summary>
    public async Task<Sprite?> TryLoadIcon(string iconId, CancellationToken token)
    {
        await LoadArt().WaitAsync(token);
        return m_spriteAtlas?.GetSprite(iconId);
    }

    /// <inheritdoc cref="TryLoadIcon"/>
    public async Task<DuelTowersBotIconsVisualData?> TryLoadVisualData(string iconId, CancellationToken token)
    {
        await LoadArt().WaitAsync(token);
        return m_iconsVisualData?.GetVisualData(iconId);
    }

    public void ClearLoadedBundle()
    {
        levels.ClearCachedBundle();
        m_isContentLoaded.Value = false;
    }

    /// <summary>The run is over.</summary>
    /// <param name="releaseAddressableContent">The portraits go too, which the next run could use.</param>
    public void ReleaseAllAssets(bool releaseAddressableContent)
    {
        StopLoading();
        if (releaseAddressableContent) Log.Try(ReleaseArt);
        Log.Try(levels.RemoveCurrentBundle);
        m_isContentLoaded.Value = false;
    }

    public void LateDispose() => StopLoading();

    void StopLoading()
    {
        m_loading?.Cancel();
        m_loading = null;
    }

    async Task Load(CancellationTokenSource run)
    {
        try
        {
            while (!await LoadOnce(run.Token)) await Wait.Seconds(LoadRetryCooldown, run.Token);
        }
        finally
        {
            if (m_loading == run) m_loading = null;
        }
        m_isContentLoaded.Value = true;
        m_contentLoaded.OnNext(true);
    }

    async Task<bool> LoadOnce(CancellationToken token)
    {
        var towers = levels.TryLoadBundle("auto", token);
        await Task.WhenAll(towers, LoadArt()).WaitAsync(token);
        return await towers && HasArt;
    }

    /// <summary>All who ask meanwhile wait for the same attempt.</summary>
    Task LoadArt() => HasArt ? Task.CompletedTask : m_artLoading is { IsCompleted: false } ? m_artLoading : m_artLoading = FetchArt();

    async Task FetchArt()
    {
        try
        {
            if (!await content.PreloadContent(dataProvider.LoaderData.CatalogId, dataProvider.LoaderData.CatalogLabel)) return;
            m_spriteAtlas ??= await content.LoadAsset<SpriteAtlas>(AtlasKey);
            if (await content.LoadAsset<string>(VisualDataKey) is not { } json) return;
            content.ReleaseAsset(VisualDataKey);
            m_iconsVisualData = DuelTowersBotIconsContainer.Read(json);
        }
        catch (JsonException e)
        {
            ProjectDebug.SendCrashlytics($"{DuelTowersConstants.LogFormat}. {e.Message}");
        }
    }

    void ReleaseArt()
    {
        (m_spriteAtlas, m_iconsVisualData) = (null, null);
        content.ReleaseAsset(AtlasKey);
        content.CleanCache(dataProvider.LoaderData.CatalogLabel);
        content.RemoveCatalog(dataProvider.LoaderData.CatalogId);
    }
}
