using System.Collections;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Scenes;

/// <summary>
/// One object of a scene: a name, a place, components and children. Trees are written as nested initialisers:
/// <c>new Node("Card") { new Image(), new Node("Title") { title } }</c>.
/// </summary>
public sealed partial class Node : EngineObject, IEnumerable<EngineObject>
{
    readonly List<Node> m_children = [];
    readonly List<Component> m_components = [];
    bool m_activeSelf = true;
    Scene? m_scene;

    public Node(string name = "Node", bool active = true, string tag = "", int layer = 0, UiRect? rect = null) : base(name)
    {
        m_activeSelf = active;
        Tag = tag;
        Layer = layer;
        Rect = rect;
        rect?.AttachTo(this);
    }

    public string Tag { get; set; }
    public int Layer { get; set; }

    public Node? Parent { get; private set; }
    public IReadOnlyList<Node> Children => m_children;
    public IReadOnlyList<Component> Components => m_components;

    /// <summary>The rectangle of a node that lives on a canvas; null for one placed freely in the world.</summary>
    public UiRect? Rect { get; private set; }

    public bool ActiveSelf
    {
        get => m_activeSelf;
        set
        {
            if (m_activeSelf == value) return;
            m_activeSelf = value;
            if (Parent is null ? m_scene is not null : Parent.ActiveInHierarchy) RefreshActivity();
            if (Rect is not null) Layout.Mark(Rect);
        }
    }

    /// <summary>Active itself, with all its parents, and part of a scene: a tree still being built sleeps.</summary>
    public bool ActiveInHierarchy => m_activeSelf && !IsDestroyed && (Parent?.ActiveInHierarchy ?? m_scene is not null);

    /// <summary>The scene that holds this tree, or null while it is built.</summary>
    public Scene? Scene => Parent is null ? m_scene : Parent.Scene;

    /// <summary>Adds a component, as one of several in a nested initialiser.</summary>
    public void Add(Component component)
    {
        component.AttachTo(this);
        if (component is UiComponent) EnsureRect();
        m_components.Add(component);
        Lifecycle.Refresh(component);
    }

    public void Add(Node child) => child.SetParent(this, keepWorldPlacement: false);

    public void Add(IEnumerable<Node> children)
    {
        foreach (var child in children) Add(child);
    }

    public T AddComponent<T>() where T : Component, new()
    {
        var component = new T();
        Add(component);
        return component;
    }

    /// <summary>The first component of a type or interface, or null.</summary>
    public T? GetComponent<T>() where T : class
    {
        foreach (var component in m_components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    public int SiblingIndex
    {
        get => Parent?.m_children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is not { } parent) return;
            parent.m_children.Remove(this);
            parent.m_children.Insert(Math.Clamp(value, 0, parent.m_children.Count), this);
            parent.Rect?.MarkOrderChanged();
            parent.Notify(Component.Calls.ChildrenChanged);
        }
    }

    public void SetParent(Node? parent, bool keepWorldPlacement = true)
    {
        if (parent == Parent) return;
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"\"{Name}\" can't become a child of its own descendant.");

        var (position, rotation, scale) = keepWorldPlacement ? (Position, Rotation, LossyScale) : default;
        var previous = Parent;
        previous?.m_children.Remove(this);
        m_scene?.Forget(this);
        // A child given up stays in its scene.
        m_scene = parent is null ? previous?.Scene : null;
        m_scene?.Keep(this);
        Parent = parent;
        parent?.m_children.Add(this);
        if (parent?.Rect is not null) EnsureRect();
        if (Rect is not null) Rect.Refresh();
        else MarkPlacementChanged();
        if (keepWorldPlacement) PlaceInWorld(position, rotation, scale);

        previous?.Rect?.MarkOrderChanged();
        parent?.Rect?.MarkOrderChanged();
        Rect?.OnMovedInTree();
        previous?.Notify(Component.Calls.ChildrenChanged);
        parent?.Notify(Component.Calls.ChildrenChanged);
        Notify(Component.Calls.ParentChanged);
        RefreshActivity();
    }

    /// <summary>Whatever hangs below a rectangle has one too: the canvas lays out the whole tree.</summary>
    void EnsureRect()
    {
        if (Rect is not null) return;
        Rect = new UiRect { AnchoredPosition = new(m_localPosition.X, m_localPosition.Y) };
        Rect.AttachTo(this);
        foreach (var child in m_children) child.EnsureRect();
    }

    /// <summary>Makes this a root of a scene, or of none.</summary>
    internal void Enter(Scene? scene)
    {
        if (Parent is not null) SetParent(null);
        m_scene?.Forget(this);
        m_scene = scene;
        scene?.Keep(this);
        RefreshActivity();
    }

    internal void Forget(Component component) => m_components.Remove(component);

    private protected override void End()
    {
        Lifecycle.End(this);
        if (Parent is { IsDestroyed: false } parent)
        {
            parent.m_children.Remove(this);
            parent.Notify(Component.Calls.ChildrenChanged);
        }
        m_scene?.Forget(this);
    }

    internal void MarkDestroyed() => IsDestroyed = true;

    internal void RefreshActivity()
    {
        // Callbacks may add or remove components and children.
        foreach (var component in m_components.ToArray()) Lifecycle.Refresh(component);
        foreach (var child in m_children.ToArray())
            if (child.m_activeSelf) child.RefreshActivity();
    }

    internal void Notify(Action<Component> call)
    {
        for (var i = 0; i < m_components.Count; i++) call(m_components[i]);
    }

    IEnumerator<EngineObject> IEnumerable<EngineObject>.GetEnumerator() => m_components.Concat<EngineObject>(m_children).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => ((IEnumerable<EngineObject>)this).GetEnumerator();
}
