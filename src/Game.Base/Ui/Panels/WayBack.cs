using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Leads from a page back to the panel that it was opened from, by the page's own button as by the back key.</summary>
sealed class WayBack(Action showPrevious) : Component
{
    public static async Task ShowPage<T>(UIManager uiManager, Action showPrevious) where T : AbstractUiPanel
    {
        if (await uiManager.ShowPanelType<T>() is { } page) Lead(page, showPrevious);
    }

    /// <summary>The same for a page that somebody else is about to show.</summary>
    public static void FromNextPage(UIManager uiManager, Action showPrevious)
    {
        uiManager.EventPanelShow += OnShown;

        void OnShown(AbstractUiPanel page)
        {
            uiManager.EventPanelShow -= OnShown;
            Lead(page, showPrevious);
        }
    }

    static void Lead(AbstractUiPanel page, Action showPrevious)
    {
        page.Node.Add(new WayBack(showPrevious));
        page.Node.FindBelow<BackKey>(inactive: true)?.Button.Clicked += showPrevious;
    }

    /// <summary>Shows a further page, with the same way back.</summary>
    public Task ShowNext<T>(UIManager uiManager) where T : AbstractUiPanel => ShowPage<T>(uiManager, showPrevious);
}
