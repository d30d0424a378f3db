using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

/// <summary>The picture of a page. It hops and shakes itself, rests, and does so again.</summary>
public sealed class SubscriptionPreview : UiComponent
{
    const float RepeatDelay = 3;

    protected override void OnEnabled() => new Sequence(this).AppendPause(Kit.ArriveTime)
        .Append(Node.PunchScale(new(0.12f), 0.7f, 2, 0)).Join(Node.LocalRotateTo(new(0, 0, 8), 0.175f).SetLoops(4, LoopKind.BackAndForth))
        .AppendPause(RepeatDelay).SetLoops(-1);

    protected override void OnDisabled() => Tweens.Kill(this);
}
