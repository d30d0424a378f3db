using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

/// <summary>A result whose buttons can show the currency of an event.</summary>
abstract class CurrencyWinPanelTemplate<T> : WinPanelTemplate<T> where T : EndlessWinPanel, new()
{
    protected override Node Build(T panel)
    {
        var root = base.Build(panel);
        root.Add(panel.m_chestBindersContainer = new EventsPaletteBindersContainer());
        return root;
    }

    protected override IEnumerable<Node> Currency(T panel, bool isExtra)
    {
        var icon = Kit.Icon("star-full", UiRect.Box(60, 60, anchor: Anchor.Left), Color.White);
        panel.m_currencyIconImages = [.. panel.m_currencyIconImages, icon.GetComponent<Image>()!];
        var block = new Node("Currency", active: false, rect: UiRect.Box(170, 80))
        {
            icon,
            Kit.Text("", 50, out var count, FontWeight.Bold, Color.White, UiRect.Fill(left: 70)),
        };
        if (isExtra) (panel.m_currencyExtraRewardBlock, panel.m_rewardedButtonCurrencyTransform, panel.m_currencyExtraRewardText) = (block, icon, count);
        else (panel.m_currencyRewardBlock, panel.m_nextButtonCurrencyTransform, panel.m_currencyRewardText) = (block, icon, count);
        return [block];
    }
}

sealed class EndlessWinPanelTemplate : CurrencyWinPanelTemplate<EndlessWinPanel>
{
    protected override (ResultPopupProgressItemWidget Item, Node Node)[] ProgressItems()
    {
        var gift = new EndlessResultPopupProgressItemWidget();
        return [(gift, NextGift(gift))];
    }

    static Node NextGift(EndlessResultPopupProgressItemWidget item)
    {
        var gift = Kit.Icon("gift", UiRect.Box(88, 88, 56, anchor: Anchor.Left), Kit.Plum);
        var count = Kit.Text("", 34, out item.m_currentCounterText, FontWeight.Bold, Kit.SoftInk, UiRect.Row(50, -48, left: 190, right: 50), Halvane.HorizontalAlignment.Right);
        (item.m_itemFlyPoint, item.m_boundsRoot) = (gift, [gift]);
        return new("NextGift", rect: UiRect.Fill())
        {
            item,
            new Node("Back", rect: item.m_moveRootBack = UiRect.Fill())
            {
                Kit.Card(UiRect.Fill(80, 0, 80, 0),
                    gift,
                    Kit.Text("", 34, out item.m_title, FontWeight.Bold, rect: UiRect.Row(50, -48, left: 190, right: 50), alignment: Halvane.HorizontalAlignment.Left),
                    count,
                    Kit.Progress(UiRect.Row(26, 50, 0, left: 190, right: 50), out item.m_progressBar, Kit.Plum)),
            },
            new Node("Front", rect: item.m_moveRootFront = UiRect.Fill()) { Gain(item.m_progressFlyItemsWidget = new()) },
        };
    }

    /// <summary>A "+1" on the corner of the card, out of which a star flies into the gift.</summary>
    static Node Gain(ResultPopupProgressFlyWidget widget)
    {
        var star = new ResultPopupProgressFlyItemWidget { m_endPosition = new(0, 74), m_targetTransform = UiRect.Box(64, 64) };
        widget.m_counterItems = [star];
        widget.m_counterScaleRoot = new("Count", rect: UiRect.Fill())
        {
            new Shape { Color = Kit.Gold, Corners = Corners.Round, BorderWidth = 8, BorderColor = Kit.CardColor, RaycastTarget = false },
            Kit.Text("", 38, out widget.m_counterText, FontWeight.ExtraBold, Color.White),
        };
        return new("Gain", rect: UiRect.Box(96, 96, -96, 4, Anchor.TopRight, Anchor.Center))
        {
            widget,
            star,
            widget.m_counterScaleRoot,
            Kit.Icon("star-full", star.m_targetTransform, Kit.Gold),
        };
    }
}
