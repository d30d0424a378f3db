/*
 * Shows a message over the album and borrows the buttons of the given items for as long as it is
 * open. ShowPanel moves each button under m_contentRoot, and HidePanel has to hand it back. The
 * data carries the items, the term of the message and the action that the cancel button calls.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <param name="items">What can be chosen.</param>
/// <param name="message">A term.</param>
public sealed class AlbumSpecialLayerPanelData(IReadOnlyList<AlbumPageItem> items, string message, Action onCancel) : UIPanelData
{
    public IReadOnlyList<AlbumPageItem> Items => items;
    public string Message => message;
    public Action EventCancel => onCancel;
}

/// <summary>Darkens the album, and lifts out of it what a wild card can be spent on.</summary>
public sealed class AlbumSpecialLayerPanel : UiPanelAnimated<AlbumSpecialLayerPanelData>
{
    [Wired] internal Node m_contentRoot = null!;
    [Wired] internal Glyphora m_messageText = null!;
    [Wired] internal UIButtonWidget m_cancelButton = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_messageText.SetText(Terms.Translate(Data!.Message));
        foreach (var item in Data.Items) item.SetButtonParent(m_contentRoot);
        Subscribe(m_cancelButton.EventButtonClick, _ => Data.EventCancel());
    }

    public override void HidePanel(bool hideInstant)
    {
        // Buttons go back before the base hides the panel, so none is left under its root. Without
        // data there is nothing to return, and the loop runs over an empty list.
        foreach (var item in Data?.Items ?? []) item.ResetButtonParent();
        base.HidePanel(hideInstant);
    }
}
