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

    /// <summary>Where the event is taken leave of before its goal: a term with places for how far the player came, and of how much.</summary>
    internal string m_reachedTextKey = "";
    internal Glyphora? m_reachedText;

    [Inject] PopupStackManager Popups { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        // The time may be up just as the player goes on to the next level.
        if (!ArrivalGuard.IsOver(Node)) ArrivalGuard.PutOver(Node);
        base.ShowPanel(showInstant);
        OnClick(m_okButton, OnCloseClick);
        OnClick(m_closeButton, OnCloseClick);
        m_titleText?.SetText(Terms.Translate(Events.GetLocalizationKey(EventName, m_titleTextLocalizationKeyId)));
        if (m_reachedTextKey != "" && GetEventData() is { MaxCurrency: > 0 and var goal } data && data.GetCurrentCurrencyCount() is > 0 and var reached)
            m_reachedText?.SetText(Terms.Translate(m_reachedTextKey, reached, goal));
        InitializePanel();
        Popups.RemovePopupFromStack(PanelId);
    }

    protected virtual void InitializePanel() => FinishEvent(sendCompletedEvent: true);
    protected virtual void OnCloseClick() => OnClosePanel(EStackablePanelCloseAction.Close);
}
