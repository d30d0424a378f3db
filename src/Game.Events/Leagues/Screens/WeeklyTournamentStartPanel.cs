using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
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
        Model.MarkTournamentAsShown();
        Settings.CacheSettings();
        Analytics.SendTournamentEvent(TournamentReports.PopupShow);

        Subscribe(m_closeButton.EventButtonClick, _ =>
        {
            if (!Model.IsTutorialCompleted) UIManager.ShowPanel<WeeklyTournamentTutorialPanel>();
            OnClosePanel(EStackablePanelCloseAction.Play);
        });
    }
}

sealed class WeeklyTournamentStartPanelTemplate : Template<WeeklyTournamentStartPanel>
{
    protected override Node Build(WeeklyTournamentStartPanel panel) => Kit.Popup(panel,
        Kit.Text("event.new", 38, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 44)),
        ContestKit.Heading(out panel.m_leagueText),
        EventKit.Stage(UiRect.Box(100, 400), ContestKit.Picture("", UiRect.Box(300, 300)).InLeague(WeeklyTournamentResourcesConfig.Icon)),
        Kit.Message(out _, "weekly.invitation", 40),
        ContestKit.OnlyButton("common.continue", out panel.m_closeButton)).Themed(out panel.m_themeApplier);
}

/// <summary>Points at the button of the leagues until the player leaves the menu, by whatever way. It is in the way of nothing.</summary>
public sealed class WeeklyTournamentTutorialPanel : UIPanelAnimated
{
    [Wired] internal LockedBubbleWidget m_bubble = null!;

    WeeklyTournamentOpenWidget? m_target;

    [Inject] WeeklyTournamentModule Module { get; set; } = null!;
    [Inject] PoolablePanelsPresenter Menus { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_target = Menus.TryGetPanel<EndlessMenuPanel>()?.Node.FindBelow<WeeklyTournamentOpenWidget>(inactive: true);
        m_bubble.UpdateMessageText(Terms.Translate("weekly.pointer"));
    }

    public override void Tick()
    {
        if (State != PanelState.Show) return;
        if (m_target is null || !Menus.IsPanelShown<EndlessMenuPanel>())
        {
            Module.CompleteTutorial();
            InvokeHidePanel();
            return;
        }
        m_bubble.Node.PointUpAt(m_target.m_button.Rect);
        m_bubble.ShowWidget();
    }
}

sealed class WeeklyTournamentTutorialPanelTemplate : Template<WeeklyTournamentTutorialPanel>
{
    protected override Node Build(WeeklyTournamentTutorialPanel panel)
    {
        var bubble = BaseBoosterBubbleWidget.Create(out panel.m_bubble, isBelow: true);
        (panel.m_layerOrder, panel.m_bubble.m_intervalToClose, panel.m_bubble.m_hideOnAnyClick) = (Kit.ScreenOrder + 1, 0, false);
        return new("WeeklyTournamentTutorialPanel", rect: UiRect.Fill()) { panel, bubble };
    }
}

/// <summary>The rules of the leagues.</summary>
public sealed class WeeklyTournamentInfoPanel : DailyTournamentInfoPanel
{
    [Inject] WeeklyTournamentModel Model { get; set; } = null!;

    protected override bool IsPanelShown() => Model.Data.IsInfoPanelHasShown;

    protected override void MarkPanelAsShowed()
    {
        Model.Data.IsInfoPanelHasShown = true;
        Model.Save();
    }
}

sealed class WeeklyTournamentInfoPanelTemplate : Template<WeeklyTournamentInfoPanel>
{
    protected override Node Build(WeeklyTournamentInfoPanel panel) => ContestKit.InfoPopup(panel, "event.how", "event.got_it",
        ContestKit.Rule("reward-medal", Color.White, "weekly.rule_points", out _),
        ContestKit.Rule("bolt", Kit.Plum, "weekly.rule_combo", out _),
        ContestKit.Rule("arrow-up", Kit.Teal, "weekly.rule_leagues", out _));
}
