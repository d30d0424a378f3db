using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui;

public static partial class Kit
{
    /// <summary>How long most things take to arrive.</summary>
    public const float ArriveTime = 0.25f;

    /// <summary>Something small grows out of its place.</summary>
    public static TweenScaleParameters PopIn() => new TweenScaleParameters { Scale = Vector3.One }.Lasting(ArriveTime, TweenEase.OutBack);

    public static TweenScaleParameters PopOut() => new TweenScaleParameters().Lasting(0.15f, TweenEase.InQuad);
}
