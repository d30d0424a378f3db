/*
 * Lets installers bind a component to a place on the screens: its type and factory are wrapped in
 * a template under that place, where ScreenParts resolves and instantiates them.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens;

public static class ScreenPartBindings
{
    /// <summary>Puts something on each screen that has this place.</summary>
    public static void BindPart<T>(this Container container, ScreenPlace place, Func<T> create) where T : Component =>
        container.Bind<ITemplate, PartTemplate>(place).From(new PartTemplate(typeof(T), create));

    /// <summary>
    /// Tells the component's type without having to make one; the factory runs at each Create.
    /// </summary>
    sealed class PartTemplate(Type type, Func<Component> create) : ITemplate
    {
        public Type ComponentType => type;
        public Component Create() => create();
    }
}
