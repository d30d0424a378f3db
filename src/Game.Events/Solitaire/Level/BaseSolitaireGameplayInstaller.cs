/*
 * Binds the hints initializer, move processor, analytics and factory that the card screens share;
 * the endless and event installers call it first and then add their own end game, saves, provider
 * and initializer.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Binds what the screens with a card table have in common.</summary>
public abstract class BaseSolitaireGameplayInstaller : BaseDefaultGamePlayInstaller
{
    [Wired] internal BaseSolitaireHintsInitializer m_solitaireHintsInitializer = null!;

    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseSolitaireHintsInitializer>().From(m_solitaireHintsInitializer);
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<SolitaireAnalytics>();
        Container.Bind<SolitaireAnalyticsController>();
        Container.Bind<SolitaireFactory>();
    }

    /// <summary>
    /// The wired keyboard part is bound as the deck controller, the type that hints, saves and
    /// analytics inject.
    /// </summary>
    protected override void BindKeyboard() => BindPart(m_keyboardController, typeof(SolitaireDeckController));
}
