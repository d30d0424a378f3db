/*
 * Shows the player's figures and, when a StatisticsTab is among the screen's parts, a second page
 * beside them. StatisticsPanelTemplate fills the fields and the list of blocks, which must be done
 * before ShowPanel uses them. ShowPanel settles the tabs, hooks up the buttons and shows the
 * blocks. From then on clicks go through SelectTab, which swaps the pages, the frame and the look
 * of the labels together.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>What stands on the second tab of the statistics.</summary>
public abstract class StatisticsTab : UIWidget
{
    /// <summary>A term.</summary>
    public abstract string Title { get; }

    /// <summary>The player looks at it.</summary>
    public abstract void ShowPopup();
}

/// <summary>What the player has done so far, in figures, and on a second tab in what else is counted.</summary>
public sealed class StatisticsPanel : UIPanelAnimated
{
    [Wired] internal Button m_closeButton = null!, m_profileButton = null!, m_achievementsButton = null!;
    [Wired] internal Glyphora m_achievementsText = null!;
    [Wired] internal UiRect m_selectorFrameRoot = null!;
    [Wired] internal Node m_profileRoot = null!, m_tabs = null!;
    [Wired] internal ActivitySource m_profileActivity = null!, m_achievementsActivity = null!;
    [Wired] internal ScreenParts m_parts = null!;
    internal StatisticsBlockWidget[] m_statisticsBlocksList = [];

    [Inject] IAnalytics Analytics { get; set; } = null!;

    StatisticsTab? SecondTab => m_parts.Of<StatisticsTab>().FirstOrDefault();

    public override void ShowPanel(bool showInstant)
    {
        ShowTabs();
        Analytics.CustomEvent("game_open_statistics");
        m_closeButton.Clicked += () => InvokeHidePanel();
        m_profileButton.Clicked += () => SelectTab(m_profileButton);
        m_achievementsButton.Clicked += () => SelectTab(m_achievementsButton);
        foreach (var block in m_statisticsBlocksList) block.ShowWidget();
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        Analytics.CustomEvent("game_close_statistics");
        base.HidePanel(hideInstant);
    }

    void ShowTabs()
    {
        if (SecondTab is { } second)
        {
            m_achievementsText.SetText(Terms.Translate(second.Title));
            // Hidden at first, because the panel opens on the figures. ShowPopup waits until the
            // player chooses this tab.
            second.Node.ActiveSelf = false;
            return;
        }
        m_tabs.ActiveSelf = false;
        // With the tabs hidden, the list grows into their place: its top moves from 340 below the
        // edge to 204.
        m_profileRoot.Rect!.OffsetMax = new(0, -StatisticsPanelTemplate.HeadHeight);
    }

    void SelectTab(Button tab)
    {
        var isProfile = tab == m_profileButton;
        // The open page is read from the profile node itself. A click on the profile tab while it
        // is open compares true with true and stops here, so ShowPopup is not repeated; a click on
        // the other compares false with true and goes on.
        if (isProfile == m_profileRoot.ActiveSelf || SecondTab is not { } second) return;
        (m_profileRoot.ActiveSelf, second.Node.ActiveSelf) = (isProfile, !isProfile);
        m_selectorFrameRoot.AnchoredPosition = tab.Rect.AnchoredPosition;
        m_profileActivity.SetActive(isProfile);
        m_achievementsActivity.SetActive(!isProfile);
        if (!isProfile) second.ShowPopup();
    }
}
