using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events;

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

    protected override IEnumerable<Node> Items(ResultCurrencyWidget result, Color color)
    {
        var tokens = new ResultEventCurrencyItemWidget();
        return [Item(result, tokens, out tokens.m_eventCurrencyIconImage, Color.White, color), .. base.Items(result, color)];
    }
}
