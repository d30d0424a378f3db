/*
 * Binds the controllers, factories and processors that the gameplay of a tutorial level is
 * resolved from. The field, keyboard and counter are instances that the panel's template has made,
 * so they must be set before InstallBindings runs; BindPart binds them as they are. The rest is
 * bound by type and left to the container to create.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Defeat;
using Zarnock.Game.Play.Keyboard;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Binds what a level of the guided start has in place of the campaign's.</summary>
public sealed class GameplayTutorialPanelInstaller : ComponentInstaller
{
    [Wired] internal GameplayTutorialFieldController m_fieldController = null!;
    [Wired] internal GameplayTutorialKeyboardController m_keyboardController = null!;
    [Wired] internal GameplayTutorialFieldCounterController m_fieldCounterController = null!;

    public override void InstallBindings()
    {
        BindPart<BaseFieldController>(m_fieldController);
        BindPart<BaseKeyboardController>(m_keyboardController);
        BindPart<FieldCounterController>(m_fieldCounterController);
        Container.Bind<FieldGeneratorFactory>();
        Container.Bind<FieldMechanicsFactory>();
        Container.Bind<IFieldMechanicsController, FieldMechanicsController>();
        Container.Bind<FieldCounterFactory>();
        Container.Bind<IKeyboardFactory, KeyboardFactory>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseHighlightingProcessor>();
        // Bound under its own type, by which the panel asks for it, and under its base.
        Container.Bind(typeof(GameplayTutorialEndGameController), [typeof(GameplayTutorialEndGameController), typeof(BaseEndgameController)]);
        Container.Bind<BaseSaveController, GameplayTutorialSaveController>();
        Container.Bind<IGameplayInitializer, GameplayTutorialLevelInitializer>();
        Container.Bind<IDefeatLevelPopup, GameplayTutorialLevelPopupController>();
    }

    void BindPart<TBase>(TBase part) where TBase : Component
    {
        // The keyboard, for example, is found as GameplayTutorialKeyboardController, as
        // BaseKeyboardController and by each interface it implements.
        Container.Bind(part.GetType(), [part.GetType(), typeof(TBase), .. part.GetType().GetInterfaces()]).From(part);
        // The container didn't create the part, so its injected fields have to be requested
        // separately.
        Container.QueueInject(part);
    }
}
