/*
 * Leads the player through the subscription's pages one at a time. ShowPanel picks the first page,
 * ShowWindow shows it and listens for its EventHide, and Window_OnHide goes on to the next or
 * closes the panel after the last. The index of the current page ties these together:
 * CurrentWindow is read through it both to subscribe and to unsubscribe, so it may change only
 * between the two.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

public sealed class SubscriptionPanelData : UIPanelData
{
    /// <summary>Begin with the pages that explain it.</summary>
    public bool ShowInfoWindows { get; init; }
    public string ScreenPlacement { get; init; } = "";
}

/// <summary>Pages about the subscription, one after another. The last one sells it.</summary>
public sealed class SubscriptionPanel : UiPanelAnimated<SubscriptionPanelData>
{
    [Wired] internal SubscriptionWindowBase[] m_windows = null!;
    [Wired] internal SubscriptionPagesView m_pagesView = null!;

    int m_currentWindowIndex;

    public SubscriptionWindowBase CurrentWindow => m_windows[m_currentWindowIndex];

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // Without data the panel goes straight to the selling page. With three pages that is index
        // 2, while a full tour begins at 0.
        ShowWindow(Data?.ShowInfoWindows == true ? 0 : m_windows.Length - 1);
    }

    void ShowWindow(int index)
    {
        // Set first, because CurrentWindow below already has to mean the new page.
        m_currentWindowIndex = index;
        CurrentWindow.EventHide += Window_OnHide;
        CurrentWindow.Show(Data ?? new());
        m_defaultButton = CurrentWindow.m_mainButton.m_targetButton;
        m_pagesView.Node.ActiveSelf = CurrentWindow.m_showPages;
        m_pagesView.ShowPage(index, CurrentWindow.m_pageColor);
    }

    void Window_OnHide()
    {
        // Must come before the index moves on, or the handler would stay on the old page. Once it
        // is gone, a late End from that page reaches nobody.
        CurrentWindow.EventHide -= Window_OnHide;
        CurrentWindow.Hide();
        if (m_currentWindowIndex == m_windows.Length - 1) InvokeHidePanel();
        else ShowWindow(m_currentWindowIndex + 1);
    }
}

/// <summary>A dot for each page.</summary>
public sealed class SubscriptionPagesView : UiComponent
{
    internal Graphic[] m_pages = [];

    public void ShowPage(int pageIndex, Color color)
    {
        foreach (var (index, dot) in m_pages.Index()) dot.Color = color.WithAlpha(index == pageIndex ? 1 : 0.2f);
    }
}

/// <summary>Tells that the store has been asked for what the player owns.</summary>
public sealed class SubscriptionPopupPanel : ClosablePanelAnimated;

sealed class SubscriptionPopupPanelTemplate : Template<SubscriptionPopupPanel>
{
    protected override Node Build(SubscriptionPopupPanel panel)
    {
        var root = Kit.Popup(panel, Kit.Message(out _, "restore_successful"), Kit.MainButton("Ok", out _).With(out panel.m_closeButtonWidget).PressedByBackKey());
        // One above the subscription panel, which sits at SortingOrder + 1 and has the button that
        // asks for a restore.
        panel.m_layerOrder = CoreLoaderTemplate.SortingOrder + 2;
        return root;
    }
}
