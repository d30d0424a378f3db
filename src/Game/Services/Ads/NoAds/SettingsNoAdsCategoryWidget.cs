/*
 * Shows a settings row only while the no-ads offer is open, and on opening takes that offer under
 * a source name that depends on whether no-ads popups are enabled.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Services;

/// <summary>The row of the settings that leads to an end of advertisements.</summary>
public sealed class SettingsNoAdsCategoryWidget : SettingsLinkCategoryWidget
{
    protected override bool IsAvailable => Offer.IsOpen;

    [Inject] NoAdsOffer Offer { get; set; } = null!;
    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        // The watch keeps the row in step with the offer while the settings stay on screen.
        LifeTimeDisposables.Add(Offer.Watch(() => Node.ActiveSelf = IsAvailable));
    }

    protected override void Open()
    {
        if (NoAdsProvider.IsEnabledPopups) ChangeTo(() => Offer.Take("settings"));
        else Offer.Take("no_ads_settings");
    }
}
