/*
 * Wires the streak tournament into the game: settings, provider, controllers, reminders, parts of
 * the menu and result screens, debug tools, and the pieces the event system asks for by category.
 * The category definition holds factories, so its behaviours are built only when one is called
 * with the container. The loss warnings take two forms, a progress popup and a revive popup, and
 * one shared condition decides on both.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Streak;

/// <summary>The tournament of one day, which ten wins in a row win.</summary>
public sealed class StreakTournamentInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<StreakTournamentRemoteConfig>();
        Container.Bind<StreakTournamentProvider>();
        Container.Bind<StreakTournamentAnalytics>();
        Container.Bind<StreakTournamentBotsController>();
        Container.BindAll<StreakTournamentController>();
        // Keyed by event name, this creator serves tournaments with a style; the plain
        // notifications bound next serve those without.
        Container.Bind<IEventReskinDataCreator, StreakTournamentNotificationsCreator>(EventsConstants.EventsNames.StreakTournament);
        Container.BindInterfaces<StreakTournamentPlainNotifications>();
        Container.BindPart(ScreenPlace.Menu, OpenStreakTournamentButtonController.Create);
        Container.BindPart(ScreenPlace.ResultProgress, StreakTournamentResultWidget.Create);
        Container.BindPart(ScreenPlace.Menu, UnlockStreakTournamentButtonController.Create);
        Container.Bind<AfterLevelAutoTest, StreakTournamentSkipProgressEventPanelAutoTest>();
        Container.BindDebugPage<StreakTournamentEventDebugInitializer>();
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.StreakTournament)
        {
            Schedule = static container => container.Create<StreakTournamentEventScheduleDataProvider>(),
            Start = static container => container.Create<StreakTournamentEventStartBehaviour>(),
            Finish = static container => container.Create<StreakTournamentEventFinishBehaviour>(),
            Fixation = static container => container.Create<StreakTournamentEventSettingsFixationController>(),
            AddProgress = static (container, wins) =>
            {
                // Wins are added one at a time through the bots controller, at most 10 of them: 14
                // wins make 10 calls, zero or a negative number makes none. More would be of no
                // use, as 10 already fill the streak.
                for (var win = 0; win < Math.Min(wins, StreakTournamentRemoteConfig.StreakCountToComplete); win++) container.Resolve<StreakTournamentBotsController>().AddWin();
            },
        });
        BindWarnings();
    }

    /// <summary>Who is about to give up a level is told that the tournament goes with it.</summary>
    void BindWarnings()
    {
        // Both popups below use this placement for leaving to the menu.
        const EInterstitialShowPlacement Exit = EInterstitialShowPlacement.StreakTournamentFailExit;
        // Has to stay bound, since both factories below resolve it.
        Container.Bind<StreakTournamentLoseProgressPopupCondition>();
        Container.Bind<LoseProgressPopupResourcesData>().From(static container => new LoseProgressPopupResourcesData(
            typeof(StreakTournamentLoseProgressPanel), Priority: 10, container.Resolve<StreakTournamentLoseProgressPopupCondition>())
        {
            DataCreator = new() { InterExitToMenuPlacement = Exit, InterRestartFromSettingsPlacement = EInterstitialShowPlacement.StreakTournamentRestartSettings },
        });
        Container.Bind<RevivePanelAsset>().From(static container => new RevivePanelAsset(
            RevivePopupType.StreakTournaments, typeof(StreakTournamentLosePopup), container.Resolve<StreakTournamentLoseProgressPopupCondition>())
        {
            Analytics = new(StreakTournamentLoseProgressPanel.RevivePlacement, InterExitToMenuPlacement: Exit),
        });
    }
}

public sealed class StreakTournamentLoseProgressPopupCondition(StreakTournamentProvider provider) : LoseProgressPopupCondition
{
    /// <summary>
    /// All three must hold: the tournament is unfinished, enabled and has time left; the streak is
    /// still short of 10; and the start has been announced, so nobody is warned of losing something
    /// they have not heard of.
    /// </summary>
    public override bool CheckPopupCanShowed() => provider is { CanShowStreakProgress: true, IsPlayerWins: false, IsAnnounced: true };
}
