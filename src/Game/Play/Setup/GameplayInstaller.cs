/*
 * Declares the gameplay signals and then binds the services that levels of different modes share:
 * level flow, endgame and revival, timer, counters, hints, keyboard and tutorials. Classes such as
 * the level initializers receive these by injection, so a binding removed here shows up as a
 * missing dependency there.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Defeat;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Play.Timer;

namespace Zarnock.Game.Play;

/// <summary>Binds what levels of all modes share, for the whole program. What belongs to one screen is bound by the screen.</summary>
public sealed class GameplayInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Signals.DeclareGameplaySignals();
        Container.Bind<GameController>();
        Container.Bind<GameplayProvider>();
        Container.Bind<LevelBooking>();
        Container.Bind<LevelCorrectChecker>();
        Container.Bind<IEventCurrencyCount, ComplexLevelEventCurrencyCount>();
        // GameplayInfoProvider takes this class by its own type as the fallback, besides the array
        // of IGameplayInfo that it searches.
        Container.BindAll<DefaultGameplayInfo>();
        Container.Bind<GameplayInfoProvider>();
        Container.Bind<EndGameProcessorsContainer>();
        Container.Bind<ReviveProcessorsContainer>();
        Container.Bind<ReviveItemsContainerConfig>();
        Container.Bind<ReviveItemGenerator>();
        Container.BindAll<LevelTimerController>();
        Container.BindInterfaces<LevelAnalyticsController>();
        Container.BindInterfaces<LevelTimerPreLoadInit>();
        // The pools get a config made on the spot, apart from the FieldCounterRemoteConfig that is
        // bound as settings below.
        Container.BindFieldCounterPools(new FieldCounterConfig());
        Container.BindSettings<FieldCounterRemoteConfig>();
        Container.Bind<MasterMindProvider>();
        Container.BindSettings<HintConfig>();
        Container.BindInterfaces<HintInitializer>();
        Container.Bind<HintsRefillFactory>();
        Container.Bind<GetItemAnalyticsService>();
        Container.BindSettings<KeyboardConfig>();
        Container.Bind<KeyboardVisualProvider>();

        Container.BindSettings<TutorialRemoteConfig>();
        // Bound by its class, since EndlessGamePlayInitializer injects it that way to choose the
        // counter.
        Container.Bind<EndlessTutorialProvider>();
        Container.Bind<ITutorialProvider, TutorialProvider>();
    }
}
