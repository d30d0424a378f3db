using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Defeat;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;

namespace Zarnock.Game.Play;

/// <summary>Binds what every level mode's screen has: it sits on the screen's template, beside its context.</summary>
public abstract class BaseGamePlayInstaller : ComponentInstaller
{
    [Wired] internal HintController m_hintController = null!;
    [Wired] internal AbstractKeyboardController m_keyboardController = null!;

    public override void InstallBindings()
    {
        Container.Bind<FieldCounterFactory>();
        Container.Bind<FieldGeneratorFactory>();
        Container.BindAll<DefeatLevelPopupController>();
        Container.BindAll<BaseHighlightingProcessor>();
        BindKeyboard();
        BindHints();
        Container.Bind<FieldMechanicsFactory>();
        Container.Bind<IFieldMechanicsController, FieldMechanicsController>();
    }

    protected virtual void BindKeyboard()
    {
        Container.Bind<IKeyboardFactory, KeyboardFactory>();
        BindPart(m_keyboardController, typeof(BaseKeyboardController));
    }

    protected virtual void BindHints() => BindPart(m_hintController, typeof(HintController));

    /// <summary>A part of the screen, under its interfaces and the class by which others know it.</summary>
    protected void BindPart(object part, Type type)
    {
        Container.Bind(part.GetType(), [type, .. part.GetType().GetInterfaces()]).From(part);
        Container.QueueInject(part);
    }
}
