using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Stands in place of the play button while there is no ink: the wait, or a video that ends it.</summary>
public sealed class QuoteChoiceRewardedRefillWidget : UiComponent
{
    [Wired] internal UIButtonWidget m_getExtraInkButton = null!;
    [Wired] internal Node m_refillTimerRoot = null!;

    bool m_rwRequested;

    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;

    public void Show()
    {
        var canSkip = Provider.IsQuoteChargeSkipAvailable;
        (m_getExtraInkButton.Node.ActiveSelf, m_refillTimerRoot.ActiveSelf) = (canSkip, !canSkip);
        m_getExtraInkButton.SetText($"+{Provider.GetInkCountToRefill()}");
        Node.PopIn();
        if (!canSkip || m_rwRequested) return;

        m_rwRequested = true;
        Analytics.SendRewardedRequestEvent(
            new Dictionary<string, object?> { ["placement"] = QuoteChoiceConstants.SkipTimer, ["reward_type"] = QuoteChoiceConstants.SkipTimer });
    }
}
