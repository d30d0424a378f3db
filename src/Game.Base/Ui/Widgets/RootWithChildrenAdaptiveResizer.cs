using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Makes a part of a screen larger when it holds more than it was drawn for.</summary>
public sealed class RootWithChildrenAdaptiveResizer : Component
{
    [Wired] internal Node m_root = null!;
    internal int m_maxChildrenCount = 3;
    internal float m_scaleIncreasePerExtraChild = 0.1f;

    public void Resize() =>
        m_root.LocalScale = new Vector3(1 + m_scaleIncreasePerExtraChild * Math.Max(m_root.Children.Count(child => child.ActiveSelf) - m_maxChildrenCount, 0));
}
