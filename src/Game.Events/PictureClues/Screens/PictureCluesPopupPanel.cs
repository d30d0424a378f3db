using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>A popup with the level's picture, large, and what it is for.</summary>
public abstract class PictureCluesPopupPanel : ClosablePanelAnimated
{
    [Wired] internal Shape m_pictureImage = null!;

    [Inject] PictureCluesBundleLoaderController BundleLoader { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_pictureImage.Sprite = BundleLoader.GetCurrentSprite();
        base.ShowPanel(showInstant);
    }
}
