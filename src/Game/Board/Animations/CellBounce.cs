using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Board;

/// <summary>Something swells to a scale and settles again.</summary>
sealed record CellBounce(float Scale, float InDuration, float OutDuration)
{
    public Sequence Play(Node root) => new Sequence()
        .Append(root.ScaleTo(Scale, InDuration).SetEase(TweenEase.OutQuad))
        .Append(root.ScaleTo(1, OutDuration).SetEase(TweenEase.OutBack));
}
