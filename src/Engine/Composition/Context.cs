using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

/// <summary>
/// Gives a part of the node tree a container of its own, which begins and ends with it. The order is: installers, queued objects, eager
/// objects; then the tree wakes up; then, before the first update, what wants to be initialised; from the next frame on it ticks.
/// </summary>
public abstract class Context : Component
{
    Container? m_container;

    public Container Container => m_container ?? throw new InvalidOperationException($"{Name} has no container yet.");

    public bool IsInstalled => m_container is not null;

    /// <summary>The nodes that this context serves.</summary>
    public abstract IReadOnlyList<Node> Roots { get; }

    // The kinds of installers, in the order in which they run. The third kind are the installers among the components of the node.
    public List<IInstaller> Installers { get; } = [];
    public List<IInstaller> AssetInstallers { get; } = [];
    public List<ITemplate> InstallerTemplates { get; } = [];

    /// <summary>The components that this context fills. Nested contexts look after their own.</summary>
    protected virtual void GetInjectables(List<Component> found)
    {
        foreach (var root in Roots) Collect(root);

        void Collect(Node node)
        {
            if (node.GetComponent<ObjectContext>() is { } nested && nested != this)
            {
                found.Add(nested);
                return;
            }
            foreach (var component in node.Components)
                if (component != this) found.Add(component);
            foreach (var child in node.Children) Collect(child);
        }
    }

    private protected void Install(Container container, Action<Container>? extraBindings = null, Component? receiver = null, object?[]? arguments = null)
    {
        m_container = container;
        container.Bind(GetType(), [typeof(Context), GetType()]).From(this);
        extraBindings?.Invoke(container);

        Run(Installers);
        Run(AssetInstallers);
        Run([.. Node.Components.OfType<IInstaller>()]);
        foreach (var template in InstallerTemplates)
        {
            var installer = template.Create();
            Node.Add(installer.Node);
            Run([(IInstaller)installer]);
        }

        var components = new List<Component>();
        GetInjectables(components);
        foreach (var component in components)
            if (component != receiver && component is not ObjectContext && !IsInstaller(component)) container.QueueInject(component);
        if (receiver is not null) container.Inject(receiver, arguments!);
#if DEBUG
        // Told before the first of them stops the start. What nothing needs yet stops nothing. A release binds what was tested, and starts sooner.
        if (container.Parent is null && container.FindFaults() is { } faults) Log.Error(faults);
#endif
        container.Start();
        foreach (var nested in components.OfType<ObjectContext>()) nested.Install(container);

        bool IsInstaller(Component component) => component is IInstaller && component.Node == Node;

        void Run(IReadOnlyList<IInstaller> installers)
        {
            // Installers may add others of a later kind.
            for (var i = 0; i < installers.Count; i++)
            {
                container.Inject(installers[i]);
                installers[i].InstallBindings();
            }
        }
    }

    internal sealed override bool SurroundsOthers => true;

    protected sealed override void OnStart()
    {
        if (m_container is null) return;
        m_container.Initialize();
        GameHost.Current.Loop.Ticks.Add(Tick);
        GameHost.Current.LowMemory.Add(m_container.ClearPools);
    }

    protected sealed override void OnDestroyed()
    {
        GameHost.Current.Loop.Ticks.Remove(Tick);
        if (m_container is null) return;
        GameHost.Current.LowMemory.Remove(m_container.ClearPools);
        m_container.Dispose();
    }

    void Tick()
    {
        if (IsActiveAndEnabled) m_container!.Tick();
    }
}
