using System.Collections;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;

namespace Zarnock.Engine.Scenes;

/// <summary>
/// A behaviour of a node. Its life: created, injected, awake, enabled, started before its first update, updated every frame,
/// disabled, destroyed at the end of the frame.
/// </summary>
public abstract class Component : FrameBehaviour
{
    Node? m_node;
    bool m_enabled = true;

    /// <summary>The node that holds this component. It stays readable after both are destroyed.</summary>
    public Node Node => m_node ?? throw new InvalidOperationException($"{GetType().Name} belongs to no node yet.");

    public bool IsAttached => m_node is not null;

    public override string Name
    {
        get => m_node?.Name ?? base.Name;
        set
        {
            if (m_node is null) base.Name = value;
            else m_node.Name = value;
        }
    }

    public bool Enabled
    {
        get => m_enabled;
        set
        {
            if (m_enabled == value) return;
            m_enabled = value;
            Lifecycle.Refresh(this);
        }
    }

    /// <summary>Enabled on a node that is active with all its parents.</summary>
    public bool IsActiveAndEnabled => m_enabled && !IsDestroyed && m_node is { ActiveInHierarchy: true };

    internal ComponentState State { get; set; }

    /// <summary>Starts before the others and is destroyed after those of its tree, which rely on it.</summary>
    internal virtual bool SurroundsOthers => false;

    internal bool Has(ComponentState state) => (State & state) != 0;

    /// <summary>The component has a node, which may not be in a scene yet.</summary>
    protected internal virtual void OnAttached() { }

    protected virtual void OnAwake() { }
    protected virtual void OnEnabled() { }
    protected virtual void OnStart() { }
    protected virtual void OnDisabled() { }

    protected virtual void OnParentChanged() { }
    protected virtual void OnChildrenChanged() { }
    /// <summary>The rectangle has another size, or another pivot, from which everything in it is measured.</summary>
    protected virtual void OnRectSizeChanged() { }
    /// <summary>A canvas or canvas group above this node came, went or changed.</summary>
    protected virtual void OnCanvasHierarchyChanged() { }
    /// <summary>A clip has just written fields of this component.</summary>
    protected virtual void OnAnimationApplied() { }

    /// <summary>Starts a procedure that goes on frame by frame. Its first step runs now. See <see cref="Routine"/>.</summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        if (!Node.ActiveInHierarchy) throw new InvalidOperationException($"\"{Name}\" is inactive and can't run a routine.");
        return GameHost.Current.StartRoutine(new Routine(this, steps));
    }

    public T? GetComponent<T>() where T : class => Node.GetComponent<T>();

    internal void AttachTo(Node node)
    {
        if (m_node is not null)
            throw new InvalidOperationException($"{GetType().Name} already belongs to \"{m_node.Name}\".");
        m_node = node;
    }

    private protected override void End()
    {
        Lifecycle.End(this);
        m_node?.Forget(this);
    }

    /// <summary>Whether the class has a call of its own for each frame. Comparing the calls tells it without looking through the class.</summary>
    internal static class Overrides
    {
        public static readonly Func<Component, bool> FixedUpdate = static c => c.OverridesFixedUpdate;
        public static readonly Func<Component, bool> Update = static c => c.OverridesUpdate;
        public static readonly Func<Component, bool> LateUpdate = static c => c.OverridesLateUpdate;
    }

    bool OverridesFixedUpdate => new Action(OnFixedUpdate) != new Action(base.OnFixedUpdate);
    bool OverridesUpdate => new Action(OnUpdate) != new Action(base.OnUpdate);
    bool OverridesLateUpdate => new Action(OnLateUpdate) != new Action(base.OnLateUpdate);

    /// <summary>The calls above, for those who bring them.</summary>
    internal static class Calls
    {
        public static readonly Action<Component> Awake = static c => c.OnAwake();
        public static readonly Action<Component> Enabled = static c => c.OnEnabled();
        public static readonly Action<Component> Start = static c => c.OnStart();
        public static readonly Action<Component> FixedUpdate = static c => c.OnFixedUpdate();
        public static readonly Action<Component> Update = static c => c.OnUpdate();
        public static readonly Action<Component> LateUpdate = static c => c.OnLateUpdate();
        public static readonly Action<Component> Disabled = static c => c.OnDisabled();
        public static readonly Action<Component> Destroyed = static c => c.OnDestroyed();
        public static readonly Action<Component> ParentChanged = static c => c.OnParentChanged();
        public static readonly Action<Component> ChildrenChanged = static c => c.OnChildrenChanged();
        public static readonly Action<Component> RectSizeChanged = static c => c.OnRectSizeChanged();
        public static readonly Action<Component> CanvasHierarchyChanged = static c => c.OnCanvasHierarchyChanged();
        public static readonly Action<Component> AnimationApplied = static c => c.OnAnimationApplied();
    }
}
