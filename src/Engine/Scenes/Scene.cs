namespace Zarnock.Engine.Scenes;

/// <summary>The root nodes that live and end together. What is added to a scene wakes up.</summary>
[Unfinished("loading by index and name, objects that outlive their scene")]
public sealed class Scene
{
    static readonly List<Scene> s_loaded = [];

    readonly List<Node> m_roots = [];

    public Scene(string name)
    {
        Name = name;
        s_loaded.Add(this);
    }

    public static IReadOnlyList<Scene> Loaded => s_loaded;

    public string Name { get; }
    public IReadOnlyList<Node> Roots => m_roots;

    public void Add(Node root)
    {
        if (root.Parent is not null || root.Scene != this) root.Enter(this);
    }

    public void Unload()
    {
        foreach (var root in m_roots.ToArray()) root.DestroyNow();
        s_loaded.Remove(this);
    }

    internal static void UnloadAll()
    {
        foreach (var scene in s_loaded.ToArray()) scene.Unload();
    }

    internal void Keep(Node root) => m_roots.Add(root);
    internal void Forget(Node root) => m_roots.Remove(root);
}
