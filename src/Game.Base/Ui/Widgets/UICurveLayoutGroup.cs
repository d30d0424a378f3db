using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Spreads its active children evenly along a curve across its rectangle, when it is asked to.</summary>
public sealed class UICurveLayoutGroup : UiComponent
{
    internal AnimationCurve? m_animationCurve;
    internal int m_curveStepsCount = 50;

    public void UpdateLayout()
    {
        var children = Node.Children.Where(child => child.ActiveSelf).ToArray();
        var length = Walk(float.PositiveInfinity).Length;
        for (var i = 0; i < children.Length; i++)
            children[i].Rect!.AnchoredPosition = Walk(children.Length == 1 ? 0.5f : length * i / (children.Length - 1)).Position;
    }

    /// <summary>Goes a way along the curve, whose both sides count as 1 long, or to its end.</summary>
    (float Length, Vector2 Position) Walk(float way)
    {
        if (m_animationCurve is null) return default;
        var step = 1f / m_curveStepsCount;
        var (length, last) = (0f, m_animationCurve.Evaluate(0));
        for (var i = 1; i < m_curveStepsCount; i++)
        {
            var value = m_animationCurve.Evaluate(step * i);
            var part = new Vector2(step, value - last).Length();
            length += part;
            last = value;
            if (length < way && !IsSame(length, way)) continue;
            var t = step * (i - 1 + Math.Clamp((length - way) / part, 0, 1));
            return (length, Rect.Rect.Position + Rect.Size * new Vector2(t, m_animationCurve.Evaluate(t)));
        }
        return (length, default);
    }

    static bool IsSame(float a, float b) => MathF.Abs(a - b) < Math.Max(1e-6f * Math.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);
}
