using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Streak;

/// <summary>Ends a streak tournament that is lost, or whose time is up.</summary>
public sealed class StreakTournamentLosePanel : BaseEventFinishPanel
{
    [Wired] internal Glyphora m_noteText = null!;

    [Inject] StreakTournamentController Controller { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;
    [Inject] StreakTournamentAnalytics Analytics { get; set; } = null!;

    protected override void InitializePanel()
    {
        if (GetEventData() is not { } data)
        {
            OnCloseClick();
            return;
        }
        m_noteText.SetText(Terms.Translate(Provider.IsPlayerLost ? "streak.lost_note" : "event.time_is_up"));
        Analytics.SendTournamentEvent(data, Provider.IsPlayerLost ? TournamentReports.Lose : StreakTournamentAnalytics.LoseTimeoutTournamentAction);
        Controller.MarkAsFinished(isWin: false);
        FinishEvent(sendCompletedEvent: true);
        Controller.ShowTournamentUnlockPopup(ignoreLevelMode: false, forceShow: false);
    }
}

sealed class StreakTournamentLosePanelTemplate : Template<StreakTournamentLosePanel>
{
    protected override Node Build(StreakTournamentLosePanel panel) => Kit.BadgePopup(panel, StreakTournamentKit.Badge("wave"),
        Kit.Title("streak.lost"), Kit.Message(out panel.m_noteText, size: 40),
        Kit.MainButton("Ok", out _).With(out panel.m_okButton), EventKit.CloseCross(out panel.m_closeButton)).AboveEventPanels(panel).InStreakStyle();
}

/// <summary>Warns a player who is about to give up a level that the tournament goes with it.</summary>
public sealed class StreakTournamentLoseProgressPanel : LoseProgressPopupPanel
{
    public const string RevivePlacement = "streak_tournament_revive_level";

    [Wired] internal StreakTournamentStatsWidget m_stats = null!;
    [Wired] internal FailStatsWidget m_failStatsWidget = null!;
    [Wired] internal LevelStakes m_stakes = null!;
    [Wired] internal RootWithChildrenAdaptiveResizer m_currencyContainerResizer = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_stats.Show();
        m_failStatsWidget.Show(Data!.LevelId);
        m_stakes.Show(Data.LevelData);
        m_currencyContainerResizer.Resize();
    }

    protected override string GetReviveAnalyticsPlacement() => RevivePlacement;
}

sealed class StreakTournamentLoseProgressPanelTemplate : Template<StreakTournamentLoseProgressPanel>
{
    protected override Node Build(StreakTournamentLoseProgressPanel panel)
    {
        var root = panel.Build(StreakTournamentKit.Badge(),
        [
            Kit.Title("streak.at_stake"),
            Kit.Message(out _, "streak.at_stake_note", 40),
            StreakTournamentStatsWidget.Create(UiRect.Box(100, 180), Kit.PaleSky, out panel.m_stats),
            .. OutOfMistakesTemplates.Currencies(out panel.m_failStatsWidget, out panel.m_stakes, out panel.m_currencyContainerResizer),
        ]);
        panel.m_loseButton.Node.Add(new BackKey(panel.m_loseButton.m_targetButton));
        return root.InStreakStyle();
    }
}

/// <summary>The same warning as one of several offers to go on.</summary>
public sealed class StreakTournamentLosePopup : RevivePopup
{
    [Wired] internal StreakTournamentStatsWidget m_stats = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_headerText.SetText(Terms.Translate("streak.at_stake"));
        m_stats.Show();
    }
}

sealed class StreakTournamentLosePopupTemplate : Template<StreakTournamentLosePopup>
{
    protected override Node Build(StreakTournamentLosePopup popup) => popup.Build(StreakTournamentKit.Badge(),
    [
        popup.BuildHeader(),
        StreakTournamentStatsWidget.Create(UiRect.Box(100, 180), Kit.PaleSky, out popup.m_stats),
        .. popup.BuildStakes("streak.at_stake_note"),
        .. popup.BuildOffers(),
        RevivePopup.BuildDecline(out popup.m_giveUpButton, out popup.m_giveUpFadeGroup),
    ]).InStreakStyle();
}
