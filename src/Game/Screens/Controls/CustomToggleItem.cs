using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>Shows something while a toggle is on, or while it is off.</summary>
public sealed class CustomToggleItem : Component
{
    [Wired] internal Toggle m_targetToggle = null!;
    [Wired] internal Node m_targetObject = null!;
    internal bool m_invert;

    protected override void OnAwake()
    {
        m_targetToggle.ValueChanged += Show;
        Show(m_targetToggle.IsOn);
    }

    protected override void OnDestroyed() => m_targetToggle.ValueChanged -= Show;

    void Show(bool isOn) => m_targetObject.ActiveSelf = isOn != m_invert;
}
