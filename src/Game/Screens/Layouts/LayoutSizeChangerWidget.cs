/*
 * Listens to a rebuilder's layout command from waking until destruction and copies the measured
 * size to its own target, with offset and limits applied.
 */
using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens.Layouts;

/// <summary>Gives a rectangle the size of another, within limits, whenever that one was laid out.</summary>
public sealed class LayoutSizeChangerWidget : Component
{
    [Wired] internal LayoutRebuilderWidget m_rebuilderWidget = null!;
    [Wired] internal UiRect m_targetTransform = null!;
    internal Vector2 m_minSize, m_maxSize, m_offset;

    IDisposable? m_subscription;

    /// <summary>
    /// With a width of 300, an offset of 20 and a maximum of 310, the target becomes 310 wide.
    /// </summary>
    protected override void OnAwake() => m_subscription = m_rebuilderWidget.LayoutChangeCommand.Subscribe(_ =>
        m_targetTransform.SizeDelta = (m_rebuilderWidget.GetTargetTransform().SizeDelta + m_offset).GetClampedVector2(m_minSize, m_maxSize));

    protected override void OnDestroyed() => m_subscription?.Dispose();
}
