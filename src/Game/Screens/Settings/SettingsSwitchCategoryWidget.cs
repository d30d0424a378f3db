using Zarnock.Engine;

namespace Zarnock.Game.Screens;

/// <summary>A row that switches something on and off, wherever it is pressed.</summary>
public abstract class SettingsSwitchCategoryWidget : SettingsCategoryWidget
{
    [Wired] internal SwitcherWidget m_switcherWidget = null!;

    protected abstract bool IsOn { get; set; }

    public override void Initialize(bool fromMenu)
    {
        base.Initialize(fromMenu);
        m_switcherWidget.Init(IsOn);
    }

    protected override void Button_OnClick()
    {
        if (!Interactable) return;
        IsOn = !m_switcherWidget.IsOn;
        m_switcherWidget.Toggle();
    }
}
