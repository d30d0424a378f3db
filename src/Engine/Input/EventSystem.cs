using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Input;

/// <summary>
/// Brings the player's input to the components it is meant for: asks the raycasters what lies under a pointer, knows the selected node,
/// and lets its one current <see cref="InputModule"/> work each frame.
/// </summary>
public sealed class EventSystem : Component
{
    static readonly List<EventSystem> s_all = [];
    static readonly List<IRaycaster> s_raycasters = [];

    readonly List<InputModule> m_modules = [];
    bool m_isSelecting;

    /// <summary>The one enabled first, or null.</summary>
    public static EventSystem? Current => s_all.Count > 0 ? s_all[0] : null;

    public static IReadOnlyList<EventSystem> All => s_all;
    public static IReadOnlyList<IRaycaster> Raycasters => s_raycasters;

    public InputModule? CurrentModule { get; private set; }

    public Node? SelectedNode { get; private set; }

    /// <summary>What is selected, or was before nothing was: Tab goes on from there.</summary>
    public Node? LastSelected { get; private set; }

    /// <summary>Raised when a node is to be selected that is already: somebody wants the focus to stay there.</summary>
    public event Action<Node>? SelectedAgain;

    /// <summary>Selected when a module starts and nothing else is.</summary>
    public Node? FirstSelected { get; set; }

    /// <summary>False while the player works in another window.</summary>
    public bool HasFocus => InputState.Current.HasFocus;

    /// <summary>How many pixels a pressed pointer moves before it drags.</summary>
    public int DragThreshold { get; set; } = 10;

    /// <summary>Whether keys move between controls, submit and cancel.</summary>
    public bool SendsNavigation { get; set; } = true;

    /// <summary>Whether Tab begins by itself while nothing is selected. A program that says where its keys begin turns it off.</summary>
    public bool BeginsWithTab { get; set; } = true;

    /// <summary>Says which nodes the arrow keys may find by themselves; all, when it is not set.</summary>
    public Predicate<Node>? CanNavigateTo { get; set; }

    public static void AddRaycaster(IRaycaster raycaster)
    {
        if (!s_raycasters.Contains(raycaster)) s_raycasters.Add(raycaster);
    }

    public static void RemoveRaycaster(IRaycaster raycaster) => s_raycasters.Remove(raycaster);

    /// <summary>Calls every enabled handler of a node. False when there is none.</summary>
    public static bool Execute(Node? target, EventData data, EventKind kind)
    {
        if (!Exists(target) || !target.ActiveInHierarchy) return false;
        var handled = false;
        // Handlers may add or remove components.
        for (var i = 0; i < target.Components.Count; i++)
        {
            var component = target.Components[i];
            if (!kind.IsHandledBy(component)) continue;
            kind.Invoke(component, data);
            handled = true;
        }
        return handled;
    }

    /// <summary>The nearest node, from this one upward, with an enabled handler.</summary>
    public static Node? FindHandler(Node? from, EventKind kind)
    {
        for (var node = from; Exists(node); node = node.Parent)
            for (var i = 0; i < node.Components.Count; i++)
                if (kind.IsHandledBy(node.Components[i])) return node;
        return null;
    }

    /// <summary>Executes on the nearest handler upward, and tells who it was.</summary>
    public static Node? ExecuteUpward(Node? from, EventData data, EventKind kind)
    {
        var handler = FindHandler(from, kind);
        return Execute(handler, data, kind) ? handler : null;
    }

    /// <summary>Asks all raycasters; the topmost hit comes first.</summary>
    public void RaycastAll(PointerEventData pointer, List<RaycastResult> results)
    {
        results.Clear();
        for (var i = 0; i < s_raycasters.Count; i++)
            if (Exists(s_raycasters[i])) s_raycasters[i].Raycast(pointer, results);
        if (results.Count > 1) results.Sort(RaycastResult.Compare);
    }

    /// <summary>Selects a node, or nothing, and tells the old and the new one.</summary>
    public void Select(Node? node, EventData? data = null)
    {
        // A handler that selects something else while being told would be overruled in the next line.
        if (m_isSelecting) return;
        if (node == SelectedNode)
        {
            if (node is not null) SelectedAgain?.Invoke(node);
            return;
        }
        m_isSelecting = true;
        try
        {
            data ??= new EventData(this);
            var previous = SelectedNode;
            Execute(previous, data, EventKind.Deselect);
            SelectedNode = node;
            LastSelected = node ?? LastSelected;
            Execute(node, data, EventKind.Select);
        }
        finally
        {
            m_isSelecting = false;
        }
    }

    public bool IsPointerOverNode(int pointerId = -1) => CurrentModule?.IsPointerOverNode(pointerId) ?? false;

    /// <summary>Looks again for the modules on this node, after one came, went or changed.</summary>
    public void RefreshModules()
    {
        m_modules.Clear();
        foreach (var component in Node.Components)
            if (component is InputModule { IsActiveAndEnabled: true } module) m_modules.Add(module);
        if (CurrentModule is not null && !m_modules.Contains(CurrentModule)) ChangeModule(null);
    }

    protected override void OnEnabled()
    {
        s_all.Add(this);
        RefreshModules();
    }

    protected override void OnDisabled()
    {
        ChangeModule(null);
        s_all.Remove(this);
    }

    /// <summary>Lets the current module work. Called once a frame for the current system.</summary>
    public void Process()
    {
        if (!Exists(SelectedNode)) SelectedNode = null;
        if (m_modules.Count > 0 && CurrentModule != m_modules[0] && (CurrentModule is null || !m_modules.Contains(CurrentModule)))
            ChangeModule(m_modules[0]);
        CurrentModule?.Process();
    }

    void ChangeModule(InputModule? module)
    {
        if (module == CurrentModule) return;
        var previous = CurrentModule;
        CurrentModule = module;
        previous?.Deactivate();
        module?.Activate();
    }
}
