using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Duels;

sealed class DuelTowersWinPanelTemplate : Template<DuelTowersWinPanel>
{
    protected override Node Build(DuelTowersWinPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.PopupOrder);
        panel.m_flags = Kit.Icon("duel-bunting", UiRect.Box(840, 110, 0, -8, Anchor.Top), Color.White);
        panel.m_flags.LocalScale = new(1, 0, 1);
        return new("DuelTowersWinPanel", rect: UiRect.Fill())
        {
            panel,
            (panel.m_canvasGroup = new CanvasGroup()),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.Landscape(),
            Kit.Text("", 84, out panel.m_headerText, FontWeight.ExtraBold, rect: UiRect.Box(960, 110, 0, -215, Anchor.Top, Anchor.Center)).OneLine(),
            Kit.Card(UiRect.Row(960, -420, left: 80, right: 80),
                panel.m_flags,
                (panel.m_playerProgressWidget = new()).Build(-215),
                (panel.m_botProgressWidget = new()).Build(215)),
            Kit.Card(UiRect.Row(170, -1440, left: 80, right: 80), (panel.m_duelTowersEventProgressBar = new()).Build(UiRect.Fill(left: 56, right: 44))),
            Buttons(panel),
        };
    }

    static Node Buttons(DuelTowersWinPanel panel)
    {
        var block = panel.m_buttonsBlockWidget = new();
        block.m_targetTransform = Kit.MainButton(UiRect.Box(780, 190), out var next, Kit.ButtonText("", size: 66)).With(out panel.m_nextButton);
        panel.m_defaultButton = next;
        return new("Buttons", rect: UiRect.Row(190, -1750)) { block, (block.m_canvasGroup = new CanvasGroup()), new BackKey(next), block.m_targetTransform };
    }
}
