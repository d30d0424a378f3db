using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Utilities;
using Zarnock.Game.Ui.Widgets;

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
        m_noteText?.SetText(Terms.Translate("regatta.goal", settings.ProgressCountToComplete));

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

public sealed class RegattaInfoPanel : DailyTournamentInfoPanel
{
    [Inject] RegattaDataModel Model { get; set; } = null!;

    protected override bool IsPanelShown() => Model.Data.IsInfoPanelShowed;

    protected override void MarkPanelAsShowed()
    {
        Model.Data.IsInfoPanelShowed = true;
        Model.Save();
    }
}

sealed class RegattaInfoPanelTemplate()
    : EventRulesTemplate<RegattaInfoPanel>(("sailboat", "regatta.how_levels"), ("clock", "regatta.how_rivals"), ("gift", "regatta.how_prizes"))
{
    protected override Node[] Above(RegattaInfoPanel panel) => [RegattaKit.Picture()];
}

/// <summary>Counts down to a winner's next race, and starts it. Each video shortens the wait.</summary>
public sealed class UnlockRegattaPanel : StackablePanel
{
    const string Placement = "regatta_cooldown_boost_popup";

    [Wired] internal Glyphora m_timerText = null!;
    [Wired] internal UIButtonWidget m_closeButton = null!, m_rwButton = null!;

    [Inject] RegattaProvider Provider { get; set; } = null!;
    [Inject] RegattaController Controller { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Controller.IsAutoRestartActive = false;
        Analytics.SendOfferShowPopupEvent(Placement, "rewarded", "main", 0, "");
        Analytics.SendRewardedRequestEvent(Placement);
        m_rwButton.SetText(Terms.Translate("regatta.sooner", Provider.GetRemoteData().RwRestartDelayDecrease));
        m_timerText.SetTimerText(Provider.GetDurationToRestart());
        Subscribe(m_closeButton.EventButtonClick, _ => OnClosePanel(EStackablePanelCloseAction.Close));
        Subscribe(m_rwButton.EventButtonClick, _ => Ads.RewardedAdsModule.Watch(Placement, ApplyReward).Forget());
    }

    public override void Tick()
    {
        m_timerText.SetTimerText(Provider.GetDurationToRestart());
        if (State != PanelState.Show || Provider.GetDurationToRestart() > TimeSpan.Zero || Tweens.IsPlaying(this)) return;

        Controller.TryRestartRegatta(force: true);
        OnClosePanel(EStackablePanelCloseAction.Close);
    }

    protected override void OnDestroyed()
    {
        Controller?.IsAutoRestartActive = true;
        Tweens.Kill(this);
    }

    void ApplyReward()
    {
        if (!Provider.CanRestartRegatta()) return;

        Controller.ShortenRestartDelay();
        if (!IsDestroyed) m_timerText.Node.PunchScale(new(0.2f), 0.6f, vibrato: 1).SetId(this);
    }
}

sealed class UnlockRegattaPanelTemplate : Template<UnlockRegattaPanel>
{
    protected override Node Build(UnlockRegattaPanel panel)
    {
        var later = Kit.MainButton("Ok", out var button).With(out panel.m_closeButton);
        later.Add(new BackKey(button));
        return Kit.BadgePopup(panel, Kit.Badge("sailboat", Kit.Plum), Kit.Title("regatta.next"),
            Kit.Text("", 84, out panel.m_timerText, FontWeight.ExtraBold, Kit.Plum, UiRect.Box(100, 130)),
            Kit.Message(out _, "regatta.next_note", 40), later,
            Kit.SecondButton(UiRect.Box(100, 170), out _, Kit.ButtonText("", size: 52),
                Kit.Icon("notice", UiRect.Box(56, 56, 60, anchor: Anchor.Left), Color.White)).With(out panel.m_rwButton));
    }
}
