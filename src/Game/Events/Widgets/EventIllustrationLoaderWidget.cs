/*
 * Shows a placeholder until the loader delivers an event's picture, then puts the picture in and
 * hides the placeholder. Create builds the node with both children; LoadIllustration may be called
 * repeatedly, and one token source at a time stands for the current request.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>Shows a picture of the collection as its event does. It keeps asking for it until it has come.</summary>
public sealed class EventIllustrationLoaderWidget : UiComponent
{
    [Wired] internal Shape m_illustrationImage = null!;
    [Wired] internal Node m_loadingObject = null!;
    internal float m_loadDelay = 5;
    CancellationTokenSource? m_loading;

    [Inject] IEventPictureLoaderCore Loader { get; set; } = null!;

    public static Node Create(UiRect rect, float corner, out EventIllustrationLoaderWidget widget)
    {
        widget = new() { m_loadingObject = Kit.Box(UiRect.Fill(), Kit.Track, corner, Kit.Icon("picture", UiRect.Box(120, 120), Kit.IdleText)) };
        return new("Illustration", rect: rect)
        {
            widget,
            (widget.m_illustrationImage = new Shape { Corners = corner, RaycastTarget = false }),
            widget.m_loadingObject,
        };
    }

    public void LoadIllustration(string eventName, string illustrationName)
    {
        // The earlier request is cancelled first, so that its picture doesn't replace the newer
        // one.
        DeInitialize();
        m_loadingObject.ActiveSelf = true;
        Load(eventName, illustrationName, (m_loading = new()).Token).Forget();
    }

    /// <summary>
    /// Does nothing before the first load, and may be called twice.
    /// </summary>
    public void DeInitialize() => m_loading?.Cancel();

    protected override void OnDestroyed() => DeInitialize();

    /// <summary>
    /// Both assignments wait for the await; if it throws on cancellation, the picture and the
    /// placeholder stay as they were.
    /// </summary>
    async Task Load(string eventName, string illustrationName, CancellationToken token) =>
        (m_illustrationImage.Sprite, m_loadingObject.ActiveSelf) = (await Loader.WaitForPicture(eventName, illustrationName, m_loadDelay, token), false);
}
