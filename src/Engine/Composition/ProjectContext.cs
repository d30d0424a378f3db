using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

/// <summary>The context of the whole program. It exists before the first scene and outlives them all.</summary>
public sealed class ProjectContext : Context
{
    static ProjectContext? s_instance;

    ProjectContext() { }

    /// <summary>Raised before the installers run: the last chance to add some, or to order them.</summary>
    public static event Action<ProjectContext>? Installing;

    public static ProjectContext Instance => s_instance ?? throw new InvalidOperationException("The project context was not started.");

    public static bool IsStarted => s_instance is not null;

    public override IReadOnlyList<Node> Roots => [Node];

    /// <summary>Sets up the services of the program. Installers that are components sit on the context's own node.</summary>
    public static ProjectContext Start(params ReadOnlySpan<ComponentInstaller> installers)
    {
        if (s_instance is not null) throw new InvalidOperationException("The project context is already started.");
        var context = s_instance = new ProjectContext();
        var node = new Node("Project") { context };
        foreach (var installer in installers) node.Add(installer);

        var host = GameHost.Current;
        var container = new Container { DefaultParent = node };
        container.Bind<GameHost>().From(host);
        container.Bind<GameTime>().From(host.Time);
        container.Bind<FrameLoop>().From(host.Loop);
        container.Bind<SceneLoader>();
        try
        {
            Installing?.Invoke(context);
            context.Install(container);
        }
        catch
        {
            s_instance = null;
            throw;
        }
        Scene.Lasting.Add(node);
        return context;
    }

    /// <summary>Forgets the context of a host that has ended, and who wanted to hear of it.</summary>
    internal static void Reset() => (s_instance, Installing) = (null, null);
}
