using Zarnock.Engine;

namespace Zarnock.Game.Screens;

/// <summary>
/// A row that switches something on and off, wherever it is pressed. A new one is a class here and a line in <see cref="SettingsPanelTemplate"/>; what the
/// player chose is kept by whoever obeys it, in <see cref="Engine.Assets.Preferences"/> or in a storage model of its own.
/// </summary>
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
