using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Regatta;

/// <summary>Shows what the first place wins, unless that is a surprise.</summary>
public sealed class RegattaStartNotificationPanel : EventInvitationPanel
{
    [Wired] internal RewardWidget m_rewardTooltip = null!;
    [Wired] internal Node m_rewardsRoot = null!;

    [Inject] RegattaProvider Provider { get; set; } = null!;
    [Inject] RegattaAnalytics Analytics { get; set; } = null!;

    protected override int EventPanelPriority => RegattaConstants.EventPanelPriority;

    protected override void ShowEvent(EventStorageData data, bool isNew)
    {
        var settings = Provider.GetRemoteData();
        Analytics.SendTournamentEvent(TournamentReports.PopupShow);
        m_timerWidget.Begin(Provider.GetEndDateTime());
        m_noteText?.SetText(Terms.Translate("regatta.goal", settings.ProgressCountToComplete, Provider.GetCountWinningPlaces()));

        var rewards = settings.SegmentReward ? [] : Provider.GetRewards(place: 1);
        m_rewardsRoot.ActiveSelf = rewards.Count > 0;
        m_rewardTooltip.SpawnRewards(rewards);
        m_rewardTooltip.ShowAllRewards();
    }
}

sealed class RegattaStartNotificationPanelTemplate : Template<RegattaStartNotificationPanel>
{
    protected override Node Build(RegattaStartNotificationPanel panel) => panel.Build("regatta.title", new("Picture", rect: UiRect.Box(100, 100))
    {
        new ColumnLayout { Spacing = 10, ControlsWidth = true, ExpandsWidth = true }, new SizeFitter { Height = SizeFit.Preferred },
        RegattaKit.Picture(), (panel.m_rewardsRoot = RewardTemplates.Row(UiRect.Box(100, 200), out panel.m_rewardTooltip)),
    });
}
