using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>Shows a picture from the content server. It keeps trying while the player looks.</summary>
public sealed class CollectionPictureWidget(string eventName, string pictureName) : UiComponent
{
    const float RetryDelay = 10;

    [Wired] internal Shape m_pictureImage = null!;

    /// <summary>Once it is scrolled into view, the picture is wanted.</summary>
    [Wired] internal Node m_edge = null!;

    /// <summary>One that is not yet earned is darker.</summary>
    internal Color m_tint = Color.White;

    [Inject] IEventPictureLoaderCore PictureLoader { get; set; } = null!;

    protected override void OnStart() => new ScrollChildUtil(Node.FindAbove<ScrollRect>()!, m_edge, () => Load(DestroyToken).Forget()).StartObserve();

    async Task Load(CancellationToken token) =>
        (m_pictureImage.Sprite, m_pictureImage.Color) = (await PictureLoader.WaitForPicture(eventName, pictureName, RetryDelay, token), m_tint);
}
