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

    /// <summary>See <see cref="Layers"/>.</summary>
    public int Layer { get; set; }

    public Node? Parent { get; private set; }
    public IReadOnlyList<Node> Children => m_children;
    public IReadOnlyList<Component> Components => m_components;

    /// <summary>The scene that holds this tree, or null while it is built.</summary>
    public Scene? Scene => Parent is null ? m_scene : Parent.Scene;

    /// <summary>The rectangle of a node that lives on a canvas; null for one placed freely in the world.</summary>
    public UiRect? Rect { get; private set; }

    public bool ActiveSelf
    {
        get => m_activeSelf;
        set
        {
            if (m_activeSelf == value) return;
            m_activeSelf = value;
            RefreshActivity();
            if (Rect is not null) Layout.Mark(Rect);
        }
    }

    /// <summary>Active itself, with all its parents, and part of a scene: a tree still being built sleeps.</summary>
    public bool ActiveInHierarchy { get => field && !IsDestroyed; private set; }

    /// <summary>How often this node was deactivated, by its own or a parent's change.</summary>
    internal int Deactivations { get; private set; }

    /// <summary>Adds a component, as one of several in a nested initialiser.</summary>
    public void Add(Component component)
    {
        ThrowIfDestroyed();
        component.AttachTo(this);
        if (component is UiComponent) EnsureRect();
        m_components.Add(component);
        component.OnAttached();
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

    /// <summary>The place among the parent's children, or among the scene's roots. Values beyond the end mean the end.</summary>
    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (IsDestroyed || Siblings is not { } siblings) return;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.OnChildrenChanged();
        }
    }

    public void MoveFirst() => SiblingIndex = 0;
    public void MoveLast() => SiblingIndex = int.MaxValue;

    /// <summary>
    /// Hangs this node, as the last child, under another one, or with null among the roots of its scene. The place in the world is kept,
    /// or else the place relative to the parent. A rectangle keeps its anchors either way.
    /// </summary>
    public void SetParent(Node? parent, bool keepWorldPlacement = true)
    {
        if (parent == Parent) return;
        ThrowIfDestroyed();
        parent?.ThrowIfDestroyed();
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"\"{Name}\" can't become a child of its own descendant.");

        var (position, rotation, scale) = keepWorldPlacement ? (Position, Rotation, LossyScale) : default;
        var previous = Parent;
        var scene = Scene;
        Siblings?.Remove(this);
        Parent = parent;
        m_scene = parent is null ? scene : null;
        Siblings?.Add(this);
        if (parent?.Rect is not null) EnsureRect();
        if (Rect is not null) Rect.Refresh();
        else MarkPlacementChanged();
        if (keepWorldPlacement) PlaceInWorld(position, rotation, scale);

        Rect?.OnMovedInTree();
        previous?.OnChildrenChanged();
        parent?.OnChildrenChanged();
        Notify(Component.Calls.ParentChanged);
        RefreshActivity();
    }

    /// <summary>Keeps this node, with all below it, alive when its scene ends.</summary>
    public void OutliveScene() => Scene.Lasting.Add(this);

    List<Node>? Siblings => Parent is null ? m_scene?.RootList : Parent.m_children;

    /// <summary>Whatever hangs below a rectangle has one too: the canvas lays out the whole tree.</summary>
    void EnsureRect()
    {
        if (Rect is not null) return;
        Rect = new UiRect { AnchoredPosition = new(m_localPosition.X, m_localPosition.Y) };
        Rect.AttachTo(this);
        foreach (var child in m_children) child.EnsureRect();
    }

    /// <summary>Makes this a root of a scene.</summary>
    internal void Enter(Scene scene)
    {
        ThrowIfDestroyed();
        SetParent(null);
        Siblings?.Remove(this);
        m_scene = scene;
        scene.RootList.Add(this);
        RefreshActivity();
    }

    internal void Forget(Component component) => m_components.Remove(component);

    private protected override void End()
    {
        Lifecycle.End(this);
        Siblings?.Remove(this);
        if (Parent is { IsDestroyed: false } parent) parent.OnChildrenChanged();
    }

    void OnChildrenChanged()
    {
        Rect?.MarkOrderChanged();
        Notify(Component.Calls.ChildrenChanged);
    }

    /// <summary>Brings activity up to date in the whole tree first, so that every callback sees it as it is.</summary>
    internal void RefreshActivity()
    {
        if (UpdateActivity()) RefreshComponents();
    }

    internal void Notify(Action<Component> call)
    {
        for (var i = 0; i < m_components.Count; i++)
            if (m_components[i].Has(ComponentState.Awake)) Lifecycle.Call(m_components[i], call);
    }

    bool UpdateActivity()
    {
        var active = m_activeSelf && (Parent is null ? m_scene is { IsAwake: true } : Parent.ActiveInHierarchy);
        if (active == ActiveInHierarchy) return false;
        ActiveInHierarchy = active;
        if (!active) Deactivations++;
        foreach (var child in m_children) child.UpdateActivity();
        return true;
    }

    void RefreshComponents()
    {
        // Callbacks may add or remove components and children.
        foreach (var component in m_components.ToArray()) Lifecycle.Refresh(component);
        foreach (var child in m_children.ToArray()) child.RefreshComponents();
    }

    void ThrowIfDestroyed()
    {
        if (IsDestroyed) throw new InvalidOperationException($"\"{Name}\" is destroyed.");
    }

    IEnumerator<EngineObject> IEnumerable<EngineObject>.GetEnumerator() => m_components.Concat<EngineObject>(m_children).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => ((IEnumerable<EngineObject>)this).GetEnumerator();
}
