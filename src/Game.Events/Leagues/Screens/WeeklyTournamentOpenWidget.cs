using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Drives the button of the leagues in the menu: the player's league and place, or a lock that tells how many levels are missing.</summary>
public sealed class WeeklyTournamentOpenWidget : UIPanelWidget
{
    [Wired] internal UIButtonWidget m_button = null!;
    [Wired] internal LockedBubbleWidget m_lockedBubble = null!;
    [Wired] internal Node m_unlockedRoot = null!, m_lockedRoot = null!, m_demotionWarning = null!;
    [Wired] internal Glyphora m_leagueText = null!, m_placeText = null!;
    [Wired] internal WeeklyTournamentThemeApplier m_themeApplier = null!;
    internal string m_infoLocalizationKey = "weekly.locked";

    [Inject] WeeklyTournamentModule Module { get; set; } = null!;
    [Inject] WeeklyTournamentModel Model { get; set; } = null!;
    [Inject] WeeklyTournamentProvider Provider { get; set; } = null!;
    [Inject] WeeklyTournamentFactory Factory { get; set; } = null!;
    [Inject] ITutorialProvider Tutorial { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;

    protected override void InternalInitialization()
    {
        LifeTimeDisposables.Add(Module.IsTournamentActive.Subscribe(_ => UpdateView()));
        LifeTimeDisposables.Add(Model.EventRatingUpdateCommand.Subscribe(_ => UpdateView()));
        LifeTimeDisposables.Add(m_button.EventButtonClick.Where(_ => IsShown).Subscribe(_ => OnClick()));
        Terms.Changed.Add(UpdateView);
    }

    protected override void InternalDeinitialization()
    {
        base.InternalDeinitialization();
        Terms.Changed.Remove(UpdateView);
        m_lockedBubble.Node.ActiveSelf = false;
    }

    void UpdateView()
    {
        m_button.Node.ActiveSelf = Provider.IsTournamentActive && !Tutorial.IsTutorial();
        if (!m_button.Node.ActiveSelf) return;

        var isOpen = Module.IsActive;
        (m_unlockedRoot.ActiveSelf, m_lockedRoot.ActiveSelf, m_demotionWarning.ActiveSelf) = (isOpen, !isOpen, isOpen && Provider.IsUserInDownLeague);
        // No level's number: the quote of the day and the like count, too.
        m_leagueText.SetText(isOpen ? Provider.GetLeagueName() : Provider.LevelsLeftToUnlock is > 0 and var left ? Terms.Translate("weekly.to_go", left) : "");
        if (!isOpen) return;
        m_placeText.SetText($"{Model.Player.Place}");
        m_themeApplier.Apply();
    }

    void OnClick()
    {
        // A lesson of the menu may hold back what would have begun the leagues.
        if (!Module.IsActive && Provider.IsTournamentAvailable) Factory.CreateAction().Execute();
        if (Module.IsActive)
        {
            // The invitation may still be waiting for its turn.
            if (Provider.IsTournamentHasShown) UIManager.ShowPanel<WeeklyTournamentPanel>();
            else Popups.ForceShowPopup(Provider.CreateStartPopupData(ignoreLimits: true));
        }
        else if (m_lockedBubble.IsShowing)
        {
            m_lockedBubble.HideWidget();
        }
        else
        {
            m_lockedBubble.UpdateMessageText(Terms.Translate(m_infoLocalizationKey, Provider.LevelsLeftToUnlock));
            m_lockedBubble.Node.PointAt(m_button.Rect);
            m_lockedBubble.ShowWidget();
        }
    }

    public static WeeklyTournamentOpenWidget Create()
    {
        var widget = new WeeklyTournamentOpenWidget();
        return ContestKit.InMenu(widget, widget.Build(), BaseBoosterBubbleWidget.Create(out widget.m_lockedBubble));
    }

    Node Build()
    {
        m_lockedRoot = Kit.Box(UiRect.Fill(), EventEnterButtonTemplates.LockedColor, 44, Kit.Icon("lock", UiRect.Box(84, 84, 0, 12), EventEnterButtonTemplates.PadlockColor));
        m_unlockedRoot = new("Unlocked", rect: UiRect.Fill())
        {
            ContestKit.Picture("", UiRect.Box(112, 112, 0, 24)).InLeague(WeeklyTournamentResourcesConfig.Icon),
            Kit.Box(UiRect.Box(60, 60, -12, 12, Anchor.TopLeft), Kit.Ink, Corners.Round, Kit.Text("", 30, out m_placeText, FontWeight.Bold, Color.White)),
        };
        m_demotionWarning = Kit.Box(UiRect.Box(52, 52, 4, 10, Anchor.TopRight), Kit.Coral, Corners.Round, Kit.Icon("arrow-down", UiRect.Box(34, 34), Color.White));
        return ContestKit.Tile(Kit.CardColor, out m_button, m_unlockedRoot, m_lockedRoot, m_demotionWarning, ContestKit.TileLabel("Leagues", out m_leagueText))
            .InLeague(WeeklyTournamentResourcesConfig.Ground).Themed(out m_themeApplier);
    }
}
