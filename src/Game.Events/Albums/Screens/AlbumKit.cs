using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Albums;

/// <summary>What the screens of the album have in common.</summary>
static class AlbumKit
{
    /// <summary>How full the album is, and how near the next wild card.</summary>
    public static Node Bars(UiRect rect, out AlbumProgressBarWidget cards, out AlbumWildCardProgressWidget wildCard) => Kit.Card(rect,
        (cards = new()).Build(UiRect.Row(110, -26, left: 44, right: 50)),
        (wildCard = new()).BuildWithButton(UiRect.Row(110, 26, 0, left: 44, right: 50)));

    /// <summary>Three of the envelopes that cards come in.</summary>
    public static Node Envelopes() => EventKit.Stage(UiRect.Box(100, 380),
        Envelope(2, -210, -20, 12), Envelope(3, 210, -20, -12), Envelope(5, 0, 10, 0));

    static Node Envelope(int rarity, float x, float y, float angle)
    {
        var envelope = Kit.Icon($"album-pack-{rarity}", UiRect.Box(320, 240, x, y), Color.White);
        envelope.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(angle));
        return envelope;
    }
}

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
