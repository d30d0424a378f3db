/*
 * Builds the node tree of the statistics panel and fills the fields that StatisticsPanel works
 * with later. Build makes the close button, the blocks and the scrolling list first, then puts
 * them under one root. On the way it calls Tabs for the two tab buttons and the frame that marks
 * the chosen one. The vertical distances are fixed numbers that depend on each other, so a change
 * to one has to be checked against the rest.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

sealed class StatisticsPanelTemplate : Template<StatisticsPanel>
{
    /// <summary>How high the title above the tabs is.</summary>
    public const float HeadHeight = 204;

    protected override Node Build(StatisticsPanel panel)
    {
        var back = Kit.IconButton("cross", UiRect.Box(96, 96, -40, -56, Anchor.TopRight), out panel.m_closeButton);
        back.Add(new BackKey(panel.m_closeButton));
        (panel.m_layerOrder, panel.m_defaultButton) = (Kit.PopupOrder, panel.m_closeButton);
        // The panel shows these same blocks, and their nodes go into the list below, so a block
        // added here needs no further wiring.
        panel.m_statisticsBlocksList = [.. StatisticsBlocks.Create(), DailyTaskStatistics.Create()];
        panel.m_profileRoot = Kit.ScrollList(UiRect.Fill(top: 340), out _, out var cards, spacing: 40);
        panel.m_profileRoot.GetComponent<RectMask>()!.Softness = new(0, 20);
        // Room for the shadows, which end with the list.
        cards.GetComponent<ColumnLayout>()!.Padding = new(Left: 60, Bottom: 60, Right: 60, Top: 20);
        cards.Add(panel.m_statisticsBlocksList.Select(block => block.Node));
        return new Node("StatisticsPanel", rect: UiRect.Fill())
        {
            panel, new CanvasGroup(), new Shape { Color = Kit.Paper }, new WindowGround(), new BannerStatusUpdater(),
            Kit.FarTown(),
            back,
            Kit.Title("statistics.title", UiRect.Row(96, -56, left: 160, right: 160)),
            (panel.m_tabs = Tabs(panel)),
            panel.m_profileRoot,
            new Node("Second", rect: UiRect.Fill(top: 360)) { (panel.m_parts = new(ScreenPlace.Statistics)) },
        }.Animate(panel, new UIAnimationAlpha(Kit.ArriveTime));
    }

    static Node Tabs(StatisticsPanel panel)
    {
        var first = Tab("achievement.figures", -1, out panel.m_profileButton, out panel.m_profileActivity);
        var second = Tab("", 1, out panel.m_achievementsButton, out panel.m_achievementsActivity);
        // The panel opens on the first tab, so the second label starts as not chosen, in step with
        // the frame, which starts at side -1.
        panel.m_achievementsActivity.Deactivate();
        panel.m_achievementsText = second.FindBelow<Glyphora>(inactive: true)!;
        second.Add(new Node("Parts", rect: UiRect.Fill()) { new ScreenParts(ScreenPlace.StatisticsButton) });
        // The head of 204 and the bar of 116 make 320, which keeps the bar clear of the list at
        // 340.
        return Kit.Box(UiRect.Box(980, 116, 0, -HeadHeight, Anchor.Top), Kit.Track, Corners.Round,
            Kit.Box(panel.m_selectorFrameRoot = Place(-1), Kit.CardColor, Corners.Round), first, second);

        // Side -1 gives -240 and side 1 gives 240, so two boxes of 480 meet in the middle and take
        // 960 of the bar's 980. The frame uses the same places, which lets SelectTab simply copy a
        // tab's position.
        static UiRect Place(int side) => UiRect.Box(480, 96, side * 240);

        static Node Tab(string name, int side, out Button button, out ActivitySource activity)
        {
            var tab = Kit.TextButton(name, out button, Place(side), Kit.Teal);
            tab.Add(activity = new TextActivity { m_targetSource = tab.FindBelow<Glyphora>(inactive: true)!, m_colors = new(Kit.Teal, Kit.SoftInk) });
            return tab;
        }
    }
}
