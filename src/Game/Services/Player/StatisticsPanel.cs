using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>What the player has done so far, in figures.</summary>
[Unfinished("its second tab: there are no achievements yet")]
public sealed class StatisticsPanel : UIPanelAnimated
{
    [Wired] internal Button m_closeButton = null!;
    internal StatisticsBlockWidget[] m_statisticsBlocksList = [];

    [Inject] IAnalytics Analytics { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        Analytics.CustomEvent("game_open_statistics");
        m_closeButton.Clicked += () => InvokeHidePanel();
        foreach (var block in m_statisticsBlocksList) block.ShowWidget();
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        Analytics.CustomEvent("game_close_statistics");
        base.HidePanel(hideInstant);
    }
}

public sealed class FooterStatisticsButtonWidget : FooterButtonWidget
{
    [Inject] UIManager UIManager { get; set; } = null!;

    /// <param name="buttons">Those that the menu shows and hides.</param>
    public static Node Create(UiRect rect, List<UIButtonWidget> buttons)
    {
        var node = Kit.IconButton("chart", rect, out _).With<FooterStatisticsButtonWidget>(out var widget);
        widget.m_root = node;
        buttons.Add(widget);
        return node;
    }

    protected override bool IsLocked() => false;

    protected override void Button_OnClick()
    {
        base.Button_OnClick();
        UIManager.ShowPanel<StatisticsPanel>();
    }
}

sealed class StatisticsPanelTemplate : Template<StatisticsPanel>
{
    protected override Node Build(StatisticsPanel panel)
    {
        var back = Kit.IconButton("chevron-left", UiRect.Box(112, 112, 40, -56, Anchor.TopLeft), out panel.m_closeButton);
        back.Add(new BackKey(panel.m_closeButton));
        (panel.m_layerOrder, panel.m_defaultButton, panel.m_statisticsBlocksList) = (Kit.PopupOrder, panel.m_closeButton, StatisticsBlocks.Create());
        return new Node("StatisticsPanel", rect: UiRect.Fill())
        {
            panel, new CanvasGroup(), new Shape { Color = Kit.Paper }, new WindowGround(),
            back,
            Kit.Title("statistics.title", UiRect.Row(112, -56, left: 180, right: 180)),
            new Node("Blocks", rect: UiRect.Fill(top: 240))
            {
                new ColumnLayout { Spacing = 40, Alignment = Anchor.Top },
                panel.m_statisticsBlocksList.Select(block => block.Node),
            },
        }.Animate(panel, new UIAnimationAlpha(Kit.ArriveTime));
    }
}
