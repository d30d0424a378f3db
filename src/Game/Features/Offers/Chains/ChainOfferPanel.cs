/*
 * Lists the active chain offer as a column of ChainOfferWidget and follows its progress. ShowPanel
 * builds the steps and only then sets m_offer, so Tick does nothing for a chain that could not be
 * listed. Tick compares the controller's CurrentIndex with m_focused, scrolls when it moves, and
 * keeps the default button, the stored "seen" index and the jump button up to date. When Module's
 * active offer changes, the panel hides after a short delay.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

/// <summary>The steps of the running chain, one below the other. It keeps the next one in view, and goes when the chain is over.</summary>
public sealed class ChainOfferPanel : UIPanelAnimated
{
    const float ScrollTime = 0.4f, HideAfterLastReward = 2;

    [Wired] internal UIButtonWidget m_closeButton = null!, m_focusOnBeginButton = null!;
    [Wired] internal CountdownText m_timer = null!;
    [Wired] internal UiRect m_viewport = null!, m_contentRoot = null!;
    /// <summary>Only where a step has a price.</summary>
    [Wired] internal Node m_notice = null!;
    [Wired] internal ManualContentSizeFitter m_contentFitter = null!;

    readonly List<ChainOfferWidget> m_offers = [];
    ChainOfferController? m_offer;
    /// <summary>
    /// The step last scrolled to. FocusOffset reads it, so it has to be set before scrolling.
    /// </summary>
    int m_focused = -1;

    [Inject] ChainOffersModule Module { get; set; } = null!;
    [Inject] ChainOffersProvider Provider { get; set; } = null!;
    [Inject] ChainOffersDataModel Model { get; set; } = null!;
    [Inject] ChainOffersAnalytics Analytics { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    /// <summary>How far the list is scrolled when the next step is the second that is seen.</summary>
    float FocusOffset => Math.Clamp((m_focused - 1) * ChainOfferWidget.Pitch, 0, Math.Max(m_contentRoot.Height - m_viewport.Height, 0));

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Subscribe(m_closeButton.EventButtonClick.Take(1), _ =>
        {
            Analytics.SendPopupActionEvent("closed");
            InvokeHidePanel();
        });
        Subscribe(m_focusOnBeginButton.EventButtonClick, _ => FocusOnBegin());
        // Also of one that can't be listed: it would come again at once.
        Model.Data.ShowDateTimestamp = TimeExtensions.GetNowTimestamp();
        Model.Save();
        if (Module.ActiveOffer.CurrentValue is not { } offer || !TryListSteps(offer))
        {
            InvokeHidePanel();
            return;
        }
        (m_offer, m_focused, m_timer.TimeLeft) = (offer, offer.CurrentIndex, () => offer.Duration);
        // Placed without a tween on opening. It needs the height that TryListSteps has just
        // recalculated, and m_focused from the line above.
        m_contentRoot.AnchoredPosition = new(0, FocusOffset);
        // The delay leaves the last step's change in view. The tween carries this panel as its id
        // so that OnDestroyed can stop it.
        Subscribe(Module.ActiveOffer.Where(active => active != offer).Take(1), _ => Tween.After(HideAfterLastReward, () => InvokeHidePanel()).SetId(this));
        // So that a quick Enter takes the gift already.
        Tick();
    }

    public override void Tick()
    {
        if (m_offer is not { } offer) return;
        var current = offer.CurrentIndex;
        if (current != m_focused)
        {
            m_focused = current;
            FocusOnBegin();
        }
        // Enter presses the current step's button while that is shown; while the step waits, it
        // closes the panel.
        m_defaultButton = (m_offers[current].m_button is { Node.ActiveSelf: true } button ? button : m_closeButton).m_targetButton;
        // After the chain has ended the panel stays a moment, and must not write its index into
        // the data any more.
        if (offer.HasNews && offer == Module.ActiveOffer.CurrentValue)
        {
            Model.Data.LastShownAvailableIndex = current;
            Model.Save();
        }
        // Distance from the viewport's top down to the current step. With Pitch 236, step 5 and no
        // scroll it is 1180, past a viewport of 944, so the jump button appears; scrolled by 944
        // it is 236, and the button goes.
        var top = current * ChainOfferWidget.Pitch - m_contentRoot.AnchoredPosition.Y;
        m_focusOnBeginButton.Node.ActiveSelf = (top < -ChainOfferWidget.Pitch || top > m_viewport.Height) && !Tweens.IsPlaying(m_contentRoot);
    }

    protected override void OnDestroyed()
    {
        Tweens.Kill(this);
        base.OnDestroyed();
    }

    /// <summary>False if a step has nothing to give, or nothing to sell.</summary>
    bool TryListSteps(ChainOfferController offer)
    {
        foreach (var (index, step) in offer.Steps.Index())
        {
            // Leaving early keeps the widgets made so far, but m_offer stays null and ShowPanel
            // hides the panel.
            if (Provider.GetAvailableRewardData(step) is not { } reward) return false;
            var widget = Container.Instantiate(Template.Of<ChainOfferWidgetTemplate>(), m_contentRoot.Node);
            widget.Rect.AnchoredPosition = new(0, -index * ChainOfferWidget.Pitch);
            m_offers.Add(widget);
            if (!widget.TryShow(offer, index, reward)) return false;
        }
        m_notice.ActiveSelf = offer.Steps.Any(static step => step.PriceType == ECostType.InAppPurchase);
        m_contentFitter.Recalculate();
        return true;
    }

    void FocusOnBegin()
    {
        // Stops a scroll under way, so that two tweens don't move the list at once. Tick looks for
        // the same id.
        Tweens.Kill(m_contentRoot);
        m_contentRoot.MoveYTo(FocusOffset, ScrollTime).SetEase(TweenEase.InOutCubic).SetId(m_contentRoot);
    }
}
