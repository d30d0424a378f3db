/*
 * Ties the preview widget to the life of the panel: the sheet is spawned after the base panel is
 * shown and disposed after its hiding has been started. The template creates both the widget and
 * the place it fills.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

public sealed class CipherSheetPreviewPanel : DefaultLevelMechanicsPreviewPanel
{
    [Wired] internal CipherSheetPreviewWidget m_previewWidget = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_previewWidget.ShowWidget();
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        m_previewWidget.HideWidget();
    }
}

sealed class CipherSheetPreviewPanelTemplate : Template<CipherSheetPreviewPanel>
{
    /// <summary>
    /// The node argument is evaluated before Build is entered, so m_previewWidget is already set
    /// when the rest of the panel is put together.
    /// </summary>
    protected override Node Build(CipherSheetPreviewPanel panel) => panel.Build("quill", Kit.Teal, "play.cipher_sheet", new Node("Place", rect: UiRect.Box(100, 110))
    {
        new Node("Sheet", rect: UiRect.Box(CipherSheetTemplate.Width, CipherSheetTemplate.Height)) { (panel.m_previewWidget = new()) },
    });
}
