using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens.Layouts;

/// <summary>Holds a layout still, so that its parts can be moved by hand for a while.</summary>
public sealed class LayoutGroupWidget : Component
{
    internal LayoutGroup? m_layoutGroup;
    internal SizeFitter? m_contentSizeFitter;

    public void EnableLayout() => SetLayout(true);
    public void DisableLayout() => SetLayout(false);

    void SetLayout(bool isEnabled)
    {
        m_layoutGroup?.Enabled = isEnabled;
        m_contentSizeFitter?.Enabled = isEnabled;
    }
}
