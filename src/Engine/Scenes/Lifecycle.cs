/*
 * Carries components through waking, enabling, starting, frame calls and destruction, with the
 * flags in each component's State as the record of what has been done. Refresh compares those
 * flags with the present activity and makes the calls that are due; a newly enabled component is
 * queued for its start and offered to the three frame lists. Each frame phase empties the start
 * queues before it runs its list. Objects given to DestroyLater wait until DestroyPending, and End
 * takes down a component or a whole tree.
 */
namespace Zarnock.Engine.Scenes;

/// <summary>Brings components from one state of their life to the next and calls them each frame.</summary>
static class Lifecycle
{
    static readonly FrameCalls s_fixedUpdates = new(Component.Overrides.FixedUpdate, ComponentState.InFixedUpdates, Component.Calls.FixedUpdate);
    static readonly FrameCalls s_updates = new(Component.Overrides.Update, ComponentState.InUpdates, Component.Calls.Update);
    static readonly FrameCalls s_lateUpdates = new(Component.Overrides.LateUpdate, ComponentState.InLateUpdates, Component.Calls.LateUpdate);
    static readonly Queue<Component> s_earlyStarts = new();
    static readonly Queue<Component> s_starts = new();
    static readonly List<EngineObject> s_destroyLater = [];

    /// <summary>Wakes, enables or disables a component after its own or its node's activity changed.</summary>
    public static void Refresh(Component component)
    {
        if (component.IsDestroyed) return;
        if (component.IsAttached && component.Node.ActiveInHierarchy && !component.Has(ComponentState.Awake))
        {
            // The flag is set before the call, so a Refresh from within OnAwake, or one after it
            // has failed, doesn't wake the component again.
            component.State |= ComponentState.Awake;
            Call(component, Component.Calls.Awake);
        }
        // Read only now, because OnAwake may have disabled or destroyed the component.
        var active = component.IsActiveAndEnabled;
        if (active == component.Has(ComponentState.Enabled)) return;
        // The flag is known to differ from the activity here, so flipping it makes them agree.
        component.State ^= ComponentState.Enabled;
        if (!active)
        {
            Call(component, Component.Calls.Disabled);
            return;
        }
        // Has is true if either flag is set: a component disabled and enabled again before its
        // start is not queued twice.
        if (!component.Has(ComponentState.Started | ComponentState.WaitsForStart))
        {
            component.State |= ComponentState.WaitsForStart;
            (component.SurroundsOthers ? s_earlyStarts : s_starts).Enqueue(component);
        }
        s_fixedUpdates.Add(component);
        s_updates.Add(component);
        s_lateUpdates.Add(component);
        Call(component, Component.Calls.Enabled);
    }

    public static void FixedUpdate() => Run(s_fixedUpdates);
    public static void Update() => Run(s_updates);
    public static void LateUpdate() => Run(s_lateUpdates);

    public static void DestroyLater(EngineObject target) => s_destroyLater.Add(target);

    public static void DestroyPending()
    {
        // Destroying may give up more: that ends in the same frame.
        for (var i = 0; i < s_destroyLater.Count; i++) s_destroyLater[i].DestroyNow();
        s_destroyLater.Clear();
    }

    /// <summary>Ends a node with all below it: everything is disabled first, then told of its end.</summary>
    public static void End(Node node)
    {
        List<Component>? surrounding = null;
        DisableAll(node);
        FinishAll(node);
        // FinishAll collects parents before children, so going backwards ends the inner ones first
        // and the outermost last.
        for (var i = (surrounding?.Count ?? 0) - 1; i >= 0; i--) Finish(surrounding![i]);

        static void DisableAll(Node node)
        {
            // Copies are walked because the calls may add or remove components and children.
            foreach (var component in node.Components.ToArray()) Disable(component);
            foreach (var child in node.Children.ToArray()) DisableAll(child);
        }

        void FinishAll(Node node)
        {
            foreach (var component in node.Components.ToArray())
            {
                if (component.SurroundsOthers) (surrounding ??= []).Add(component);
                else Finish(component);
            }
            foreach (var child in node.Children.ToArray()) FinishAll(child);
            node.MarkDestroyed();
        }
    }

    public static void End(Component component)
    {
        Disable(component);
        Finish(component);
    }

    public static void Reset()
    {
        // This comes first, since what runs while objects are destroyed may still queue starts.
        DestroyPending();
        s_earlyStarts.Clear();
        s_starts.Clear();
    }

    /// <summary>Calls into code that may fail: its error is logged and the frame goes on.</summary>
    public static void Call<T>(T target, Action<T> call) where T : EngineObject
    {
        try
        {
            call(target);
        }
        catch (Exception e)
        {
            Log.Exception(e, target);
        }
    }

    static void Run(FrameCalls calls)
    {
        Start();
        calls.Run();
    }

    static void Start()
    {
        // The early queue is asked again before each start, so a surrounding component enabled by
        // an OnStart goes ahead of the ordinary ones still waiting.
        while (s_earlyStarts.TryDequeue(out var component) || s_starts.TryDequeue(out component))
        {
            component.State &= ~ComponentState.WaitsForStart;
            // Disabled or destroyed while it waited: it is dropped without a start, and enabling
            // it later queues it anew.
            if (!component.Has(ComponentState.Enabled)) continue;
            component.State |= ComponentState.Started;
            Call(component, Component.Calls.Start);
        }
    }

    static void Disable(Component component)
    {
        if (!component.Has(ComponentState.Enabled)) return;
        component.State &= ~ComponentState.Enabled;
        Call(component, Component.Calls.Disabled);
    }

    static void Finish(Component component)
    {
        // A call made earlier in the same teardown may already have destroyed it, though the
        // copied array still holds it.
        if (component.IsDestroyed) return;
        // What never woke is not told of its end.
        if (component.Has(ComponentState.Awake)) Call(component, Component.Calls.Destroyed);
        component.MarkDestroyed();
    }
}
