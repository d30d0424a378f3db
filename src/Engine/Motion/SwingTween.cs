using System.Numerics;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Motion;

/// <summary>Swings a node's place, size or angles about where they are, and leaves them there: a punch or a shake.</summary>
sealed class SwingTween(Node node, Func<Node, Vector3> get, Action<Node, Vector3> set, Vector3 strength, float duration, int swingsPerSecond)
    : Tween(node, duration)
{
    readonly int m_swings = Math.Max(2, (int)(swingsPerSecond * duration));
    readonly uint m_seed = (uint)HashCode.Combine(node.InstanceId, GameHost.Current.Time.Frame);
    Vector3 m_start;

    /// <summary>A shake changes its way with every swing; a punch swings like a spring.</summary>
    public bool IsShake { get; init; }

    /// <summary>How far a punch swings beyond its start, as a share of the swing to the other side.</summary>
    public float Elasticity { get; init; }

    /// <summary>How uneven the swings of a shake are: 0 to 180.</summary>
    public float Randomness { get; init; }
    public bool FadesOut { get; init; }

    private protected override void Begin() => m_start = get(node);

    private protected override void Move(int round, double share, bool withCallbacks)
    {
        var t = Eased(share);
        set(node, t >= 1 ? m_start : m_start + strength * (IsShake ? Shake(t) : new Vector3(Punch(t))));
    }

    private protected override void MoveBeforeStart() => set(node, m_start);

    float Punch(float t)
    {
        var swing = MathF.Sin(t * m_swings * MathF.PI) * (1 - t);
        return swing < 0 ? swing * Elasticity : swing;
    }

    Vector3 Shake(float t)
    {
        var place = Math.Max(t, 0) * m_swings;
        var swing = Math.Min((int)place, m_swings - 1);
        return Vector3.Lerp(TurningPoint(swing), TurningPoint(swing + 1), Easing.Evaluate(TweenEase.InOutSine, place - swing));
    }

    Vector3 TurningPoint(int swing)
    {
        if (swing == 0 || swing == m_swings) return default;
        var size = FadesOut ? 1 - (float)swing / m_swings : 1;
        if (swing % 2 == 0) size = -size;
        return size * new Vector3(Reach(swing, 0), Reach(swing, 1), Reach(swing, 2));
    }

    float Reach(int swing, int axis) => 1 - Math.Clamp(Randomness, 0, 180) / 180 * 2 * Scatter.Value(m_seed, (uint)(3 * swing + axis));
}
