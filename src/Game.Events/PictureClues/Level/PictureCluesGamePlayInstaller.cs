/*
 * Binds what a level of this mode needs on top of the base bindings: its own end of game, saves
 * and initializer, with the default processor for the end of a move.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureCluesGamePlayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, PictureCluesEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, PictureCluesSaveController>();
        // Can be asked for by any of these three types.
        Container.Bind(typeof(PictureCluesGamePlayInitializer), [typeof(PictureCluesGamePlayInitializer), typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}

public sealed class PictureCluesSaveController : BaseSaveController;
