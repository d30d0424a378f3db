/*
 * Shows the current picture above the board and opens the info panel on a tap. Initializing sets
 * the sprite, reserves room above the field and subscribes to the button; deinitializing only
 * unsubscribes.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>The picture above the board. A tap shows it large.</summary>
public sealed class PictureCluesGameplayWidget : FadingGamePanelElement
{
    [Wired] internal Shape m_pictureCluesImage = null!;
    [Wired] internal Button m_infoButton = null!;

    [Inject] PictureCluesBundleLoaderController BundleLoader { get; set; } = null!;
    [Inject] BaseFieldController FieldController { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    public override void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel)
    {
        // Drops an earlier subscription first, so that initializing twice still opens the panel
        // once per tap. Removing a handler that is not there does nothing.
        DeInitializeGamePanelElement();
        m_pictureCluesImage.Sprite = BundleLoader.GetCurrentSprite();
        FieldController.SetTopPadding(this, Rect.Height);
        m_infoButton.Clicked += OnOpenInfo;
    }

    public override void DeInitializeGamePanelElement() => m_infoButton.Clicked -= OnOpenInfo;

    void OnOpenInfo() => UIManager.ShowPanel<PictureCluesInfoPanel>();
}
