/*
 * Shows the tournament and leads to its end. InitializePanelElements fills the lobby, then goes
 * straight to ShowFinishPanel if the tournament is won or lost, and otherwise offers the tutorial.
 * Only when that is completed does the timer get an action that ends the panel as time runs out.
 * ShowFinishPanel waits until the win or lose panel is gone and then leads home.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Streak;

/// <summary>The main panel of a streak tournament. One that is won, lost or out of time shows its end over it.</summary>
public sealed class StreakTournamentEventPanel : BaseEventPanel
{
    [Wired] internal ContestLobby m_lobby = null!;
    [Wired] internal StreakTournamentArena m_arena = null!;
    [Wired] internal StreakTournamentStatsWidget m_stats = null!;
    [Wired] internal TimeLeftWidget m_timer = null!;

    [Inject] StreakTournamentDataModel Model { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;
    [Inject] StreakTournamentAnalytics Analytics { get; set; } = null!;
    [Inject] Container Container { get; set; } = null!;

    public override void HidePanel(bool hideInstant)
    {
        m_timer.Stop();
        base.HidePanel(hideInstant);
    }

    protected override void InitializePanelElements()
    {
        Record.IsFirstStart = false;
        m_lobby.Open(OnClosePanel, OpenInfoPopup);
        m_timer.Follow(Provider.GetDurationToEnd);
        m_stats.Show();
        m_arena.Show(Model.Data, isBefore: false);
        Analytics.SendTournamentEvent(Record, TournamentReports.OpenLobby);

        if (Provider.IsPlayerWins || Provider.IsPlayerLost) ShowFinishPanel().Forget();
        else Container.Create<StreakTournamentTutorialController>().ShowTutorial(forceShow: false, OnTutorialCompleted);
    }

    /// <summary>Its own lesson comes instead.</summary>
    protected override bool NeedShowInfoPopup() => false;

    void OnTutorialCompleted()
    {
        // The panel may have been hidden while the tutorial ran; then neither the timer nor the
        // hint may start.
        if (State is not (PanelState.Showing or PanelState.Show)) return;
        // Followed again, now with an action, so that running out of time does not break into the
        // tutorial.
        m_timer.Follow(Provider.GetDurationToEnd, () => ShowFinishPanel().Forget());
        if (Model.Data.WinStreakCount == 0) m_arena.PointOutPlayer();
    }

    async Task ShowFinishPanel()
    {
        m_timer.Node.ActiveSelf = false;
        m_lobby.HideButtons();
        HideRules();
        Panels.RemoveFromStack(EventName, EEventResourcesType.EventPanel, EEventResourcesType.EventFinishPanel);

        var data = new BaseFinishEventPanelData(EventName, EventId);
        // Anything but a win gets the lose panel, which tells a loss from a timeout itself.
        BaseEventFinishPanel? panel = Provider.IsPlayerWins
            ? await UIManager.ShowPanelType<StreakTournamentWinPanel>(data)
            : await UIManager.ShowPanelType<StreakTournamentLosePanel>(data);
        // The token ends the wait if this panel is destroyed first.
        await Wait.Until(() => !Exists(panel), DestroyToken);
        m_lobby.GoHome();
    }
}
