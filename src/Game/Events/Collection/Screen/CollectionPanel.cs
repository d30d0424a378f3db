using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

/// <param name="month">The player comes back from it.</param>
public sealed class CollectionPanelData(DateTime month, bool isByKeys) : UIPanelData
{
    public DateTime Month => month;
    public bool IsByKeys => isByKeys;
}

/// <summary>The pictures that the player has earned, in a tab for each way of earning them.</summary>
public sealed class CollectionPanel : ClosablePanelAnimated<CollectionPanelData>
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
        if (Data is { } left) ReturnTo(left).Forget();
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

    /// <summary>Who looks through the months of years goes on where they were.</summary>
    async Task ReturnTo(CollectionPanelData left)
    {
        // By then the rows have their places.
        await Wait.EndOfFrame(DestroyToken);
        if (m_allTabs[0].Node.FindName(left.Month.ToFileKey()) is not { } tile) return;
        tile.FindAbove<ScrollRect>()?.Reveal(tile.Rect!);
        if (left.IsByKeys) tile.GetComponent<Button>()?.Select();
    }

    public void SelectTab(BaseTabWidget chosen)
    {
        foreach (var tab in m_allTabs)
            if (tab == chosen) tab.SelectTab();
            else tab.UnselectTab();
    }
}
