/*
 * Sets up play for a duel. The base bindings come first, then the duel's own end of game, end of
 * move, saving and initializer. The initializer rejects each saved board, so a duel that was left
 * isn't resumed.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Duels;

public sealed class DuelTowersGameplayInitializer : BaseGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.DuelTowers;

    /// <summary>The opponent begins anew, and so does the player.</summary>
    protected override bool CheckCorrectSaveData(SaveLevelData save) => false;
}

public sealed class DuelTowersSaveController : BaseSaveController;

public sealed class DuelTowersGameplayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, DuelTowersEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, DuelTowersSaveController>();
        // Bound under the base type and the interface, so code that asks for either gets the
        // initializer that refuses saved boards.
        Container.Bind(typeof(DuelTowersGameplayInitializer), [typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}
