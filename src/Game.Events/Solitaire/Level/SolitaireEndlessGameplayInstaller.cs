/*
 * Adds the endless mode's end game, saves, provider and initializer to the shared card bindings.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEndlessGameplayInstaller : BaseSolitaireGameplayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, EndlessEndGameController>();
        Container.Bind<BaseSaveController, SolitaireEndlessSaveController>();
        Container.Bind<ISolitaireGameplayProvider, SolitaireEndlessGameplayProvider>();
        // Bound under both contracts, so a request for the base class or the interface leads to
        // this type.
        Container.Bind(typeof(SolitaireEndlessGameplayInitializer), [typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}
