/*
 * Adds a row to the settings that names the number of hints on offer and opens the offer popup
 * when pressed. The provider decides whether the row is available, and the popup is told that it
 * was opened from here, which sets its reward count and its event names.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>The row of the settings that leads to the offer.</summary>
public sealed class IdfaSettingsWidget : SettingsLinkCategoryWidget
{
    protected override bool IsAvailable => Provider.CanShowSettingsWidget;

    [Inject] IdfaDataProvider Provider { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;

    public override void Initialize(bool fromMenu)
    {
        base.Initialize(fromMenu);
        // An unavailable row gets no text, so no reward count is asked for.
        if (IsAvailable) SetText(Terms.Translate("tracking_offer.row", Provider.GetRewardCount(SourceShowIdfaType.SettingButton)));
    }

    protected override void Open()
    {
        Analytics.SendIdfaEvent(SourceShowIdfaType.SettingButton, "click_settings");
        UIManager.HidePanel<SettingsPanel>();
        UIManager.ShowPanel<IdfaPopupPanel>(new IdfaPopupPanelData(SourceShowIdfaType.SettingButton));
    }
}
