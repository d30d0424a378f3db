using Zarnock.Engine;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

public sealed class AlbumLevelPackPreviewPanel : BaseLevelPreviewPanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Subscribe(m_closeButton.EventButtonClick, _ => InvokeHidePanel());
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        Data?.OnComplete?.Invoke();
    }
}
