using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

/// <summary>A context for the nodes of one scene. A scene without one gets it when it is loaded.</summary>
public sealed class SceneContext : Context
{
    public override IReadOnlyList<Node> Roots => Node.Scene?.Roots ?? [Node];

    internal static void Install(Scene scene, Container parent, Action<Container>? extraBindings)
    {
        var context = scene.Roots.Select(r => r.FindBelow<SceneContext>(inactive: true)).FirstOrDefault(c => c is not null);
        if (context is null) scene.Add(new Node("Scene") { (context = new SceneContext()) });
        context.Install(new Container(parent) { DefaultParent = null, Scene = scene }, extraBindings);
    }
}
