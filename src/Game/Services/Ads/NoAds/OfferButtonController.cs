/*
 * Keeps an offer's button in step with the offer and with the panel it sits on. Initialization
 * starts the watch on NoAdsOffer, and its signals as well as the panel's showing lead to
 * UpdateShowStatus. Subclasses say when the offer stands and what a press does.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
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
    /// Null until the first update, so that a closed offer also gets its HideWidget call: false
    /// doesn't equal null.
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
        // Visible and pressable are kept apart: an open offer on a hidden panel stays visible but
        // takes no press.
        m_buttonWidget.Interactable = isVisible && (IsShown || !m_isDrivenByPanel);
        // Repeated signals with the same answer stop here, so ShowWidget and HideWidget run only
        // on a change.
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
