using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Flow;

/// <summary>The cross over a mark. It flies away when the mistake is forgiven.</summary>
public sealed class MistakeCrossItem : UiComponent
{
    [Wired] internal UiRect m_targetTransform = null!;
    internal float m_startScale = 1.5f;
    /// <summary>Where it flies through, turned as these are.</summary>
    internal UiRect[] m_animationPoints = [];
    internal float m_pathDuration = 0.12f, m_fadeDuration = 0.3f;
    internal TweenEase m_pathEase = TweenEase.Linear, m_fadeEase = TweenEase.InQuad;
    [Wired] internal Graphic m_backImage = null!;

    Sequence? m_animationSequence;

    public void UpdateCrossState(bool isMistake) => Show(isMistake ? 1 : m_startScale, isMistake ? 1 : 0);

    public void HideCross()
    {
        m_animationSequence?.Kill();
        Show(m_startScale, alpha: 0);
        m_backImage.Node.LocalRotation = Quaternion.Identity;
        m_backImage.Rect.AnchoredPosition = Vector2.Zero;
    }

    public void PlayReviveAnimation()
    {
        m_animationSequence?.Kill();
        m_animationSequence = new Sequence(this).Append(FlyAway()).Join(m_backImage.FadeTo(0, m_fadeDuration).SetEase(m_fadeEase));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    Sequence FlyAway()
    {
        var path = new Sequence(this);
        foreach (var point in m_animationPoints)
            path.Append(m_targetTransform.Node.MoveTo(point.Node.Position, m_pathDuration).SetEase(m_pathEase))
                .Join(m_targetTransform.Node.RotateTo(EulerAngles.Of(point.Node.Rotation), m_pathDuration).SetEase(m_pathEase));
        return path;
    }

    void Show(float scale, float alpha)
    {
        m_backImage.Node.LocalScale = new Vector3(scale);
        m_backImage.Color = m_backImage.Color.WithAlpha(alpha);
    }
}
