/*
 * Turns the single tries of TryLoadPicture into a wait that ends only with a sprite or an
 * exception.
 */
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Events;

static class EventPictureLoaderExtensions
{
    /// <summary>Asks again and again until the picture has come.</summary>
    public static async Task<Sprite> WaitForPicture(this IEventPictureLoaderCore loader, string eventName, string pictureName, float retryDelay, CancellationToken token)
    {
        Sprite? sprite;
        while ((sprite = (await loader.TryLoadPicture(eventName, pictureName, token)).Sprite) is null) await Wait.Seconds(retryDelay, token);
        // The last load may succeed although the token was cancelled meanwhile; the caller then
        // gets the cancellation, not the sprite.
        token.ThrowIfCancellationRequested();
        return sprite;
    }
}
