using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

/// <summary>A context for one copy of a template: set it on the root of the tree, beside its installers.</summary>
public class ObjectContext : Context
{
    public override IReadOnlyList<Node> Roots => [Node];

    /// <summary>Gives the tree its container. The first to be filled is <paramref name="receiver"/>, with arguments given by hand.</summary>
    internal void Install(Container parent, Component? receiver = null, object?[]? arguments = null) =>
        Install(new Container(parent) { DefaultParent = Node }, null, receiver, arguments);
}
