using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>Kept for its name: buttons have the <see cref="GlareShaderWidget"/>. A glare that is a picture on its way across.</summary>
public sealed class GlareWidget : BaseGlareWidget
{
    const float ParkedX = -1000;

    [Wired] internal UiRect m_moveBounds = null!, m_moveTransform = null!;
    /// <summary>How much further than the bounds it goes, on both sides.</summary>
    internal float m_positionOffset;

    float Distance => m_positionOffset + m_moveBounds.Width / 2 + m_moveTransform.Width;

    protected override void Park() => MoveTo(ParkedX);

    protected override void ResetToDefaults() => MoveTo(-Distance);

    protected override Tween Move(float duration) => m_moveTransform.MoveTo(m_moveTransform.AnchoredPosition with { X = Distance }, duration);

    void MoveTo(float x) => m_moveTransform.AnchoredPosition = m_moveTransform.AnchoredPosition with { X = x };
}
