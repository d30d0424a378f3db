namespace Zarnock.Engine.Scenes;

/// <summary>Brings components from one state of their life to the next and calls them each frame.</summary>
[Unfinished("start, the update calls, deferred destruction")]
static class Lifecycle
{
    /// <summary>Wakes, enables or disables a component after its own or its node's activity changed.</summary>
    public static void Refresh(Component component)
    {
        var active = component.IsActiveAndEnabled;
        if (component.IsAttached && component.Node.ActiveInHierarchy && !component.State.HasFlag(ComponentState.Awake))
        {
            component.State |= ComponentState.Awake;
            component.OnAwake();
            active = component.IsActiveAndEnabled;
        }
        if (active == component.State.HasFlag(ComponentState.Enabled)) return;
        component.State ^= ComponentState.Enabled;
        if (active) component.OnEnabled();
        else component.OnDisabled();
    }
}
