/*
 * Shows a card about a level's mechanic and closes its own panel when the card is gone. ShowPanel
 * starts Present without waiting for it; Present awaits the widget, reports completion and asks
 * for the panel to be hidden. Build must have run before that, as it creates the widget.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>Names what is special about a level, and goes by itself.</summary>
public abstract class DefaultLevelMechanicsPreviewPanel : BaseLevelPreviewPanel, IFlourish
{
    [Wired] internal LevelMechanicsPreviewPopupWidget m_popupWidget = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Data is { } data) Present(data).Forget();
    }

    public override void HidePanel(bool hideInstant)
    {
        m_popupWidget.HideWidget();
        base.HidePanel(hideInstant);
    }

    public void Finish() => m_popupWidget.HideWidget();

    async Task Present(BaseLevelPreviewPanelData data)
    {
        await m_popupWidget.ShowWidget(data.LevelData, data.ShowTrigger);
        // Reached however the card ends, be it by flying off, a tap or Finish, since they all
        // complete the same task.
        data.OnComplete?.Invoke();
        // If other data came in while the card was up, the panel now belongs to that and must stay
        // open.
        if (Data == data) InvokeHidePanel();
    }

    /// <summary>A card with a picture, a name and an explanation.</summary>
    internal Node Build(string icon, Color color, string name, Node explanation)
    {
        m_layerOrder = Kit.PopupOrder;
        var card = Kit.Card(UiRect.Box(820, 300, 0, 342), Kit.Title(name), explanation);
        explanation.GetComponent<Glyphora>()?.Padding = default;
        card.Add(new ColumnLayout { Padding = new(60, 60, 60, 140), Spacing = 16, ControlsWidth = true, ExpandsWidth = true });
        card.Add(new SizeFitter { Height = SizeFit.Preferred });
        var badge = Kit.Badge(icon, color);
        // Keeps the badge out of the column, which would otherwise line it up with the title and
        // the text.
        badge.Add(new LayoutElement { IgnoresLayout = true });
        card.Add(badge);
        m_popupWidget = new() { m_root = card.Rect!, m_canvasGroup = new(), m_skipButton = new() { Transition = ControlTransition.None } };
        card.Add(m_popupWidget.m_canvasGroup);
        // One button serves as both, so a tap and the back key end the card the same way.
        m_defaultButton = m_popupWidget.m_skipButton;
        return new Node(GetType().Name, rect: UiRect.Fill())
        {
            this,
            new MayCover("It goes before the first letter is typed."),
            new Node("Popup", rect: UiRect.Fill()) { m_popupWidget, new TouchArea(), m_defaultButton, new BackKey(m_defaultButton), card },
        };
    }
}
