using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Play;

/// <summary>Movements that cells and keys share.</summary>
public static class TweenAnimations
{
    const float PressDepth = 10, PressScale = 1.2f;

    /// <summary>Sinks and swells, and comes back. However it ends, the node is where and as large as it was.</summary>
    public static Sequence BounceAnimation(Node node, float animationDuration)
    {
        var (position, scale) = (node.LocalPosition, node.LocalScale);
        return new Sequence()
            .Append(node.LocalMoveYTo(position.Y - PressDepth, animationDuration))
            .Join(node.ScaleTo(scale * PressScale, animationDuration))
            .SetLoops(2, LoopKind.BackAndForth)
            .SetEase(TweenEase.OutCirc)
            .SetTarget(node)
            .OnKill(() => (node.LocalPosition, node.LocalScale) = (position, scale));
    }
}
