/*
 * Registers the classes of the booster module with the container, so that they can receive each
 * other through their constructors. The first group holds configs, storage access, the level and
 * global cores, and the classes that follow a level's start and end. The timed, session and
 * pre-level groups come after it. The storage models are not listed, since they carry
 * IAutoBindDataModel.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Rewards;

/// <summary>Binds the boosters, and the three ways in which a level comes by them.</summary>
public sealed class GameBoosterModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<BoostersRemoteConfig>();
        Container.Bind<GameBoosterConfigContainer>();
        Container.Bind<GameBoosterDataProvider>();
        // LevelBoosterCore is asked for as a class by GameBoosterCore and the level listeners, and
        // it also implements ILevelBoosterCore and IPreLoadInit.
        Container.BindAll<LevelBoosterCore>();
        Container.Bind<GlobalBoosterCore>();
        Container.BindAll<GameBoosterCore>();
        Container.Bind<BoosterActivation>();
        Container.BindInterfaces<LevelBoosterActivationElement>();
        Container.BindInterfaces<LevelBoosterLevelStartProcessor>();
        // Nothing calls this listener by its class: it does its work by subscribing to signals in
        // IInitializable.Initialize.
        Container.BindInterfaces<LevelBoosterLevelStateListener>();
        Container.Bind<BoosterStorageContainer>();
        // Needs BoosterStorageContainer from the line above to reach the old counts.
        Container.BindAll<BoosterMigrationProcess>();

        Container.BindAll<TimedBoosterCore>();
        Container.BindInterfaces<TimedBoosterLevelStartProcessor>();

        Container.BindSettings<SessionBoosterConfig>();
        Container.Bind<SessionBoosterDataProvider>();
        Container.Bind<SessionBoosterAnalytics>();
        Container.BindInterfaces<SessionBoosterAnalyticsEventParametersProvider>();
        Container.BindAll<SessionBoosterRestartProvider>();
        Container.BindAll<SessionBoosterCore>();
        Container.BindInterfaces<SessionBoosterLevelStartProcessor>();
        Container.BindDebugPage<SessionBoosterDebugGameController>();

        Container.BindSettings<PreLevelBoosterRemoteConfig>();
        Container.Bind<PreLevelBoosterModuleProvider>();
        Container.Bind<PreLevelBoosterTutorialChecker>();
        Container.BindAll<PreLevelBoosterCore>();
        Container.BindInterfaces<PreLevelBoosterLevelStartProcessor>();
        Container.BindAll<PreLevelBoosterAnalyticsEventParameters>();
        Container.BindInterfaces<PreLevelBoosterOffer>();
        Container.Bind<PreLevelBoosterCheats>();
        Container.BindDebugPage<PreLevelBoosterDebugGameController>();
    }
}
