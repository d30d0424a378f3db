using Zarnock.Engine.Tasks;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <summary>A row that leads somewhere.</summary>
public abstract class SettingsLinkCategoryWidget : SettingsCategoryWidget
{
    protected abstract void Open();

    /// <summary>Shows a page in place of the settings, until the player goes back to them.</summary>
    protected void ChangeTo<T>() where T : AbstractUiPanel
    {
        var (uiManager, settings) = (UIManager, new SettingsPanelData { IsLevelState = !FromMenu, IsLanguageChangeAvailable = FromMenu });
        uiManager.HidePanel<SettingsPanel>();
        WayBack.ShowPage<T>(uiManager, () => uiManager.ShowPanel<SettingsPanel>(settings)).Forget();
    }

    protected sealed override void Button_OnClick()
    {
        if (!Interactable) return;
        base.Button_OnClick();
        Open();
    }
}
