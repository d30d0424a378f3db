/*
 * Ties the buttons and the settings row of the no-ads offer to whether that offer is open.
 * Controller and row both watch NoAdsOffer, and its signals make them read IsOpen again and show
 * or hide themselves. A press goes to NoAdsOffer.Take with the placement for analytics, which
 * opens the popup or starts the purchase.
 */
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>Keeps a panel's button there for as long as its offer is open.</summary>
public abstract class OfferButtonController : UIPanelWidget
{
    [Wired] internal MenuOfferItemWidget m_buttonWidget = null!;

    /// <summary>As analytics know the screen.</summary>
    internal string m_placement = "";

    /// <summary>
    /// What the widget was last told; null means nothing yet, so the first update calls ShowWidget
    /// or HideWidget whichever way CanShow falls.
    /// </summary>
    bool? m_isViewVisible;

    /// <summary>Without a panel that shows and hides it, it can always be pressed.</summary>
    bool m_isDrivenByPanel;

    protected abstract bool CanShow { get; }

    [Inject] private protected NoAdsOffer NoAdsOffer { get; private set; } = null!;

    protected abstract void OnButtonClick();

    protected override void InternalInitialization()
    {
        m_isViewVisible = null;
        LifeTimeDisposables.Add(NoAdsOffer.Watch(UpdateShowStatus));
        m_buttonWidget.AddListener(OnButtonClick);
        // The watch reports only later changes, so the state at the start has to be read here.
        UpdateShowStatus();
    }

    protected override void InternalDeinitialization()
    {
        base.InternalDeinitialization();
        m_buttonWidget.RemoveListener(OnButtonClick);
    }

    protected override void InternalShow()
    {
        m_isDrivenByPanel = true;
        UpdateShowStatus();
    }

    protected override void InternalHide() => m_buttonWidget.Interactable = false;

    void UpdateShowStatus()
    {
        var isVisible = CanShow;
        // Set before the early return below, because the panel may have been shown while the
        // visibility stayed as it was. Once a panel drives the button, a signal that comes while
        // IsShown is false can't make it pressable.
        m_buttonWidget.Interactable = isVisible && (IsShown || !m_isDrivenByPanel);
        if (isVisible == m_isViewVisible) return;
        m_isViewVisible = isVisible;
        if (isVisible) m_buttonWidget.ShowWidget();
        else m_buttonWidget.HideWidget();
    }
}

public sealed class NoAdsButtonController : OfferButtonController
{
    protected override bool CanShow => NoAdsOffer.IsOpen;

    protected override void OnButtonClick() => NoAdsOffer.Take(m_placement);
}

/// <summary>A button that can tell for how many days the offer is.</summary>
public sealed class NoAdsButtonWidget : MenuOfferItemWidget
{
    internal Glyphora? m_limitText;

    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Terms.Changed.Add(UpdateLimit);
        UpdateLimit();
    }

    protected override void OnDisabled()
    {
        Terms.Changed.Remove(UpdateLimit);
        base.OnDisabled();
    }

    void UpdateLimit() => m_limitText?.SetText(NoAdsProvider.IsInfinityNoAds ? "" : NoAdsProvider.GetDurationText());
}

/// <summary>The row of the settings that leads to an end of advertisements.</summary>
public sealed class SettingsNoAdsCategoryWidget : SettingsLinkCategoryWidget
{
    /// <summary>
    /// Read again on the offer's signals by the watch in OnAwake, so the row comes and goes while
    /// the settings live.
    /// </summary>
    protected override bool IsAvailable => Offer.IsOpen;

    [Inject] NoAdsOffer Offer { get; set; } = null!;
    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        LifeTimeDisposables.Add(Offer.Watch(() => Node.ActiveSelf = IsAvailable));
    }

    protected override void Open()
    {
        // The settings make way only for a popup. When Take goes straight to the store they stay
        // open, and analytics get the other placement name.
        if (NoAdsProvider.IsEnabledPopups) UIManager.HidePanel<SettingsPanel>();
        Offer.Take(NoAdsProvider.IsEnabledPopups ? "settings" : "no_ads_settings");
    }
}
