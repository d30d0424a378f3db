using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>The last panel of an event. Showing it finishes the event.</summary>
public abstract class BaseEventFinishPanel : AbstractEventPanel
{
    [Wired] internal UIButtonWidget m_okButton = null!, m_closeButton = null!;
    internal Glyphora? m_titleText;
    internal string m_titleTextLocalizationKeyId = "title_key_1";

    [Inject] PopupStackManager Popups { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        OnClick(m_okButton, OnCloseClick);
        OnClick(m_closeButton, OnCloseClick);
        m_titleText?.SetText(Terms.Translate(Events.GetLocalizationKey(EventName, m_titleTextLocalizationKeyId)));
        InitializePanel();
        Popups.RemovePopupFromStack(PanelId);
    }

    protected virtual void InitializePanel() => FinishEvent(sendCompletedEvent: true);
    protected virtual void OnCloseClick() => OnClosePanel(EStackablePanelCloseAction.Close);
}
