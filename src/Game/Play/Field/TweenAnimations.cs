using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;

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

    /// <summary>A wrong letter takes a colour and shakes its head, then takes its last colour: none, if it is to go.</summary>
    public static Sequence PlayIncorrectAnimation(Graphic cellText, Color defaultColor, FieldAnimationConfig.InCorrectEnterCellAnimation animation)
    {
        var letter = cellText.Node;
        letter.LocalRotation = Quaternion.Identity;
        var sequence = new Sequence().AppendPause(animation.StartDelay)
            .Append(cellText.ColorTo(animation.TargetColor, animation.ColorInDuration).SetEase(animation.ColorInEase));
        for (var i = 0; i < animation.RotateCount; i++) Turn(i % 2 == 0 ? animation.RotationAngle : -animation.RotationAngle, animation.RotationDuration);
        Turn(0, animation.RotationDuration / 2);
        return sequence.Append(cellText.ColorTo(defaultColor, animation.ColorOutDuration).SetEase(animation.ColorOutEase));

        void Turn(float angle, float duration) =>
            sequence.Append(letter.LocalRotateTo(new Vector3(0, 0, angle), duration).SetEase(animation.RotationEase));
    }

    /// <summary>Moves a cell up and down, and swells it, along two curves over seconds.</summary>
    /// <param name="hideIndexAndLineDuration">The sequence lasts at least so long.</param>
    public static Sequence EndGameCellAnimation(
        float delay, Node node, AnimationCurve positionCurve, AnimationCurve scaleCurve, float hideIndexAndLineDuration)
    {
        var y = node.LocalPosition.Y;
        var (moveTime, scaleTime) = (positionCurve.Keys[^1].Time, scaleCurve.Keys[^1].Time);
        return new Sequence().AppendPause(delay)
            .Append(Tween.FromTo(0f, moveTime, moveTime, t => node.LocalPosition = node.LocalPosition with { Y = y + positionCurve.Evaluate(t) }))
            .Join(Tween.FromTo(0f, scaleTime, scaleTime, t => node.LocalScale = new Vector3(1 + scaleCurve.Evaluate(t))))
            .Insert(hideIndexAndLineDuration, static () => { })
            .SetTarget(node);
    }
}
