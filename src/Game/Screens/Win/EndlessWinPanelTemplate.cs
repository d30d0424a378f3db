using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

/// <summary>A result from which "Next" leads past the menu. The way there is where it was on the board.</summary>
sealed class EndlessWinPanelTemplate : CurrencyWinPanelTemplate<EndlessWinPanel>
{
    protected override void AddWayBack(EndlessWinPanel panel, Node root)
    {
        var button = panel.m_wayBack = Kit.IconButton("chevron-left", UiRect.Box(112, 112, 40, -56, Anchor.TopLeft), out var back);
        back.Clicked += panel.GoToMenu;
        button.Add(new BackKey(back));
        root.Add(button);
    }
}
