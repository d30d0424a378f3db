using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Streak;

/// <summary>Announces a streak tournament, and so starts it.</summary>
public sealed class StreakTournamentStartNotificationPanel : EventStartNotificationPanel
{
    [Wired] internal StreakTournamentStatsWidget m_stats = null!;
    [Wired] internal TimeLeftWidget m_timer = null!;

    [Inject] IEventModule EventModule { get; set; } = null!;
    [Inject] EventsStorageModel Storage { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;
    [Inject] StreakTournamentAnalytics Analytics { get; set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;
    [Inject] StreakTournamentDataModel Model { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        EventModule.StartEvent(Data!.EventId);
        if (Provider.Running is not { } running)
        {
            OnCloseClick();
            return;
        }
        if (!Storage.Data.StartedEventNamesList.Contains(running.EventName))
        {
            Storage.Data.StartedEventNamesList.Add(running.EventName);
            Storage.Save();
            m_closeButton.Node.ActiveSelf = false;
        }
        m_stats.Show();
        m_timer.Follow(Provider.GetDurationToEnd);
        Analytics.SendTournamentEvent(running, TournamentReports.PopupShow);
    }

    protected override void OnGoClick()
    {
        // Who takes part, and for what, has just been told.
        Model.Data.IsMatchingPanelShowed = true;
        Model.Save();
        Popups.ForceShowPopup(Provider.GetTournamentPopupStackData(forceShow: true));
        base.OnGoClick();
    }
}

sealed class StreakTournamentStartNotificationPanelTemplate : Template<StreakTournamentStartNotificationPanel>
{
    protected override Node Build(StreakTournamentStartNotificationPanel panel) => Kit.Popup(panel,
        Kit.Text("event.new", 38, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 44)), Kit.Title("streak.title"),
        EventKit.Scene(UiRect.Box(100, 510), "crossing"),
        TimeLeftWidget.Create(UiRect.Box(100, 40), out panel.m_timer),
        StreakTournamentStatsWidget.Create(UiRect.Box(100, 160), Kit.PaleSky, out panel.m_stats),
        Kit.Message(out panel.m_noteText, size: 40),
        Kit.MainButton("event.have_a_look", out _).With(out panel.m_goButton),
        EventKit.CloseCross(out panel.m_closeButton)).InStreakStyle();
}

/// <summary>Counts those who take part as they arrive, for a player who has come without the invitation.</summary>
public sealed class StreakTournamentMatchingPanel : DailyTournamentInfoPanel
{
    [Wired] internal StreakTournamentStatsWidget m_stats = null!;

    [Inject] StreakTournamentDataModel Model { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_stats.Show();
        m_stats.ShowPlayers(0);
        Tween.FromTo<float>(0, Provider.GetAllParticipantsCount(), m_animationDuration, count => m_stats.ShowPlayers((int)count)).SetId(this);
        base.ShowPanel(showInstant);
    }

    protected override bool IsPanelShown() => Model.Data.IsMatchingPanelShowed;

    protected override void MarkPanelAsShowed()
    {
        Model.Data.IsMatchingPanelShowed = true;
        Model.Save();
    }
}

sealed class StreakTournamentMatchingPanelTemplate : Template<StreakTournamentMatchingPanel>
{
    const int InRow = 7;

    protected override Node Build(StreakTournamentMatchingPanel panel)
    {
        var stats = StreakTournamentStatsWidget.Create(UiRect.Box(100, 180), Kit.PaleSky, out panel.m_stats);
        stats.Add(new CanvasGroup());
        return ContestKit.InfoPopup(panel, "streak.matching", "common.continue", stats, Row(0), Row(1), Row(2)).InStreakStyle();
    }

    static Node Row(int row) => new("Crowd", rect: UiRect.Box(100, 96))
    {
        new CanvasGroup(), new RowLayout { Alignment = Anchor.Center, Spacing = 14 },
        Enumerable.Range(0, InRow).Select(i => (row, i) == (1, InRow / 2)
            ? StreakTournamentKit.PlayerFace(UiRect.Box(116, 116))
            : StreakTournamentKit.Face((row * 3 + i) % InRow, UiRect.Box(92, 92))),
    };
}

/// <summary>The rules of the streak tournament.</summary>
public sealed class StreakTournamentInfoPanel : DailyTournamentInfoPanel
{
    [Wired] internal Glyphora m_playersText = null!, m_rewardText = null!;

    [Inject] StreakTournamentDataModel Model { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_playersText.SetText(Terms.Translate("streak.rule_players", Provider.GetAllParticipantsCount()));
        m_rewardText.SetText(Terms.Translate("streak.rule_prize", Provider.GetRewardData().RewardData.Value));
    }

    protected override bool IsPanelShown() => Model.Data.IsInfoPanelShowed;

    protected override void MarkPanelAsShowed()
    {
        Model.Data.IsInfoPanelShowed = true;
        Model.Save();
    }
}

sealed class StreakTournamentInfoPanelTemplate : Template<StreakTournamentInfoPanel>
{
    protected override Node Build(StreakTournamentInfoPanel panel) => ContestKit.InfoPopup(panel, "event.how", "event.got_it",
        ContestKit.Rule("person", Kit.BlueEdge, "", out panel.m_playersText),
        ContestKit.Rule("wave", Kit.Coral, "streak.rule_loss", out _),
        ContestKit.Rule("gift", Kit.Gold, "", out panel.m_rewardText)).InStreakStyle();
}
