using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Nodes that are shown for a while and used again, such as coins on their way to a counter.</summary>
public sealed class TransformPool(Node parent, Func<Node> create)
{
    readonly Stack<Node> m_idle = [];

    public Node Rent()
    {
        Node? node = null;
        while (!EngineObject.Exists(node) && m_idle.TryPop(out node)) { }
        if (!EngineObject.Exists(node)) parent.Add(node = create());
        node.ActiveSelf = true;
        return node;
    }

    public void Return(Node node)
    {
        if (m_idle.Contains(node)) throw new InvalidOperationException($"\"{node.Name}\" is in the pool already.");
        node.ActiveSelf = false;
        m_idle.Push(node);
    }
}
