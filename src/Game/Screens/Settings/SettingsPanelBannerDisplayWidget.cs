/*
 * Hides the banner when the settings are shown with an offer, and brings it back when they are
 * hidden.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Services;

namespace Zarnock.Game.Screens;

/// <summary>Takes the banner away while the settings need its place for an offer.</summary>
public sealed class SettingsPanelBannerDisplayWidget : Component
{
    bool m_isBannerHidden;

    [Inject] IdfaDataProvider IdfaDataProvider { get; set; } = null!;
    [Inject] IAdsModule AdsModule { get; set; } = null!;

    public void ShowWidget()
    {
        // The answer is kept because it may differ by the time of hiding: only a banner hidden
        // here is displayed again, and only once.
        m_isBannerHidden = IdfaDataProvider.CanShowSettingsWidget;
        if (m_isBannerHidden) AdsModule.BannerAdsModule.HideBanner();
    }

    public void HideWidget()
    {
        if (m_isBannerHidden) AdsModule.BannerAdsModule.DisplayBanner();
        m_isBannerHidden = false;
    }
}
