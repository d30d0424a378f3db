using System.Collections.Concurrent;
using Zarnock.Engine.Tasks;

namespace Zarnock.Engine.Scenes;

/// <summary>The components that want one of the per-frame calls. A class that doesn't override the call is never listed.</summary>
sealed class FrameCalls(Func<Component, bool> overrides, ComponentState listed, Action<Component> call)
{
    readonly ConcurrentDictionary<Type, bool> m_overrides = new();
    readonly FrameList<Component> m_components = new(component =>
    {
        // A disabled component leaves the list here, not when it is disabled.
        if (component.Has(ComponentState.Enabled)) Lifecycle.Call(component, call);
        else component.State &= ~listed;
        return component.Has(listed);
    });

    public void Add(Component component)
    {
        if (component.Has(listed) || !m_overrides.GetOrAdd(component.GetType(), static (_, given) => given.overrides(given.component), (overrides, component))) return;
        component.State |= listed;
        m_components.Add(component);
    }

    public void Run() => m_components.Run();
}
