using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.App;

/// <summary>Binds what a module's content consists of in the container of that content.</summary>
static class ModuleBindings
{
    public static void Install(Container container, IEnumerable<Node> roots)
    {
        var nodes = roots.ToArray();
        foreach (var behaviour in nodes.SelectMany(root => root.FindAllBelow<Animator>(inactive: true)).SelectMany(animator => animator.Behaviours))
            container.BindAll(behaviour);
        // The module before those that rely on it.
        BaseModule[] parts = [.. nodes.SelectMany(root => root.FindAllBelow<BaseModule>(inactive: true)).OrderBy(part => part is Module ? 1 : part is ModuleViewBase ? 2 : 3)];
        foreach (var part in parts) part.InstallBindings(container);
        // Of a module's scenes only one has the module itself.
        if (parts is not [Module, ..]) return;
        container.BindInterfaces<Registrator>();
        container.SetOrder<Registrator>(-1);
    }
}

/// <summary>Does so for a module that is one tree of nodes.</summary>
sealed class TemplateModuleInstaller : ComponentInstaller
{
    public override void InstallBindings() => ModuleBindings.Install(Container, [Node]);
}
