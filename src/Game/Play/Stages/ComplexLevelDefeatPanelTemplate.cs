/*
 * Builds the panel as a card at the bottom edge, holding the progress bar, its empty marks behind
 * and a line of text.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Play;

sealed class ComplexLevelDefeatPanelTemplate : Template<ComplexLevelDefeatPanel>
{
    protected override Node Build(ComplexLevelDefeatPanel panel)
    {
        (panel.m_layerOrder, panel.m_panelAnimation) = (Kit.PopupOrder + 1, new UIAnimationAlpha(Kit.ArriveTime));
        // ComplexLevelDefeatPanel hands over the level in ShowPanel, so the bar must not look one
        // up on waking.
        var bar = panel.m_progressWidget = new() { m_initializeOnAwake = false };
        // Below the highest of the popups that it stands beside.
        var card = Kit.Card(UiRect.Box(920, 220, 0, 60, Anchor.Bottom),
            bar.BuildBar(new(0, 40), new Node("Places", rect: bar.m_backItemsContainer = UiRect.Fill())),
            Kit.Text("play.stages_lost", 36, color: Kit.SoftInk, rect: UiRect.Box(820, 56, 0, -46)).OneLine());
        // The bar sits on the card itself, so hiding its node for a level without stages hides the
        // text as well.
        card.Add(bar);
        // Lets touches through to the popup beside it.
        return new("ComplexLevelDefeatPanel", rect: UiRect.Fill()) { panel, new CanvasGroup { BlocksRaycasts = false }, card };
    }
}
