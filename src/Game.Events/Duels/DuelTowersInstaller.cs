/*
 * Registers what the duel event needs: settings and rules, content loading, the opponent and the
 * score, and the exit from a level. Two definitions then connect it to the general code, one as an
 * event category and one as a level mode. They hold factories that take the container, so their
 * objects are built when a factory is called and not during installation.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Exit;

namespace Zarnock.Game.Events.Duels;

/// <summary>The duel towers: an event in which the player races the people of the town through their own sayings.</summary>
public sealed class DuelTowersInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<DuelTowersRemoteConfig>();
        Container.Bind<DuelTowersDataProvider>();

        Container.Bind<DuelTowersLevelLoaderPathCreator>();
        Container.BindAll<DuelTowersRemoteEventLevelsLoader>();
        Container.BindAll<DuelTowersEventBundleProvider>();
        Container.BindAll<DuelTowersContentLoader>();
        Container.BindInterfaces<DuelTowersPreloadContentProcessor>();
        Container.BindInterfaces<DuelTowersLanguageChangeListener>();

        Container.BindAll<DuelTowersLifetimeController>();
        // This controller asks the lifetime whether an event is active, and drives the bot. The
        // bot moves on only in its Tick, so it must be reachable as ITickable as well as by its
        // own type.
        Container.BindAll<DuelTowersEventController>();
        Container.BindAll<DuelTowersBotController>();
        // Starts the opponent when a level is shown in duel mode, except after a mere change of
        // the board's size.
        Container.BindInterfaces<DuelTowersActivationElement>();
        Container.BindInterfaces<DuelTowersLevelStateListener>();
        Container.Bind<ILevelExitBehaviour, DuelTowersLevelExitBehaviour>();
        Container.BindDebugPage<DuelTowersDebugGameController>();

        // Goal resolves the bundle provider bound above, while the other factories create their
        // objects. The lambdas are static and capture nothing, so whatever they need must come
        // from the container.
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.DuelTowers)
        {
            WaitsForInvitation = true,
            Schedule = static container => container.Create<DuelTowersScheduleDataProvider>(),
            HasQuotes = static _ => true,
            Start = static container => container.Create<DuelTowersStartBehaviour>(),
            Finish = static container => container.Create<DuelTowersFinishBehaviour>(),
            Fixation = static container => container.Create<DuelTowersSettingsFixationController>(),
            Goal = static container => container.Resolve<DuelTowersEventBundleProvider>(),
        });
        // The mode named here is the one that the activation element and the gameplay initializer
        // check, so the three must agree.
        Container.Bind<LevelModeDefinition>().From(new LevelModeDefinition(ELevelMode.DuelTowers)
        {
            Info = static container => container.Create<DuelTowersLevelModeInfo>(),
            Levels = static container => container.Create<DuelTowersLevelConfigController>(),
            Start = static container => container.Create<DuelTowersModeStartLevelController>(),
            GamePanel = typeof(DuelTowersGamePanel),
            AutoPlay = static container => container.Create<DuelTowersModeTestBehaviour>(),
        });
    }
}
