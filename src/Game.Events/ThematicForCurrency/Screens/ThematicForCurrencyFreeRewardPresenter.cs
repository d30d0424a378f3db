using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;
using static Zarnock.Game.Events.ThematicForCurrency.ThematicForCurrencyConstants.Analytics;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>Gives the gift of currency when it is ready, and before that for a video.</summary>
public sealed class ThematicForCurrencyFreeRewardPresenter : UIWidget
{
    [Wired] internal ThematicForCurrencyFreeRewardButton m_view = null!;

    /// <summary>When there is nothing more to give, it takes no room among others.</summary>
    readonly LayoutElement m_place = new();

    [Inject] ThematicForCurrencyFreeRewardController FreeReward { get; set; } = null!;
    [Inject] ThematicForCurrencySettingsProvider Settings { get; set; } = null!;
    [Inject] ThematicForCurrencyLifetimeController Lifetime { get; set; } = null!;
    [Inject] ThematicForCurrencyAnalyticsParameters AnalyticsParameters { get; set; } = null!;
    [Inject] GetItemAnalyticsService ItemAnalytics { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] IAdsModule AdsModule { get; set; } = null!;

    static UiRect SignRect => UiRect.Box(46, 46, 32, anchor: Anchor.Left);

    int Count => Settings.GetThematicForCurrencyCustomData().FreeRewardCurrencyCount;

    public static Node Create(UiRect rect, out ThematicForCurrencyFreeRewardPresenter presenter)
    {
        presenter = new();
        var (ready, waiting) = (Label(Kit.Icon("gift", SignRect, Color.White), 42, out var amount), Label(NoticeSign.Create(SignRect), 34, out var timer));
        var button = Kit.RaisedButton(UiRect.Fill(), Kit.Plum, Kit.PlumEdge, out _, ready, waiting).With(out presenter.m_view);
        var view = presenter.m_view;
        (view.m_claimRoot, view.m_waitingRoot, view.m_rewardTextSource, view.m_timerTextSource) = (ready, waiting, amount, timer);
        return new("Gift", rect: rect) { presenter, presenter.m_place, button, RewardTemplates.Row(UiRect.Box(0, 0), out view.m_rewardWidget) };

        static Node Label(Node sign, float size, out Glyphora text) => new("Label", rect: UiRect.Fill())
        {
            sign,
            Kit.Text("", size, out text, FontWeight.Bold, Color.White, UiRect.Fill(left: 80, right: 22)).OneLine(),
        };
    }

    protected override void InternalInitialization()
    {
        m_place.IgnoresLayout = !(m_view.Node.ActiveSelf = !Lifetime.IsEventCompleted && Count > 0);
        if (!m_view.Node.ActiveSelf) return;
        m_view.SetRewardText(Count);
        LifeTimeDisposables.Add(FreeReward.TimerExpiredReactive.Subscribe(OnReadyToClaimChanged));
        LifeTimeDisposables.Add(FreeReward.CooldownReactive.Subscribe(m_view.SetTimerText));
        LifeTimeDisposables.Add(m_view.EventButtonClick.Subscribe(_ => OnClaimButtonClick()));
    }

    void OnReadyToClaimChanged(bool isReady)
    {
        if (!isReady) Analytics.SendRewardedRequestEvent(new Dictionary<string, object?> { ["placement"] = ClaimCurrencyForAdPlacement, ["reward_type"] = CurrencyRewardType });
        m_view.SetClaimActivity(isReady);
    }

    void OnClaimButtonClick()
    {
        m_view.Interactable = false;
        if (FreeReward.TimerExpiredReactive.CurrentValue) ClaimReward();
        else ClaimRewardForAd().Forget();
    }

    async Task ClaimRewardForAd()
    {
        AnalyticsParameters.SetClaimCurrencyEventStatus(true);
        var isWatched = await AdsModule.RewardedAdsModule.Watch(ClaimCurrencyForAdPlacement);
        AnalyticsParameters.SetClaimCurrencyEventStatus(false);
        // The book may have closed during the video.
        if (isWatched && !IsDestroyed) ClaimReward();
        else m_view.Interactable = true;
    }

    void ClaimReward()
    {
        var reward = new RewardData { RewardType = RewardType.ThematicCurrency, Value = Count };
        FreeReward.UpdateClaimRewardDateTime();
        m_view.RewardWidget.SpawnRewards([reward]);
        m_view.RewardWidget.PlayRewardAnimation(() => m_view.Interactable = true);
        ItemAnalytics.SendGetItemAnalyticsEvent(reward, "time", "time");
    }
}
