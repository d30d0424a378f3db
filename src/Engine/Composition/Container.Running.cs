using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

public sealed partial class Container
{
    readonly Queue<object> m_queue = new();
    readonly HashSet<object> m_queued = new(ReferenceEqualityComparer.Instance);
    readonly List<(Type Type, int Order)> m_orders = [];
    readonly Hook m_ticks = new();
    IInitializable[] m_initializables = [];
    IDisposable[] m_disposables = [];
    ILateDisposable[] m_lateDisposables = [];
    Scene? m_scene;
    bool m_isStarted;

    /// <summary>Where nodes go that are made without a parent; null for the roots of the scene.</summary>
    public Node? DefaultParent { get; internal set; }

    /// <summary>Where they go without a default parent either.</summary>
    internal Scene Scene
    {
        get => m_scene is { IsLoaded: true } ? m_scene : Scene.Active;
        set => m_scene = value;
    }

    /// <summary>
    /// Has the members of an existing object filled when the container starts, or earlier if another object needs it before that.
    /// </summary>
    public void QueueInject(object target)
    {
        if (m_isStarted) Inject(target);
        else if (m_queued.Add(target)) m_queue.Enqueue(target);
    }

    /// <summary>The turn of a class in initialising and ticking; the lower the sooner, 0 for all others. Disposing goes the other way.</summary>
    public void SetOrder<T>(int order) => m_orders.Add((typeof(T), order));

    /// <summary>Fills what is queued, then makes the eager objects and those that want to be initialised, ticked or disposed.</summary>
    public void Start()
    {
        if (m_isStarted) return;
        while (m_queue.TryDequeue(out var target)) InjectIfQueued(target);
        m_isStarted = true;
        foreach (var binding in m_inOrder.ToArray())
            if (binding.IsEager && binding.ContractCount > 0) binding.Get();
        m_initializables = ResolveOwn<IInitializable>();
        var tickables = ResolveOwn<ITickable>();
        m_disposables = ResolveOwn<IDisposable>();
        m_lateDisposables = ResolveOwn<ILateDisposable>();
        foreach (var tickable in tickables) m_ticks.Add(tickable.Tick);
    }

    /// <summary>Initialises what wants it. From then on the container can tick.</summary>
    public void Initialize()
    {
        foreach (var initializable in m_initializables) Log.Try(initializable.Initialize);
    }

    public void Tick() => m_ticks.Run();

    /// <summary>Ends what the container drives, the last first.</summary>
    public void Dispose()
    {
        foreach (var disposable in m_disposables.Reverse()) Log.Try(disposable.Dispose);
        foreach (var disposable in m_lateDisposables.Reverse()) Log.Try(disposable.LateDispose);
        (m_initializables, m_disposables, m_lateDisposables) = ([], [], []);
        Signals.End();
    }

    /// <summary>A node for objects of one kind, by its path below the default parent: "Field/Cells".</summary>
    internal Node? Group(string path)
    {
        var node = DefaultParent;
        if (path.Length == 0) return node;
        foreach (var name in path.Split('/'))
        {
            var group = node is null ? Scene.Roots.FirstOrDefault(r => r.Name == name) : node.FindPath(name);
            if (group is null) Place(group = new Node(name), node);
            node = group;
        }
        return node;
    }

    /// <summary>Fills all components of a sleeping tree. A context in it fills what lies below it, from a container of its own.</summary>
    internal void InjectTree(Node node, Component? receiver = null, params object?[] arguments)
    {
        if (node.GetComponent<ObjectContext>() is { IsInstalled: false } context)
        {
            context.Install(this, receiver, arguments);
            return;
        }
        foreach (var component in node.Components.ToArray()) Inject(component, component == receiver ? arguments : []);
        foreach (var child in node.Children.ToArray()) InjectTree(child, receiver, arguments);
    }

    internal bool IsQueued(object target) => m_queued.Contains(target);

    internal void InjectIfQueued(object target)
    {
        if (m_queued.Remove(target)) Inject(target);
    }

    T[] ResolveOwn<T>() where T : class
    {
        if (!m_bindings.TryGetValue(typeof(T), out var bindings)) return [];
        var found = bindings.ToArray().Select(b => (T)b.Get()).Distinct(ReferenceEqualityComparer.Instance).Cast<T>();
        return [.. found.OrderBy(OrderOf)];
    }

    int OrderOf(object instance) => m_orders.FindLast(o => o.Type.IsInstanceOfType(instance)).Order;
}
