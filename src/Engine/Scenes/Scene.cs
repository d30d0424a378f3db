using Zarnock.Engine.Tasks;

namespace Zarnock.Engine.Scenes;

/// <summary>The root nodes that live and end together. What is added to a scene wakes up.</summary>
public sealed class Scene
{
    static readonly List<(string Name, Func<IEnumerable<Node>> Build)> s_known = [];
    static readonly List<Scene> s_loaded = [];
    static long s_lastHandle;

    /// <summary>An empty scene. One that sleeps keeps its nodes from waking until <see cref="Wake"/>.</summary>
    public Scene(string name, bool asleep = false)
    {
        Name = name;
        IsAwake = !asleep;
        s_loaded.Add(this);
    }

    /// <summary>All loaded scenes in the order of their loading, without the one for lasting objects.</summary>
    public static IReadOnlyList<Scene> Loaded => s_loaded;

    /// <summary>Where new nodes without a parent go: the scene that was loaded first.</summary>
    public static Scene Active => s_loaded.Count > 0 ? s_loaded[0] : throw new InvalidOperationException("No scene is loaded.");

    /// <summary>Holds what outlives its own scene.</summary>
    internal static Scene Lasting
    {
        get
        {
            if (field is { IsLoaded: true }) return field;
            field = new Scene("Lasting");
            s_loaded.Remove(field);
            return field;
        }
    }

    public string Name { get; }
    /// <summary>Unique within the process, never reused.</summary>
    public long Handle { get; } = ++s_lastHandle;
    public IReadOnlyList<Node> Roots => RootList;
    public bool IsAwake { get; private set; }
    public bool IsLoaded { get; private set; } = true;

    internal List<Node> RootList { get; } = [];

    /// <summary>Tells what a scene consists of. The first one told has index 0.</summary>
    public static void Define(string name, Func<IEnumerable<Node>> build)
    {
        if (s_known.Exists(s => s.Name == name)) throw new InvalidOperationException($"The scene \"{name}\" is already defined.");
        s_known.Add((name, build));
    }

    public static Task<Scene> Load(int index, bool additive = false, Action<Scene>? prepare = null) => 
        Load(s_known[index].Name, additive, prepare);

    /// <summary>
    /// Loads a scene in the next frame, beside the loaded ones or in their place. <paramref name="prepare"/> sees its nodes before they wake.
    /// </summary>
    public static async Task<Scene> Load(string name, bool additive = false, Action<Scene>? prepare = null)
    {
        var build = s_known.Find(s => s.Name == name).Build ?? throw new ArgumentException($"There is no scene \"{name}\".");
        await Wait.NextFrame();
        var scene = new Scene(name, asleep: true);
        try
        {
            foreach (var root in build()) scene.Add(root);
            prepare?.Invoke(scene);
        }
        catch
        {
            scene.Unload();
            throw;
        }
        if (!additive)
            foreach (var other in s_loaded.ToArray())
                if (other != scene) other.Unload();
        scene.Wake();
        return scene;
    }

    public static Scene? Find(string name) => s_loaded.Find(s => s.Name == name);

    /// <summary>The first component of a type in all scenes.</summary>
    public static T? FindFirst<T>(bool inactive = false) where T : class => FirstRoot(r => r.FindBelow<T>(inactive));

    /// <summary>All components of a type in all scenes, in the order of their trees.</summary>
    public static List<T> FindAll<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in AllRoots) root.FindAllBelow(found, inactive);
        return found;
    }

    public static Node? FindNode(string name) => FirstRoot(r => r.FindName(name));
    public static Node? FindTag(string tag) => FirstRoot(r => r.FindTag(tag));

    public void Add(Node root)
    {
        if (!IsLoaded) throw new InvalidOperationException($"The scene \"{Name}\" is unloaded.");
        if (root.Parent is not null || root.Scene != this) root.Enter(this);
    }

    public void Wake()
    {
        if (IsAwake) return;
        IsAwake = true;
        foreach (var root in RootList.ToArray()) root.RefreshActivity();
    }

    /// <summary>Ends the scene with everything in it, at once.</summary>
    public void Unload()
    {
        if (!IsLoaded) return;
        foreach (var root in RootList.ToArray()) root.DestroyNow();
        IsLoaded = false;
        s_loaded.Remove(this);
    }

    /// <summary>Ends everything, also what lasts, and forgets the definitions.</summary>
    internal static void Reset()
    {
        foreach (var scene in s_loaded.ToArray()) scene.Unload();
        Lasting.Unload();
        s_known.Clear();
    }

    static IEnumerable<Node> AllRoots => s_loaded.Append(Lasting).SelectMany(s => s.RootList);

    static T? FirstRoot<T>(Func<Node, T?> find) where T : class => AllRoots.Select(find).FirstOrDefault(found => found is not null);
}
