using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Motion;

/// <summary>Turns its node clockwise, once in two seconds, for as long as it is seen.</summary>
public sealed class Turning : Component
{
    protected override void OnEnabled() =>
        Node.LocalRotateTo(new(0, 0, -360), 2, RotateMode.AddInLocal).SetEase(TweenEase.Linear).SetLoops(-1, LoopKind.Continue).SetId(this);

    protected override void OnDisabled() => Tweens.Kill(this);
}
