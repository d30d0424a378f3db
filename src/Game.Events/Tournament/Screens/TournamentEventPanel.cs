/*
 * Shows the running tournament: a description, the time left, the leaderboard and, on a panel of
 * its own, the points counter. InitializePanelElements first brings the stored tournament and its
 * rivals up to date, then fills the widgets from them, and HidePanel stops them again. The
 * templates below build this panel and the enter button, whose progress widget shows the points as
 * a bare number.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Tournament;

/// <summary>The tournament's main panel.</summary>
public sealed class TournamentEventPanel : BaseEventPanel
{
    [Wired] internal ContestLobby m_lobby = null!;
    [Wired] internal TimeLeftWidget m_eventTimerWidget = null!;
    [Wired] internal TournamentLeaderboardWidget m_leaderboardWidget = null!;
    [Wired] internal Glyphora m_descriptionText = null!;

    [Inject] TournamentController Controller { get; set; } = null!;
    [Inject] TournamentStorageModel Tournament { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    public override void HidePanel(bool hideInstant)
    {
        // What was started on opening ends here, the counter too, since that is a separate panel
        // which hiding this one would leave to itself.
        m_eventTimerWidget.Stop();
        m_leaderboardWidget.Dispose();
        Panels.HideCounterPanel(EventName);
        base.HidePanel(hideInstant);
    }

    protected override void InitializePanelElements()
    {
        // Two saves tell which tournament it is. Where the game ended between them, the rivals are missing.
        if (Tournament.Data.TournamentEventId != EventId) Controller.StartEvent(EventId);
        // Must come before the leaderboard is initialized, as that reads the standings at once.
        Controller.BotsController?.ForceUpdateBots();

        m_lobby.Open(OnClosePanel, OnInfoButtonClicked);
        m_descriptionText.SetText(Terms.Translate("tournament.description", Controller.GetPlayerWinPoints()));
        // The time left is worked out anew at each call, from the record's end and the clock in
        // UTC.
        m_eventTimerWidget.Follow(() => Record.EndDateTime - Time.UtcNow, ShowExpiredPanel);
        m_leaderboardWidget.Initialize();
        Panels.ShowCounterPanel<TournamentEventCounterPanel>(EventName, EventId, static _ => { });
    }

    protected override void OnCloseButtonClicked()
    {
        // Once the leaderboard is set up, closing leads home through the lobby. Before that the
        // base class closes the panel.
        if (m_leaderboardWidget.IsInitialized) m_lobby.GoHome();
        else base.OnCloseButtonClicked();
    }

    /// <summary>
    /// Without a close button the tutorial panel takes itself for the first showing: it reports its
    /// steps and is left by its continue button.
    /// </summary>
    protected override bool ShowTutorialPanelCloseButton() => Tournament.Data.IsTutorialCompleted;

    protected override void TutorialPanelClosed()
    {
        // The rules can be opened again later, and closing them then must not complete the
        // tutorial a second time.
        if (!Tournament.Data.IsTutorialCompleted) Controller.CompleteTutorial();
    }

    void OnInfoButtonClicked()
    {
        Analytics.CustomEvent("tap_to_info");
        OpenInfoPopup();
    }
}

sealed class TournamentEventPanelTemplate : Template<TournamentEventPanel>
{
    /// <summary>
    /// The lobby is created here, as Build needs it before any wiring. The board's height leaves
    /// room for the first place and nine rows below it.
    /// </summary>
    protected override Node Build(TournamentEventPanel panel) => (panel.m_lobby = new()).Build(panel,
        ContestLobby.Sky(Color.Hex("F6DFB2")), ContestLobby.Title("tournament.title", out _),
        TimeLeftWidget.Create(UiRect.Row(50, -166), out panel.m_eventTimerWidget),
        ContestKit.Picture("podium", UiRect.Box(560, 300, 0, -226, Anchor.Top)),
        Kit.Text("", 36, out panel.m_descriptionText, rect: UiRect.Row(56, -540, left: 60, right: 60)).OneLine(),
        TournamentLeaderboardWidget.Create(UiRect.Box(960, TournamentLeaderboardWidget.HeightOf(rows: 9), 0, -620, Anchor.Top), out panel.m_leaderboardWidget));
}

sealed class TournamentEnterButtonTemplate : Template<DefaultEventEnterButtonWidget>
{
    protected override Node Build(DefaultEventEnterButtonWidget widget)
    {
        var tile = EventEnterButtonTemplates.Tile(widget, new TournamentEnterProgressWidget(), EventEnterButtonTemplates.Sign("trophy"));
        tile.GetComponent<Shape>()!.Color = Kit.CoralInk;
        return tile;
    }
}

/// <summary>Points have no end.</summary>
public sealed class TournamentEnterProgressWidget : BaseEventEnterProgressWidget
{
    [Inject] TournamentController Tournament { get; set; } = null!;

    /// <summary>
    /// The 0 stands in the place of a maximum, which UpdateProgressView ignores.
    /// </summary>
    public override void ShowWidget(EventStorageData data) => UpdateProgressView(Tournament.GetCurrentPlayerPoints(), 0);

    protected override void UpdateProgressView(int current, int max) => m_progressText.SetText($"{current}");
}
