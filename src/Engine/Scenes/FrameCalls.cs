using System.Collections.Concurrent;
using System.Reflection;

namespace Zarnock.Engine.Scenes;

/// <summary>The components that want one of the per-frame calls. A class that doesn't override the call is never listed.</summary>
sealed class FrameCalls(string method, ComponentState listed, Action<Component> call)
{
    readonly ConcurrentDictionary<Type, bool> m_overrides = new();
    readonly List<Component> m_components = [];

    public void Add(Component component)
    {
        if (component.State.HasFlag(listed) || !Overrides(component.GetType())) return;
        component.State |= listed;
        m_components.Add(component);
    }

    public void Run()
    {
        // Components enabled by these calls wait for the next frame. Disabled ones leave the list here, not when they are disabled.
        var count = m_components.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var component = m_components[i];
            if (component.State.HasFlag(ComponentState.Enabled))
            {
                m_components[kept++] = component;
                Lifecycle.Call(component, call);
            }
            else
            {
                component.State &= ~listed;
            }
        }
        m_components.RemoveRange(kept, count - kept);
    }

    bool Overrides(Type type) => m_overrides.GetOrAdd(type, static (t, name) =>
        t.GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType != typeof(Component),
        method);
}
