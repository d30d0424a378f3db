/*
 * Checks the popup that sells boosters: which offers it shows and what it tells its opener. The
 * static constructor registers a bare popup's template under its name before a game starts, and
 * the instance constructor loads the offers into the game that each test has for itself. Open
 * shows the popup by that name, and its hide event fills m_answers.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Levels;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Shop;

public sealed class PurchasePopupTests : IDisposable
{
    readonly TradingGame m_game = new();
    readonly List<(bool, int, ECostType)> m_answers = [];

    static PurchasePopupTests() => AssetCatalog.Add(nameof(BoosterPopup), new BoosterPopupTemplate(), nameof(BoosterPopup));

    public PurchasePopupTests() => m_game.Get<RemotePurchaseModuleConfig>().SetJsonToConfig("purchase_module_items_data", """
        [{ "id": "both", "cost_data": [{ "count": 9, "cost_data": { "costType": 1 } }, { "count": 2 }, { "count": 3, "cost_data": { "costType": 2 } }] },
         { "id": "gift", "cost_data": [{ "count": 1 }] }]
        """);

    /// <summary>
    /// Of the three offers of "both" the one for 9 gets no button. Two items of 378 leave a gap of
    /// 24 in the 780 that a lone one takes, and an unknown id falls back to a single +1.
    /// </summary>
    [Theory]
    [InlineData("both", "+2 +3", 378, 1)]
    [InlineData("gift", "+1", 780, 0)]
    [InlineData("unknown", "+1", 780, 1)]
    public void A_popup_offers_the_ways_to_pay_that_there_are_buttons_for(string id, string counts, float width, int videoOffers)
    {
        var items = Open(id).Node.FindAllBelow<BasePurchaseItemWidget>();
        Assert.Equal(counts, string.Join(' ', items.Select(item => item.m_countText.RawText.ToString())));
        Assert.All(items, item => Assert.Equal(width, item.Rect.Width));
        Assert.Equal(videoOffers, m_game.Events.Get("offer_show_popup", "type").Count);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_opener_is_answered_once(bool pays)
    {
        var popup = Open("both");
        var button = (pays ? popup.Node.FindBelow<FreePurchaseButtonWidget>()! : popup.m_closeButton).m_targetButton;
        button.Click();
        // The second click comes before a frame has run, and the wait for the popup's end gives a
        // late second answer time to show up.
        button.Click();
        m_game.Game.Until(() => popup.IsDestroyed);
        Assert.Equal([(pays, pays ? 2 : 0, ECostType.Free)], m_answers);
    }

    public void Dispose() => m_game.Dispose();

    BoosterPopup Open(string id)
    {
        var panels = m_game.Get<UIManager>();
        panels.ShowPanel(nameof(BoosterPopup),
            new BaseBoosterPurchasePopupPanelData { PurchaseId = id, OnPanelHideEvent = (paid, count, cost) => m_answers.Add((paid, count, cost)) });
        m_game.Game.Until(() => panels.IsShow(nameof(BoosterPopup)));
        return panels.TryGetPanel<BoosterPopup>()!;
    }

    /// <summary>
    /// Only closes the generic type, so that what is tested is the base class.
    /// </summary>
    sealed class BoosterPopup : BaseDefaultBoosterPurchasePopupPanel<BaseBoosterPurchasePopupPanelData>;

    sealed class BoosterPopupTemplate : Template<BoosterPopup>
    {
        protected override Node Build(BoosterPopup panel) =>
            Kit.Popup(panel, panel.BuildOffers(new PurchaseItemTemplate()), Kit.TextButton("No", out _).With(out panel.m_closeButton));
    }
}
