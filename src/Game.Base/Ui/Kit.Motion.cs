using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui;

public static partial class Kit
{
    /// <summary>How long most things take to arrive.</summary>
    public const float ArriveTime = 0.25f;

    /// <summary>Something small grows out of its place.</summary>
    public static TweenScaleParameters PopIn() => new TweenScaleParameters { Scale = Vector3.One }.Lasting(ArriveTime, TweenEase.OutBack);

    public static TweenScaleParameters PopOut() => new TweenScaleParameters().Lasting(0.15f, TweenEase.InQuad);

    /// <summary>Grows, and settles at its own size.</summary>
    public static Sequence Swell(this Node node, float scale, float time = 0.16f) => new Sequence()
        .Append(node.ScaleTo(scale, time).SetEase(TweenEase.OutQuad))
        .Append(node.ScaleTo(1, time).SetEase(TweenEase.InOutSine));

    /// <summary>Nothing until it is scaled.</summary>
    public static Node Shrunk(this Node node)
    {
        node.LocalScale = Vector3.Zero;
        return node;
    }
}
