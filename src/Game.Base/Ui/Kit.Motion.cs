using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui;

public static partial class Kit
{
    /// <summary>How long most things take to arrive.</summary>
    public const float ArriveTime = 0.25f;

    /// <summary>Comes into sight, or goes out of it.</summary>
    public static TweenFadeParameters Fade(float alpha, float time = ArriveTime) => new TweenFadeParameters { Alpha = alpha }.Lasting(time, TweenEase.OutQuad);

    /// <summary>Slides so far away from where it belongs, or back.</summary>
    public static TweenAnchorMoveParameters Slide(float x, float y, TweenEase ease = TweenEase.OutCubic, float time = ArriveTime) =>
        new TweenAnchorMoveParameters { TargetPosition = new(x, y) }.Lasting(time, ease);

    /// <summary>Something small grows out of its place.</summary>
    public static TweenScaleParameters PopIn() => new TweenScaleParameters { Scale = Vector3.One }.Lasting(ArriveTime, TweenEase.OutBack);

    public static TweenScaleParameters PopOut() => new TweenScaleParameters().Lasting(0.15f, TweenEase.InQuad);

    /// <summary>Shrinks to nothing, while its popup closes up over its place.</summary>
    public static void Vanish(this Node node)
    {
        const float Time = 0.2f;
        var place = node.Rect!;
        new Sequence().SetTarget(node)
            .Append(node.ScaleTo(0, Time).SetEase(TweenEase.InBack))
            .Join(Shrink(place.SizeDelta.Y, 0, Time))
            // A column leaves its gap beside each part, however small.
            .Append(Shrink(0, -node.Parent?.GetComponent<ColumnLayout>()?.Spacing ?? 0, Time / 2));

        Tween Shrink(float from, float to, float time) => Tween.FromTo(from, to, time, height =>
        {
            place.SizeDelta = place.SizeDelta with { Y = height };
            Layout.Mark(place);
        }).SetEase(TweenEase.InOutQuad);
    }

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
