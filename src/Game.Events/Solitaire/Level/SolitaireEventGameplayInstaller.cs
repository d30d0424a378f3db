/*
 * Adds what the event mode needs to the shared card bindings: the streak, the reward preview, and
 * its own end game, saves, provider and initializer.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireEventGameplayInstaller : BaseSolitaireGameplayInstaller
{
    [Wired] internal SolitaireStreakController m_streakController = null!;

    public override void InstallBindings()
    {
        base.InstallBindings();
        // The wired instance is bound, so the gameplay initializer and the save controller work on
        // the same streak.
        Container.Bind<SolitaireStreakController>().From(m_streakController);
        Container.BindInterfaces<SolitaireRewardPreviewElement>();
        Container.Bind<BaseEndgameController, SolitaireEndGameController>();
        Container.Bind<BaseSaveController, SolitaireEventSaveController>();
        Container.Bind<ISolitaireGameplayProvider, SolitaireEventGameplayProvider>();
        Container.Bind(typeof(SolitaireEventGamePlayInitializer), [typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}
