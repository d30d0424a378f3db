using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Gives the player bought lives, which fly from here to their counter.</summary>
public sealed class EnergyBuyWidget : UiComponent
{
    [Wired] internal Node m_heartsOrigin = null!;

    [Inject] EnergyController EnergyController { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] GetItemAnalyticsService GetItemAnalyticsService { get; set; } = null!;
    [Inject] EnergyCounterWidgetController EnergyCounterWidgetController { get; set; } = null!;

    public void SendGetItemAnalytics(ECostType costType, int count) =>
        GetItemAnalyticsService.SendGetItemAnalyticsEvent("life", "life", costType, count, "lives_buy_popup", "");

    /// <param name="energyClaimed">Called when the hearts have landed: at once when nobody sees them.</param>
    /// <param name="endCallback">Called when the counter has come to rest, if there is one.</param>
    public void AddHearts(int count, Action energyClaimed, Action endCallback)
    {
        var isSeen = EnergyCounterWidgetController.IsCounterWidgetShowing && count > 0;
        if (isSeen) SignalBus.Fire(new HeartsAwaiter(count, m_heartsOrigin, energyClaimed, endCallback));
        EnergyController.AddLife(count);
        if (!isSeen) energyClaimed();
    }
}
