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

    protected override void BindKeyboard() => BindPart(m_keyboardController, typeof(SolitaireDeckController));
}

public sealed class SolitaireEventGameplayInstaller : BaseSolitaireGameplayInstaller
{
    [Wired] internal SolitaireStreakController m_streakController = null!;

    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<SolitaireStreakController>().From(m_streakController);
        Container.BindInterfaces<SolitaireRewardPreviewElement>();
        Container.Bind<BaseEndgameController, SolitaireEndGameController>();
        Container.Bind<BaseSaveController, SolitaireEventSaveController>();
        Container.Bind<ISolitaireGameplayProvider, SolitaireEventGameplayProvider>();
        Container.Bind(typeof(SolitaireEventGamePlayInitializer), [typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}

public sealed class SolitaireEndlessGameplayInstaller : BaseSolitaireGameplayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, EndlessEndGameController>();
        Container.Bind<BaseSaveController, SolitaireEndlessSaveController>();
        Container.Bind<ISolitaireGameplayProvider, SolitaireEndlessGameplayProvider>();
        Container.Bind(typeof(SolitaireEndlessGameplayInitializer), [typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}
