using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Below a reel: the way to spin it again, for nothing or for a video, or the word that there is nothing else on it.</summary>
public sealed class QuoteChoiceRerollWidget(EQuoteChoiceSpinCategory category) : UiComponent
{
    [Wired] internal UIButtonWidget m_freeButton = null!, m_adsButton = null!;
    [Wired] internal Node m_lastRoot = null!;

    bool m_isRewardedRequested;

    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;

    /// <summary>As reports and videos know the reel.</summary>
    public string Placement => $"reroll_{category.ToString().ToLowerInvariant()}";

    /// <summary>Each time that a video is offered anew, that is reported once.</summary>
    public void Show(bool isLastElement)
    {
        var (isFree, isAllowed) = (Provider.IsFreeRerollEnabled, Provider.CanReroll);
        m_lastRoot.ActiveSelf = isLastElement;
        m_freeButton.Node.ActiveSelf = !isLastElement && isFree;
        m_adsButton.Node.ActiveSelf = !isLastElement && !isFree;
        SetInteractable(isAllowed);

        var isOffered = m_adsButton.Node.ActiveSelf && isAllowed;
        if (isOffered && !m_isRewardedRequested)
            Analytics.SendRewardedRequestEvent(new Dictionary<string, object?> { ["placement"] = Placement, ["reward_type"] = QuoteChoiceConstants.Reroll });
        m_isRewardedRequested = isOffered;
    }

    public void Hide() => m_lastRoot.ActiveSelf = m_freeButton.Node.ActiveSelf = m_adsButton.Node.ActiveSelf = m_isRewardedRequested = false;

    public void SetInteractable(bool isInteractable) => m_freeButton.Interactable = m_adsButton.Interactable = isInteractable;
}
