using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

/// <summary>The pictures that the player has earned, in a tab for each way of earning them.</summary>
public sealed class CollectionPanel : ClosablePanelAnimated
{
    /// <summary>The first is the one that is open at first.</summary>
    internal BaseTabWidget[] m_allTabs = [];

    [Inject] IAnalytics Analytics { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        Analytics.CustomEvent("game_open_collection");
        base.ShowPanel(showInstant);
        SelectTab(m_allTabs[0]);
        foreach (var tab in m_allTabs) tab.OnTabClickedEvent += SelectTab;
    }

    public override void HidePanel(bool hideInstant)
    {
        Analytics.CustomEvent("game_close_collection");
        foreach (var tab in m_allTabs) tab.OnTabClickedEvent -= SelectTab;
        base.HidePanel(hideInstant);
    }

    /// <summary>Only now, so that the pictures don't vanish while the screen fades.</summary>
    public override void DeInitialize()
    {
        foreach (var tab in m_allTabs) tab.DeInitialize();
        base.DeInitialize();
    }

    public void SelectTab(BaseTabWidget chosen)
    {
        foreach (var tab in m_allTabs)
            if (tab == chosen) tab.SelectTab();
            else tab.UnselectTab();
    }
}
