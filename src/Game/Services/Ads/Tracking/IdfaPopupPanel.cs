/*
 * Shows the offer of hints for consent to tracking. Allowing stores the promised reward and its
 * source in the model and opens the system settings; the reward itself is not given here, but
 * becomes due through IdfaDataProvider once the status is Authorized. Closing reports whether that
 * happened. The template fills the wired fields that ShowPanel uses.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

public sealed class IdfaPopupPanelData(SourceShowIdfaType source) : UIPanelData
{
    public SourceShowIdfaType SourceShowIdfaType => source;
}

/// <summary>Promises hints for the consent to tracking, and leads to the system's settings, where it is given.</summary>
public sealed class IdfaPopupPanel : StackablePanelWithData<IdfaPopupPanelData>
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_allowButton = null!;
    [Wired] internal Glyphora m_youWillGetText = null!;

    bool m_userClickedAllowButton;

    /// <summary>
    /// A panel opened without data counts as None, which promises 0 hints and sends no events.
    /// </summary>
    SourceShowIdfaType Source => Data?.SourceShowIdfaType ?? SourceShowIdfaType.None;

    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] IdfaDataProvider Provider { get; set; } = null!;
    [Inject] IdfaProjectDataModel Model { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Source == SourceShowIdfaType.CooldownPopup)
        {
            Analytics.SendIdfaEvent(Source, "show");
            // The popup's cooldown runs from its showing, whatever the player then does. Opening
            // the panel from the settings leaves it untouched.
            Model.Data.TimestampLastShowCooldownPopup = TimeExtensions.GetNowTimestamp();
            Model.Save();
        }
        m_youWillGetText.SetText(Terms.Translate("You will get", Provider.GetRewardCount(Source)));
        Subscribe(m_allowButton.EventButtonClick, _ => Allow());
        Subscribe(m_closeButton.EventButtonClick, _ => Close());
    }

    void Allow()
    {
        Analytics.SendIdfaEvent(Source, "click");
        (Model.Data.RewardCount, Model.Data.SourceShowIdfaType) = (Provider.GetRewardCount(Source), Source);
        Model.Data.UserWentToSystemSettings = m_userClickedAllowButton = true;
        // Saved before leaving the game, so the promise survives if the game is ended while the
        // player is in the system settings.
        Model.Save();
        IdfaController.OpenSettings();
    }

    void Close()
    {
        if (Source == SourceShowIdfaType.CooldownPopup) Analytics.SendIdfaEvent(Source, "close");
        // Reported only after a click on allow in this panel, when the reward is still not due at
        // closing, for instance because the player came back without consenting.
        if (m_userClickedAllowButton && !Provider.CanShowRewardPopup) Analytics.SendIdfaEvent(Source, "reward_failed");
        OnClosePanel(EStackablePanelCloseAction.Close);
    }
}

sealed class IdfaPopupPanelTemplate : Template<IdfaPopupPanel>
{
    /// <summary>
    /// The out arguments assign the panel's text and buttons, so they must be built before
    /// ShowPanel subscribes to them.
    /// </summary>
    protected override Node Build(IdfaPopupPanel panel) => Kit.BadgePopup(panel, ShopKit.Badge("hint-free"),
        Kit.Title("tracking_offer.title"),
        Kit.Message(out panel.m_youWillGetText),
        Kit.SecondButton("tracking_offer.allow", out _).With(out panel.m_allowButton),
        ShopKit.NotNow(out panel.m_closeButton));
}
