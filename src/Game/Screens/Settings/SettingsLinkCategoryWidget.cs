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
        UIManager.HidePanel<SettingsPanel>();
        WayBack.ShowPage<T>(UIManager, GetWayBack()).Forget();
    }

    /// <param name="showPage">Shows some panel.</param>
    protected void ChangeTo(Action showPage)
    {
        UIManager.HidePanel<SettingsPanel>();
        WayBack.FromNextPage(UIManager, GetWayBack());
        showPage();
    }

    /// <summary>It must not need this row, which goes with the settings.</summary>
    Action GetWayBack()
    {
        var (uiManager, settings) = (UIManager, new SettingsPanelData { IsLevelState = !FromMenu, IsLanguageChangeAvailable = FromMenu });
        return () => uiManager.ShowPanel<SettingsPanel>(settings);
    }

    protected sealed override void Button_OnClick()
    {
        if (!Interactable) return;
        base.Button_OnClick();
        Open();
    }
}
