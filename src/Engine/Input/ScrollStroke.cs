using System.Numerics;

namespace Zarnock.Engine.Input;

/// <summary>
/// What a wheel or a touchpad means. Fingers never go quite straight, and their stroke comes in many small amounts, on some desktops
/// also for a while after they have left.
/// </summary>
sealed class ScrollStroke
{
    /// <summary>Seconds after which the next amount begins another stroke. Fingers that come back end what still goes on.</summary>
    const double Pause = 0.1;

    Vector2 m_way;
    double m_last = double.NegativeInfinity;
    int m_step;
    bool m_isWheel;

    /// <returns>The way without what only slipped in, and whether the next or the one before is asked for of things that lie side by side.</returns>
    public (Vector2 Way, int Step) Follow(Vector2 way, double now)
    {
        if (way == default) return default;
        if (now - m_last > Pause) (m_way, m_step, m_isWheel) = (default, 0, true);
        m_last = now;
        // A stroke may turn.
        m_way = m_way * 0.9f + Vector2.Abs(way);
        // Now and then, fingers come by a whole notch, too.
        m_isWheel &= way == Vector2.Round(way);
        if (m_way.X < m_way.Y / 2) way.X = 0;
        else if (m_way.Y < m_way.X / 2) way.Y = 0;

        var step = MathF.Sign(m_way.X >= m_way.Y ? way.X : -way.Y);
        var isTold = step == m_step && !m_isWheel;
        if (step != 0) m_step = step;
        return (way, isTold ? 0 : step);
    }
}
