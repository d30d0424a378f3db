using System.Collections;
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

/// <summary>Kept for its name: <c>FlyItemLogic</c> moves what flies. Flies a single picture in a curve to where it belongs.</summary>
public sealed class FlyItemToUI : Component
{
    static readonly int s_showItem = Animator.Id("show_item");
    static readonly int s_appearanceDuration = Animator.Id("appearance_anim_duration");
    static readonly int s_appearanceSpeed = Animator.Id("appearance_anim_speed");

    /// <summary>Shows how the picture appears. Its numbers say how long that takes, and how fast it is to be.</summary>
    internal Animator? m_animator;

    Routine? m_appearance, m_flight;
    Action<FlyItemToUI>? m_onFinished;

    public void ShowAppearanceAnimation(float delay, float duration)
    {
        m_appearance?.Stop();
        m_appearance = StartRoutine(Appear());

        IEnumerator Appear()
        {
            yield return delay;
            if (m_animator is null) yield break;
            m_animator.SetFloat(s_appearanceSpeed, m_animator.GetFloat(s_appearanceDuration) / duration);
            m_animator.SetTrigger(s_showItem);
        }
    }

    /// <param name="flyOffsetPositions">How far the curve leads to the side and ahead: from (X, Y) to (Z, W).</param>
    /// <param name="onFinished">Called at the end, also when this is destroyed on the way, but not when another flight takes over.</param>
    public void ShowFlyAnimation(
        Camera gameCamera, Vector3 finishPosition, Vector4 flyOffsetPositions, float delay, float duration, Action<FlyItemToUI>? onFinished = null)
    {
        m_flight?.Stop();
        m_onFinished = onFinished;

        var way = finishPosition - Node.Position;
        var (ahead, forward) = (Direction(way), Direction(Vector3.Transform(Vector3.UnitZ, gameCamera.Node.Rotation)));
        var side = Vector3.Cross(forward, ahead);
        var x = RandomSource.Shared.Range(flyOffsetPositions.X, flyOffsetPositions.Z);
        var y = RandomSource.Shared.Range(flyOffsetPositions.Y, flyOffsetPositions.W);
        var offset = new Vector3(side.X * x + side.Y * y, ahead.X * x + ahead.Y * y, forward.X * x + forward.Y * y);
        m_flight = StartRoutine(Fly(Node.Position + way / 2 + offset));

        IEnumerator Fly(Vector3 offsetPosition)
        {
            yield return delay;
            var start = Node.Position;
            for (var time = 0f; time < duration; time += GameHost.Current.Time.Delta)
            {
                Node.Position = VectorExtension.GetBezierCurvePoint(start, offsetPosition, finishPosition, time / duration);
                yield return null;
            }
            Node.Position = finishPosition;
            Finish();
        }
    }

    protected override void OnDestroyed() => Finish();

    void Finish()
    {
        var onFinished = m_onFinished;
        m_onFinished = null;
        onFinished?.Invoke(this);
    }

    static Vector3 Direction(Vector3 way) => way.Length() > 1e-5f ? Vector3.Normalize(way) : default;
}
