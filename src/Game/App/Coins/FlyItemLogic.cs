using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.App;

/// <summary>So much of something, on its way from where it was won to its counter.</summary>
public readonly record struct FlyItemData(double ItemsCount, Vector3 StartPosition, Vector3 TargetPosition, TransformPool Pool);

/// <summary>How gains fly to their counters.</summary>
public abstract class FlyItemLogic
{
    protected float m_flyTime = 1.1f;
    protected TweenEase m_animType = TweenEase.OutSine;

    /// <param name="onStepCompleted">Called as each picture lands, with its share of the whole.</param>
    /// <param name="onCompleted">Called once, when all have landed or the flight was ended.</param>
    public abstract void StartFlyItem(FlyItemData flyItemData, Action<double>? onStepCompleted = null, Action? onCompleted = null);

    /// <summary>Ends every flight where it is.</summary>
    public virtual void Stop() { }
}

/// <summary>Several pictures burst out of the place of the gain and then fly one after another.</summary>
public sealed class FlyMultipleItemLogic : FlyItemLogic
{
    const float FirstPause = 0.03f;

    readonly int m_maxItemsCount = 10;
    readonly Vector2 m_explosionRadius = new(200);
    readonly float m_minFlyInterval = 0.05f, m_maxFlyInterval = 0.08f;
    readonly float m_waitTime = 0.4f;

    public override void StartFlyItem(FlyItemData flyItemData, Action<double>? onStepCompleted = null, Action? onCompleted = null)
    {
        var (amount, start, target, pool) = flyItemData;
        var count = (int)Math.Clamp(amount, 1, m_maxItemsCount);
        var share = Math.Round(amount / count, 2, MidpointRounding.AwayFromZero);
        var flight = new Sequence(id: this).OnKill(() => onCompleted?.Invoke());
        var interval = 0f;
        for (var i = 1; i <= count; i++)
        {
            interval += RandomSource.Shared.Range(m_minFlyInterval, m_maxFlyInterval);
            // What was lost by rounding comes with the last one.
            var part = i < count ? share : amount - share * (count - 1);
            flight.Insert(0, Fly(pool, start, target, interval, () => onStepCompleted?.Invoke(part)));
        }
    }

    public override void Stop() => Tweens.Kill(this);

    Sequence Fly(TransformPool pool, Vector3 start, Vector3 target, float interval, Action onLanded)
    {
        var picture = pool.Rent();
        var rect = picture.Rect!;
        picture.Position = start;
        var burst = RandomSource.Shared.OnUnitSphere();
        var isBack = false;
        return new Sequence()
            .AppendPause(FirstPause)
            .Append(rect.MoveTo(rect.AnchoredPosition + m_explosionRadius * new Vector2(burst.X, burst.Y), m_waitTime).SetEase(TweenEase.OutCirc))
            .AppendPause(interval)
            .Append(picture.MoveTo(target with { Z = start.Z }, m_flyTime).SetEase(m_animType))
            .Append(() =>
            {
                Return();
                onLanded();
            })
            .OnKill(Return);

        void Return()
        {
            if (isBack) return;
            isBack = true;
            if (EngineObject.Exists(picture)) pool.Return(picture);
        }
    }
}
