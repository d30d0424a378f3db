/*
 * Adds the endless endgame, end-of-move and save classes to the base bindings, and binds the
 * initializer under its own type, its base class and its interface, so it can be asked for as any
 * of them.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Play;

public sealed class EndlessGamePlayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, EndlessEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, EndlessSaveController>();
        Container.Bind(typeof(EndlessGamePlayInitializer), [typeof(EndlessGamePlayInitializer), typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}
