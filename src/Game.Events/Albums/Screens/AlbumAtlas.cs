using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Albums;

/// <summary>The pictures of cards, or of categories, for as long as a screen shows them.</summary>
sealed class AlbumAtlas(IAddressablesLoadingService content, string atlasId) : IDisposable
{
    Task<SpriteAtlas?>? m_loading;

    /// <summary>Those without a picture go on waiting for one. A load that has failed is tried again the next time.</summary>
    public async Task Bind(IEnumerable<AlbumPageItem> items)
    {
        var waiting = items.ToArray();
        if (m_loading is null or { IsCompletedSuccessfully: true, Result: null }) m_loading = content.LoadAsset<SpriteAtlas>(atlasId);
        if (await m_loading is not { } atlas) return;
        foreach (var item in waiting.Where(item => !item.IsDestroyed))
        {
            if (atlas.GetSprite(item.ItemId) is { } sprite) item.SetIcon(sprite);
            else ProjectDebug.SendCrashlytics($"Can't bind sprite to widget. Atlas {atlasId} doesn't contain sprite with id {item.ItemId}");
        }
    }

    public void Dispose()
    {
        if (m_loading is not (null or { IsCompletedSuccessfully: true, Result: null })) content.ReleaseAsset(atlasId);
        m_loading = null;
    }
}
