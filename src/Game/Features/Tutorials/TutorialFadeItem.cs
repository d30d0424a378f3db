/*
 * Shapes one hole and moves it along with what it follows. Init sets its look and whom to follow,
 * Show makes it count, and Hide also drops the followed rectangle, so a hole that is used again
 * needs Init before Show.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>One hole. It may follow something that moves.</summary>
public sealed class TutorialFadeItem : UiComponent
{
    [Wired] internal Image m_maskImage = null!;
    internal Sprite? m_defaultSprite;

    UiRect? m_followTransform;
    Vector3 m_followOffset;

    public Image MaskImage => m_maskImage;
    public UiRect MaskTransform => Rect;
    public bool IsActive { get; private set; }

    public void Init(Sprite? sprite, Vector3 size, UiRect? followTransform, Vector3 followOffset)
    {
        (m_followTransform, m_followOffset) = (followTransform, followOffset);
        m_maskImage.Sprite = sprite ?? m_defaultSprite;
        MaskTransform.SizeDelta = new(size.X, size.Y);
    }

    /// <summary>
    /// Between Init and Show the hole follows the rectangle already, but is not yet over it.
    /// </summary>
    public bool IsOver(UiRect rect) => IsActive && m_followTransform == rect;

    public void SetAlpha(float alpha) => m_maskImage.Color = m_maskImage.Color.WithAlpha(alpha);

    public void Show() => IsActive = Node.ActiveSelf = true;

    public void Hide()
    {
        IsActive = Node.ActiveSelf = false;
        m_followTransform = null;
    }

    protected override void OnLateUpdate()
    {
        // Runs late in the frame, when updates have moved the target. Once that is destroyed, the
        // hole stays where it was last.
        if (m_followTransform is { Node.IsDestroyed: false }) Node.Position = m_followTransform.Node.Position + m_followOffset;
    }
}
