/*
 * Builds the panel with one hidden widget for each of two tournament currencies. Every widget
 * holds a pill with the icon and the total, and a group with the gained amount and the points that
 * fly to the pill. The panel later picks one from m_widgets by the id of the reward and switches
 * its node on.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

sealed class CurrencyRewardPanelTemplate : Template<CurrencyRewardPanel>
{
    protected override Node Build(CurrencyRewardPanel panel)
    {
        panel.m_layerOrder = RewardLayers.Counters;
        return new("CurrencyRewardPanel", rect: UiRect.Fill())
        {
            panel,
            Widget(panel, EventsConstants.EventsNames.Tournament),
            Widget(panel, EventsConstants.EventsNames.WeeklyTournament),
        };
    }

    /// <summary>
    /// Registers the widget with the panel besides returning its node.
    /// </summary>
    static Node Widget(CurrencyRewardPanel panel, string currency)
    {
        var (icon, gain) = (TournamentRewardItemWidget.IconOf(currency), new ResultPopupProgressFlyWidget());
        // The key has to equal the RewardId of the reward. For an id that is not here the panel
        // shows no total and calls EventCompleted at once.
        var widget = panel.m_widgets[currency] = new() { m_progressFlyItemsWidget = gain, m_moveRoot = UiRect.Box(290, 120, anchor: Anchor.Left) };
        widget.m_itemFlyPoint = Kit.Icon(icon, UiRect.Box(84, 84, 26, anchor: Anchor.Left), Color.White);
        // Three points in a low arch, the middle one 40 higher than its neighbours. The spread
        // stores the items, so the nodes below hold these same instances and not new ones from a
        // second run of the Select.
        gain.m_counterItems = [.. new Vector2[] { new(-90, 70), new(0, 110), new(90, 70) }.Select(place =>
            new ResultPopupProgressFlyItemWidget { m_endPosition = place, m_targetTransform = UiRect.Box(96, 96) })];
        gain.m_counterScaleRoot = Kit.Text("", 64, out gain.m_counterText, FontWeight.ExtraBold, Color.White, UiRect.Box(300, 90));
        return new(currency, active: false, rect: UiRect.Fill())
        {
            widget,
            Kit.Pill(widget.m_moveRoot, widget.m_itemFlyPoint,
                Kit.Text("", 52, out widget.m_currentCounterText, FontWeight.Bold, rect: UiRect.Fill(left: 110, right: 30)).OneLine()),
            new Node("Gain", rect: UiRect.Box(0, 0))
            {
                gain,
                gain.m_counterScaleRoot,
                gain.m_counterItems.Select(item => new Node("Point", rect: item.m_targetTransform) { item, Kit.Icon(icon, UiRect.Fill(), Color.White) }),
            },
        };
    }
}
