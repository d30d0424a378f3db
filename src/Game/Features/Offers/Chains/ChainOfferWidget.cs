/*
 * Draws one chain step and animates its changes. TryShow binds the widget to a controller and an
 * index; from then on OnUpdate polls the step's state and video count and calls Show only when one
 * differs from m_shown. Show sets the look at once, but holds the chain's fill and the falling
 * lock back until ApplyRewardPanel is hidden. The claimed step and the one after it are separate
 * widgets that react to that same event, and FillTime keeps them in order.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

/// <summary>One step of a chain: what it gives, and what it costs, waits for or has become.</summary>
public sealed class ChainOfferWidget : UiComponent
{
    /// <summary>From one step to the next.</summary>
    public const float Pitch = 236;

    const float FillTime = 0.4f, FlightTime = 0.5f;

    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal CanvasGroup m_rewardGroup = null!;
    /// <summary>
    /// m_button is no widget of its own: TryShow points it at the free or the paid one, and the
    /// panel reads it for its default button.
    /// </summary>
    [Wired] internal UIButtonWidget m_button = null!, m_freeButton = null!, m_paidButton = null!, m_lockedButton = null!;
    [Wired] internal Node m_videoIcon = null!, m_waiting = null!, m_claimed = null!, m_chainFill = null!;

    /// <summary>Flies to the counter when a notice has been read.</summary>
    [Wired] internal Node m_watchedVideo = null!;
    [Wired] internal Shape m_ground = null!, m_chainLine = null!;
    [Wired] internal CountdownText m_timer = null!;
    [Wired] internal LockAnimation m_lockAnimation = null!;

    /// <summary>The lock as it falls off a step that opens, and what it lies on. Until then nothing is seen of the step's own button.</summary>
    [Wired] internal LockComponent m_lockComponent = null!;
    [Wired] internal Node m_opening = null!;
    [Wired] internal CanvasGroup m_faces = null!;

    ChainOfferController? m_offer;
    int m_index;
    (EChainStepState State, int Videos)? m_shown;
    /// <summary>
    /// Holds one action; a later AfterReward replaces it.
    /// </summary>
    Action? m_afterReward;

    [Inject] ChainOffersModule Module { get; set; } = null!;
    [Inject] InAppProductsProvider Products { get; set; } = null!;
    [Inject] InAppManager InAppManager { get; set; } = null!;
    [Inject] AnalyticsProvider AnalyticsProvider { get; set; } = null!;
    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    /// <summary>False for a step whose product the game does not know.</summary>
    public bool TryShow(ChainOfferController offer, int index, RewardData reward)
    {
        var step = offer.Steps[index];
        m_button = step.PriceType == ECostType.Free ? m_freeButton : m_paidButton;
        m_videoIcon.ActiveSelf = step.PriceType == ECostType.Ad;
        if (step.PriceType == ECostType.InAppPurchase)
        {
            // Returns before m_offer is set, so OnUpdate leaves the widget alone.
            if (Products.GetProductDataById(step.InAppId) is not { } product) return false;
            m_button.SetText(InAppManager.GetPrice(product.ProductInfo.ProductId, product.DefaultPrice.DefaultPrice()));
        }
        (m_offer, m_index, m_timer.TimeLeft) = (offer, index, () => offer.GetCooldownLeft(index));
        // The last step has no link below it.
        m_chainLine.Node.ActiveSelf = index + 1 < offer.Steps.Count;
        m_rewardWidget.SpawnRewards([reward]);
        m_rewardWidget.ShowAllRewards();
        m_button.AddListener(() => Module.TryClaim(offer, index));
        // A locked step only shakes its lock; nothing is claimed.
        m_lockedButton.AddListener(() => m_lockAnimation.PlayLockedAnimation());
        // Draws the first state right away. m_shown is still null here, so nothing is animated.
        OnUpdate();
        return true;
    }

    protected override void OnUpdate()
    {
        if (m_offer is null) return;
        var now = (m_offer.GetState(m_index), m_offer.GetStatus(m_index).AdWatchedCount);
        if (now != m_shown) Show(m_offer.Steps[m_index], now.Item1, now.AdWatchedCount, isChange: m_shown is not null);
        // Stored after Show, which needs the old value to tell what has changed.
        m_shown = now;
    }

    protected override void OnDestroyed()
    {
        // Otherwise UIManager could still call a destroyed widget that waits for its reward panel.
        UIManager.EventPanelHide -= OnPanelHidden;
        Tweens.Kill(this);
        base.OnDestroyed();
    }

    void Show(ChainOfferRewardParams step, EChainStepState state, int videos, bool isChange)
    {
        // Both go off first, so the button this step does not use stays hidden; m_button comes
        // back only when the step is ready.
        m_freeButton.Node.ActiveSelf = m_paidButton.Node.ActiveSelf = false;
        m_button.Node.ActiveSelf = state == EChainStepState.Ready && step.PriceType is ECostType.Free or ECostType.Ad or ECostType.InAppPurchase;
        m_lockedButton.Node.ActiveSelf = state == EChainStepState.Locked;
        m_waiting.ActiveSelf = state == EChainStepState.Waiting;
        m_claimed.ActiveSelf = state == EChainStepState.Claimed;
        m_rewardGroup.Alpha = state == EChainStepState.Claimed ? 0.7f : 1;
        m_ground.BorderWidth = state is EChainStepState.Ready or EChainStepState.Waiting ? 6 : 0;
        // A step already claimed on opening has its link filled at once. One claimed while shown
        // starts at 0 and fills later.
        m_chainFill.LocalScale = new(1, state == EChainStepState.Claimed && !isChange ? 1 : 0, 1);
        if (step.PriceType == ECostType.Ad)
        {
            // With three videos needed and one watched it reads "1 / 3"; a single video gets a
            // caption instead of a count.
            m_button.SetText(step.AdCount > 1 ? $"{videos} / {step.AdCount}" : Terms.Translate(NoAdsProvider.HasFreeHelp ? "shop.take" : "offer.video"));
            // Sent when the step becomes ready or is first shown so, not again for each video
            // watched.
            if (state == EChainStepState.Ready && m_shown?.State != state) AnalyticsProvider.SendRewardedRequestEvent(ChainOffersAnalytics.Placement);
        }
        // Also when the step goes on to wait: the cover hides its new face until the lock has
        // fallen.
        if (m_shown?.State == EChainStepState.Locked && state != EChainStepState.Locked)
        {
            (m_opening.ActiveSelf, m_faces.Alpha) = (true, 0);
            AfterReward(Unlock);
        }
        if (isChange && state == EChainStepState.Claimed) AfterReward(() => m_chainFill.ScaleYTo(1, FillTime).SetId(this));
        // On the first showing videos were only loaded, not just watched, so no icon flies.
        if (isChange && videos > m_shown?.Videos) CountVideo();
        if (isChange) (state switch { EChainStepState.Claimed => m_claimed, EChainStepState.Waiting => m_waiting, _ => m_button.Node }).DOScale(Kit.PopIn(), reset: true);
    }

    /// <summary>Once the way to it is filled.</summary>
    void Unlock() => Tween.After(FillTime, () => m_lockComponent.PlayUnlockAnimation(() =>
    {
        m_opening.ActiveSelf = false;
        m_faces.FadeTo(1, Kit.ArriveTime).SetId(this);
    })).SetId(this);

    void CountVideo()
    {
        m_watchedVideo.ActiveSelf = true;
        // Starts one step higher and flies to its own origin; then it hides and the step's video
        // icon pops.
        m_watchedVideo.LocalPosition = new(-m_videoIcon.LocalPosition.X, Pitch, 0);
        _ = new Sequence(this)
            .Append(m_watchedVideo.LocalMoveTo(default, FlightTime).SetEase(TweenEase.InQuad))
            .Append(() => m_watchedVideo.ActiveSelf = false)
            .Append(m_videoIcon.DOScale(Kit.PopIn(), reset: true));
    }

    /// <summary>What a step gives covers the list until the player has seen it.</summary>
    void AfterReward(Action action)
    {
        m_afterReward = action;
        UIManager.EventPanelHide += OnPanelHidden;
    }

    void OnPanelHidden(AbstractUiPanel panel)
    {
        // Other panels may close in between; the handler stays until the reward's own panel goes,
        // then runs once.
        if (panel is not ApplyRewardPanel) return;
        UIManager.EventPanelHide -= OnPanelHidden;
        m_afterReward?.Invoke();
    }
}
