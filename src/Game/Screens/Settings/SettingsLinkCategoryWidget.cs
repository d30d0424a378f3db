using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <summary>A row that leads somewhere.</summary>
public abstract class SettingsLinkCategoryWidget : SettingsCategoryWidget
{
    [Inject] SignalBus Signals { get; set; } = null!;

    protected abstract void Open();

    /// <summary>Shows a page in place of the settings, until the player goes back to them.</summary>
    protected void ChangeTo<T>() where T : AbstractUiPanel
    {
        var wayBack = GetWayBack();
        UIManager.HidePanel<SettingsPanel>();
        WayBack.ShowPage<T>(UIManager, wayBack).Forget();
    }

    /// <param name="showPage">Shows some panel.</param>
    protected void ChangeTo(Action showPage)
    {
        var wayBack = GetWayBack();
        UIManager.HidePanel<SettingsPanel>();
        WayBack.FromNextPage(Signals, wayBack);
        showPage();
    }

    /// <summary>It must not need this row, which goes with the settings. Who came by the keys finds them where they were.</summary>
    Action GetWayBack()
    {
        var settings = new SettingsPanelData
        {
            IsLevelState = !FromMenu, IsLanguageChangeAvailable = FromMenu, ChosenRow = m_targetButton.CurrentState == ControlState.Selected ? GetType() : null,
        };
        var uiManager = UIManager;
        return () => uiManager.ShowPanel<SettingsPanel>(settings);
    }

    protected sealed override void Button_OnClick()
    {
        if (!Interactable) return;
        base.Button_OnClick();
        Open();
    }
}
