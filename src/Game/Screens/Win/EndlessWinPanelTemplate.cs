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

sealed class EndlessWinPanelTemplate : CurrencyWinPanelTemplate<EndlessWinPanel>;
