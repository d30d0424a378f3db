using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>A lock that rattles while it is shut and springs open once. It can be shut again for its next use.</summary>
public sealed class LockerWidget : UiComponent
{
    /// <summary>Where keys fly to.</summary>
    [Wired] internal Node m_targetTransform = null!;
    [Wired] internal UiRect m_rectTransform = null!;
    [Wired] internal Animator m_animator = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal LockAnimation? m_lockAnimation;

    /// <summary>The pictures that opening changes, each with what it shows while the lock is shut.</summary>
    internal (Image Image, Sprite? DefaultSprite)[] m_images = [];

    public Node TargetTransform => m_targetTransform;

    public void ResetWidget()
    {
        m_animator.Enabled = false;
        (m_rectTransform.AnchoredPosition, m_rectTransform.Node.Rotation, m_canvasGroup.Alpha) = (Vector2.Zero, Quaternion.Identity, 1);
        foreach (var (image, sprite) in m_images) image.Sprite = sprite;
    }

    public void PlayUnlockAnimation()
    {
        m_animator.Enabled = true;
        m_animator.Rebind();
    }

    public void PlayLockedAnimation() => m_lockAnimation?.PlayLockedAnimation();
}
