/*
 * Shows the invitation to the leagues and records that the player has seen it once they press the
 * button. The template builds the nodes and fills the wired fields; ShowPanel then applies the
 * league's look and sets its title. The button marks the tournament as shown, fixes the week's
 * settings, opens the tutorial if it is still to be done, and closes the panel.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Invites the player to the leagues, once.</summary>
public sealed class WeeklyTournamentStartPanel : StackablePanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!;
    [Wired] internal Glyphora m_leagueText = null!;
    [Wired] internal WeeklyTournamentThemeApplier m_themeApplier = null!;

    [Inject] WeeklyTournamentModel Model { get; set; } = null!;
    [Inject] WeeklyTournamentProvider Provider { get; set; } = null!;
    [Inject] WeeklyTournamentCacheSettingsController Settings { get; set; } = null!;
    [Inject] WeeklyTournamentAnalytics Analytics { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_themeApplier.Apply();
        m_leagueText.SetText(Provider.GetLeagueTitle());
        Analytics.SendTournamentEvent(TournamentReports.PopupShow);

        Subscribe(m_closeButton.EventButtonClick, _ =>
        {
            // Not sooner: who ends the game on the invitation is invited again.
            Model.MarkTournamentAsShown();
            // Saves the model too, and with it the mark set just above, which
            // MarkTournamentAsShown puts only in memory. In the other order the mark would wait
            // for some later save.
            Settings.CacheSettings();
            if (!Model.IsTutorialCompleted) UIManager.ShowPanel<WeeklyTournamentTutorialPanel>();
            OnClosePanel(EStackablePanelCloseAction.Play);
        });
    }
}

sealed class WeeklyTournamentStartPanelTemplate : Template<WeeklyTournamentStartPanel>
{
    /// <summary>
    /// The applier looks for marked nodes below its own, so Themed goes on the popup's root, above
    /// the picture that InLeague marks.
    /// </summary>
    protected override Node Build(WeeklyTournamentStartPanel panel) => Kit.Popup(panel,
        Kit.Text("event.new", 38, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 44)),
        ContestKit.Heading(out panel.m_leagueText),
        EventKit.Stage(UiRect.Box(100, 400), ContestKit.Picture("", UiRect.Box(300, 300)).InLeague(WeeklyTournamentResourcesConfig.Icon)),
        Kit.Message(out _, "weekly.invitation", 40),
        ContestKit.OnlyButton("common.continue", out panel.m_closeButton)).Themed(out panel.m_themeApplier);
}
