/*
 * Sets up the container for a level of the calendar: the bindings of the base class first, then
 * the classes that end, save and initialize such a level.
 */
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

public sealed class MonthlyGamePlayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, MonthlyEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, MonthlySaveController>();
        // One class goes under three types, so it can be asked for as itself, as the base class or
        // as the interface.
        Container.Bind(typeof(MonthlyGamePlayInitializer), [typeof(MonthlyGamePlayInitializer), typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}

public sealed class MonthlyGamePlayInitializer : BaseGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.MonthlyEvent;
}
