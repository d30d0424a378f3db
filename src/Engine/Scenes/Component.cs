namespace Zarnock.Engine.Scenes;

/// <summary>
/// A behaviour of a node. Its life: created, injected, awake, enabled, started before its first update, updated every frame,
/// disabled, destroyed at the end of the frame.
/// </summary>
public abstract class Component : EngineObject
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

    protected internal virtual void OnAwake() { }
    protected internal virtual void OnEnabled() { }
    protected internal virtual void OnStart() { }
    protected internal virtual void OnFixedUpdate() { }
    protected internal virtual void OnUpdate() { }
    protected internal virtual void OnLateUpdate() { }
    protected internal virtual void OnDisabled() { }
    protected internal virtual void OnDestroyed() { }

    protected internal virtual void OnParentChanged() { }
    protected internal virtual void OnChildrenChanged() { }
    protected internal virtual void OnRectSizeChanged() { }
    /// <summary>A canvas or canvas group above this node came, went or changed.</summary>
    protected internal virtual void OnCanvasHierarchyChanged() { }
    /// <summary>A clip has just written fields of this component.</summary>
    protected internal virtual void OnAnimationApplied() { }

    public T? GetComponent<T>() where T : class => Node.GetComponent<T>();

    internal void AttachTo(Node node)
    {
        if (m_node is not null)
            throw new InvalidOperationException($"{GetType().Name} already belongs to \"{m_node.Name}\".");
        m_node = node;
    }

    internal void MarkDestroyed() => IsDestroyed = true;
}
