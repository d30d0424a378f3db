using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Small movements that the parts of the table share.</summary>
static class SolitaireMotion
{
    const float Time = 0.36f;

    /// <summary>To a scale, and back.</summary>
    public static Sequence Bounce(this Node node, float scale = 1.25f) => new CellBounce(scale, Time / 3, Time * 2 / 3).Play(node);

    /// <summary>Whole turns, against the clock.</summary>
    public static Tween Spin(this Node node, int turns) =>
        Tween.FromTo(0f, 360f * turns, Time, angle => node.LocalRotation = EulerAngles.ToRotation(new(0, 0, angle))).SetEase(TweenEase.OutCubic);
}
