/*
 * Runs an offer of free hints for consent to tracking: one popup makes the promise, another pays
 * it out, and a settings row is a way into the first. The popups don't call each other. Allow
 * writes the count, the source and a flag into IdfaProjectDataModel, and the reward popup later
 * reads the count and source from there and clears all three on a claim. Steps are reported
 * through SendIdfaEvent, which needs a source other than None to send anything.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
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

    /// <summary>
    /// Lives only as long as this panel, unlike the saved UserWentToSystemSettings. Close uses it
    /// to tell a player who went to the settings and came back from one who merely dismissed the
    /// offer.
    /// </summary>
    bool m_userClickedAllowButton;

    /// <summary>
    /// Without data the source falls back to None, and then no event of this panel is sent.
    /// </summary>
    SourceShowIdfaType Source => Data?.SourceShowIdfaType ?? SourceShowIdfaType.None;

    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] IdfaDataProvider Provider { get; set; } = null!;
    [Inject] IdfaProjectDataModel Model { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // Only the cooldown popup reports that it was shown and stamps the time. An offer opened
        // from the settings row leaves that timestamp as it was.
        if (Source == SourceShowIdfaType.CooldownPopup)
        {
            Analytics.SendIdfaEvent(Source, "show");
            Model.Data.TimestampLastShowCooldownPopup = TimeExtensions.GetNowTimestamp();
            Model.Save();
        }
        // Allow stores the count from this same call with the same source, so keep the two alike,
        // or the player is promised one number and paid another.
        m_youWillGetText.SetText(Terms.Translate("You will get", Provider.GetRewardCount(Source)));
        Subscribe(m_allowButton.EventButtonClick, _ => Allow());
        Subscribe(m_closeButton.EventButtonClick, _ => Close());
    }

    void Allow()
    {
        Analytics.SendIdfaEvent(Source, "click");
        (Model.Data.RewardCount, Model.Data.SourceShowIdfaType) = (Provider.GetRewardCount(Source), Source);
        Model.Data.UserWentToSystemSettings = m_userClickedAllowButton = true;
        // The promise is saved before the system's settings open, because the game goes to the
        // background there and may be ended before the player returns.
        Model.Save();
        IdfaController.OpenSettings();
    }

    void Close()
    {
        if (Source == SourceShowIdfaType.CooldownPopup) Analytics.SendIdfaEvent(Source, "close");
        // Allow was pressed, yet no reward can be shown at closing time. After a cooldown popup
        // this follows the "close" event; after the settings row it is sent alone.
        if (m_userClickedAllowButton && !Provider.CanShowRewardPopup) Analytics.SendIdfaEvent(Source, "reward_failed");
        OnClosePanel(EStackablePanelCloseAction.Close);
    }
}

sealed class IdfaPopupPanelTemplate : Template<IdfaPopupPanel>
{
    /// <summary>
    /// The out arguments fill the fields that ShowPanel uses without a null check, so each of them
    /// has to be assigned while the tree is built.
    /// </summary>
    protected override Node Build(IdfaPopupPanel panel) => Kit.BadgePopup(panel, ShopKit.Badge("hint-free"),
        Kit.Title("tracking_offer.title"),
        Kit.Message(out panel.m_youWillGetText),
        Kit.SecondButton("tracking_offer.allow", out _).With(out panel.m_allowButton),
        ShopKit.NotNow(out panel.m_closeButton));
}

/// <summary>Hands over the hints that were promised.</summary>
public sealed class IdfaRewardPopupPanel : StackablePanel
{
    [Wired] internal UIButtonWidget m_claimButton = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal Glyphora m_textRewardCount = null!;

    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] IdfaProjectDataModel Model { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_textRewardCount.SetText(Terms.Translate("N free hints", Model.Data.RewardCount));
        // The count is copied into the reward here, so Claim can set the saved one to zero without
        // changing what the widget holds.
        m_rewardWidget.SpawnRewards([new() { RewardType = RewardType.Hint, Value = Model.Data.RewardCount }]);
        m_rewardWidget.ShowAllRewards();
        Subscribe(m_claimButton.EventButtonClick, _ => Claim());
    }

    /// <summary>The promise ends in the moment in which it is kept.</summary>
    void Claim()
    {
        // Switched off first, so that a second press during the animation can't run the claim
        // again.
        m_claimButton.Interactable = false;
        var data = Model.Data;
        // Has to come before the reset below: once the source is None, SendIdfaEvent drops the
        // event.
        Analytics.SendIdfaEvent(data.SourceShowIdfaType, "reward_granted");
        (data.RewardCount, data.SourceShowIdfaType, data.UserWentToSystemSettings) = (0, SourceShowIdfaType.None, false);
        data.TimestampLastReceivingAward = TimeExtensions.GetNowTimestamp();
        // Saved before the animation starts, so ending the game while it plays doesn't leave the
        // promise open. The panel closes only when the animation calls back.
        Model.Save();
        m_rewardWidget.PlayRewardAnimation(() => OnClosePanel(EStackablePanelCloseAction.Close));
    }
}

sealed class IdfaRewardPopupPanelTemplate : Template<IdfaRewardPopupPanel>
{
    protected override Node Build(IdfaRewardPopupPanel panel) => Kit.BadgePopup(panel, Kit.Badge("gift", Kit.Plum),
        Kit.Text("", 64, out panel.m_textRewardCount, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
        RewardTemplates.Row(UiRect.Box(100, 220), out panel.m_rewardWidget),
        Kit.MainButton("shop.take", out _).With(out panel.m_claimButton).PressedByBackKey());
}

/// <summary>The row of the settings that leads to the offer.</summary>
public sealed class IdfaSettingsWidget : SettingsLinkCategoryWidget
{
    protected override bool IsAvailable => Provider.CanShowSettingsWidget;

    [Inject] IdfaDataProvider Provider { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;

    public override void Initialize(bool fromMenu)
    {
        base.Initialize(fromMenu);
        if (IsAvailable) SetText(Terms.Translate("tracking_offer.row", Provider.GetRewardCount(SourceShowIdfaType.SettingButton)));
    }

    protected override void Open()
    {
        Analytics.SendIdfaEvent(SourceShowIdfaType.SettingButton, "click_settings");
        UIManager.HidePanel<SettingsPanel>();
        UIManager.ShowPanel<IdfaPopupPanel>(new IdfaPopupPanelData(SourceShowIdfaType.SettingButton));
    }
}

static class IdfaEvents
{
    public static void SendIdfaEvent(this IAnalytics analytics, SourceShowIdfaType source, string step)
    {
        // SettingButton with "click" gives "idfa_settings_prompt_click", and CooldownPopup with
        // "show" gives "idfa_popup_prompt_show". A new source would be counted as "popup" unless
        // it gets a case here.
        if (source != SourceShowIdfaType.None) analytics.CustomEvent($"idfa_{(source == SourceShowIdfaType.SettingButton ? "settings" : "popup")}_prompt_{step}");
    }
}
