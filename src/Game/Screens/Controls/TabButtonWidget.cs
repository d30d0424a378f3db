using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

/// <summary>The button of a tab.</summary>
public sealed class TabButtonWidget : UiComponent
{
    [Wired] internal Button m_button = null!;
    [Wired] internal Node m_selectedRoot = null!;
    internal Glyphora? m_text;
    internal Color m_selectedColor = Kit.Teal, m_unselectedColor = Kit.SoftInk;

    public void Select() => Show(true);

    public void Unselect() => Show(false);

    void Show(bool isSelected)
    {
        m_selectedRoot.ActiveSelf = isSelected;
        m_text?.Color = isSelected ? m_selectedColor : m_unselectedColor;
    }
}
