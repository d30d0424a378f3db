using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Leads from a page back to the panel that it was opened from, by the page's own button as by the back key.</summary>
sealed class WayBack(Action showPrevious) : Component
{
    public static async Task ShowPage<T>(UIManager uiManager, Action showPrevious, UIPanelData? data = null) where T : AbstractUiPanel
    {
        if (await uiManager.ShowPanelType<T>(data) is { } page) Lead(page, showPrevious);
    }

    /// <summary>The same for a page that somebody else is about to show. It may be left before it has quite arrived.</summary>
    public static void FromNextPage(SignalBus signals, Action showPrevious)
    {
        IDisposable? subscription = null;
        subscription = signals.Listen<ShowPanelSignal>(OnShown);

        void OnShown(ShowPanelSignal signal)
        {
            subscription!.Dispose();
            Lead(signal.Panel, showPrevious);
        }
    }

    static void Lead(AbstractUiPanel page, Action showPrevious)
    {
        page.Node.Add(new WayBack(showPrevious));
        page.Node.FindBelow<BackKey>(inactive: true)?.Button.Clicked += showPrevious;
    }

    /// <summary>Shows a further page, with the same way back.</summary>
    public Task ShowNext<T>(UIManager uiManager, UIPanelData? data = null) where T : AbstractUiPanel => ShowPage<T>(uiManager, showPrevious, data);
}
