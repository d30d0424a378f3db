using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Motion;

/// <summary>A recorded movement that animators play. It is built anew for each node and each time it starts.</summary>
/// <param name="build">
/// Fills the timeline for a node. Tweens set how things are at every time, <see cref="NodeTweens.SwitchTo"/> included; callbacks are events,
/// which a jump in time leaves out.
/// </param>
public sealed class Clip(string name, Action<Node, Sequence> build, bool isLooping = false)
{
    public string Name { get; } = name;
    public bool IsLooping { get; } = isLooping;

    /// <summary>Seconds of one round on this node.</summary>
    public double GetLength(Node node)
    {
        var sequence = Build(node);
        var length = sequence.Duration;
        sequence.Kill();
        return length;
    }

    /// <summary>A timeline that only its animator moves and ends.</summary>
    internal Sequence Build(Node node)
    {
        Sequence sequence = null!;
        Tweens.Withhold(() => build(node, sequence = new Sequence()));
        return sequence.SetReusable().SetLoops(IsLooping ? -1 : 1);
    }
}
