/*
 * Closes a won tournament and pays out the player's share of its prize. InitializePanel stores the
 * win, fills in the texts and faces, and offers a video if the settings hold an extra reward. The
 * close click and the video's callback both lead to Claim, which does its work once: it reports
 * and grants the rewards, restarts the wait, finishes the event and plays the animation. Only then
 * is the click handed to the base class.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Streak;

/// <summary>Shares out the prize of a won streak tournament. Taking the share ends the event.</summary>
public sealed class StreakTournamentWinPanel : BaseEventFinishPanel
{
    const string FreeRewardPlacement = "streak_tournament", ExtraRewardPlacement = "streak_tournament_extra_reward";
    const int MostFaces = 6;

    [Wired] internal Glyphora m_winningText = null!, m_rewardText = null!, m_extraRewardField = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal Node m_participantsRoot = null!, m_prizeRoot = null!;
    [Wired] internal Image m_rewardImage = null!;
    [Wired] internal UIButtonWidget m_openAdsRewardsButton = null!;

    /// <summary>
    /// Set by the first Claim and never cleared, since a close click and the video's callback can
    /// both arrive.
    /// </summary>
    bool m_isClaimed;

    [Inject] StreakTournamentController Controller { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;
    [Inject] StreakTournamentAnalytics TournamentAnalytics { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] GetItemAnalyticsService ItemAnalytics { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;

    public bool IsExtraRewardUsed { get; private set; }

    protected override void InitializePanel()
    {
        Audio.PlaySound("won").Forget();
        // The win is stored as soon as the panel opens, with a first restart date; Claim calls
        // this again and moves that date.
        Controller.MarkAsFinished(isWin: true);
        TournamentAnalytics.SendTournamentEvent(GetEventData(), TournamentReports.Win);

        // The player counts among the alive, so one is taken off: with 4 alive, others is 3 and
        // the prize is shared; with 1 alive it is 0 and the other text is used.
        var (others, share, extra) = (Provider.GetAliveParticipantsCount() - 1, Provider.GetShare(), Provider.GetRemoteData().ExtraReward);
        m_winningText.SetText(Terms.Translate(others > 0 ? "streak.shared" : "streak.alone", others, Provider.GetRewardData().RewardData.Value));
        m_rewardText.SetText($"x{share.Value}");
        m_rewardImage.Sprite = Resources.Load<Sprite>(RewardModuleConfig.IconOf(share.RewardType));
        // The template has already put the player's own face into this row. With 9 others six more
        // join it, with 2 others two, and with none it stays alone.
        m_participantsRoot.Add(Enumerable.Range(0, Math.Min(others, MostFaces)).Select(i => StreakTournamentKit.Face(i, UiRect.Box(84, 84))));

        m_openAdsRewardsButton.Node.ActiveSelf = extra is not null;
        // Without an extra reward the button is hidden, gets no click handler, and no offer is
        // reported.
        if (extra is null) return;
        m_extraRewardField.SetText(Terms.Translate("streak.extra", extra.Value));
        OnClick(m_openAdsRewardsButton, () => Ads.RewardedAdsModule.Watch(ExtraRewardPlacement, () => Claim(extra)).Forget());
        Analytics.SendOfferShowPopupEvent(ExtraRewardPlacement, "rewarded", "main", 0, "");
        Analytics.SendRewardedRequestEvent(ExtraRewardPlacement);
    }

    protected override void OnCloseClick() => Claim(extra: null);

    /// <summary>The share is the player's in the moment in which the event ends.</summary>
    void Claim(RewardData? extra)
    {
        // A second call, or a video whose callback comes after the panel is destroyed, stops here
        // and grants nothing.
        if (m_isClaimed || IsDestroyed) return;
        (m_isClaimed, IsExtraRewardUsed) = (true, extra is not null);
        foreach (var button in (UIButtonWidget[])[m_okButton, m_closeButton, m_openAdsRewardsButton]) button.Retire();
        m_prizeRoot.ActiveSelf = false;

        var share = Provider.GetShare();
        ItemAnalytics.SendGetItemAnalyticsEvent(share, "free", FreeRewardPlacement);
        if (extra is not null) ItemAnalytics.SendGetItemAnalyticsEvent(extra, ECostType.Ad, ExtraRewardPlacement);

        m_rewardWidget.GrantUnseen(Together(share, extra));
        // The wait for the next one begins now. The event takes its settings with it, which say how long.
        Controller.MarkAsFinished(isWin: true);
        FinishEvent(sendCompletedEvent: true);
        // The base handler is passed, not the override: the override would call Claim again, stop
        // at its guard and never reach the base class.
        m_rewardWidget.PlayRewardAnimation(base.OnCloseClick);
    }

    /// <summary>
    /// Merges the two only if type and id both match: 50 and 20 of the same item become one entry
    /// of 70. Otherwise both stay, the share first.
    /// </summary>
    static RewardData[] Together(RewardData share, RewardData? extra) =>
        extra is null ? [share]
        : (extra.RewardType, extra.RewardId) != (share.RewardType, share.RewardId) ? [share, extra]
        : [new() { RewardType = share.RewardType, RewardId = share.RewardId, Value = share.Value + extra.Value }];
}
