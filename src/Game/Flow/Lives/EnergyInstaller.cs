using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Flow;

/// <summary>Binds the player's lives, and what becomes of a level that costs one.</summary>
public sealed class EnergyInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<EnergyConfig>();
        Container.BindAll<EnergyController>();
        Container.BindAll<EnergyStartProcessor>();
        Container.Bind<EnergyCounterWidgetController>();
        Container.Signals.Declare<HeartsAwaiter>(SignalRule.Optional);
        Container.Signals.Declare<GlobalBoosterStatusChangedSignal>(SignalRule.Optional);

        Container.Bind<DefeatLevelFactory>();
        Container.BindAll<UndecidedDefeats>();
        Container.Bind<ILoseProgressPopupProcessor, LoseProgressPopupProcessor>();
    }
}
