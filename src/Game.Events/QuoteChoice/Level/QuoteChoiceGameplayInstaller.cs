/*
 * Sets up the classes for playing a level of the mode: the shared default bindings come first,
 * then the mode's own endgame, save and initializer classes.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceGameplayInitializer : BaseGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.QuoteChoice;
}

/// <summary>
/// Adds nothing to the base; it gives the mode its own class to bind for BaseSaveController.
/// </summary>
public sealed class QuoteChoiceSaveController : BaseSaveController;

public sealed class QuoteChoiceGameplayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.Bind<BaseEndgameController, QuoteChoiceEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, QuoteChoiceSaveController>();
        Container.Bind(typeof(QuoteChoiceGameplayInitializer), [typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}
