/*
 * Runs the popup that offers a hint for skip-its or a video, and turns the player's choice into a
 * HintRefillResult. OnViewShown subscribes the three buttons; Close, WatchVideo and Pay report the
 * press and set the result that ends the popup's wait. A video not watched or a payment refused
 * sets none, so the choice stays open.
 */
using R3;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Presenters;

namespace Zarnock.Game.Features.Offers;

public sealed class HintsRefillBySkipItPresenter(
    UIManager uiManager, IAdsModule adsModule, ISkipItsCounter skipIts, ISkipItPlacementProvider placements, AnalyticsProvider analytics)
    : BasePopupPresenterWithResult<HintsRefillBySkipItPanel, HintRefillResult>(uiManager)
{
    public const string PopupId = "skipit_hint_popup";

    /// <summary>
    /// With a placement count of 2 this gives 2, but 0 while a free skip-it is available.
    /// </summary>
    int Price => !skipIts.IsFreeSkipItAvailable && placements.TryGetSkipItsNeededCount(SkipItPlacementType.BuyHintOnLevel, out var count) ? count : 0;

    protected override void OnViewShown(HintsRefillBySkipItPanel view)
    {
        base.OnViewShown(view);
        analytics.SendOfferShowPopupEvent(PopupId, "skipit", "level", 0, "");
        LifeTimeDisposables.Add(view.m_closeButton.EventButtonClick.Subscribe(_ => Close()));
        LifeTimeDisposables.Add(view.m_adButtonWidget.EventButtonClick.Subscribe(_ => WatchVideo().Forget()));
        LifeTimeDisposables.Add(view.m_skipItButtonWidget.EventButtonClick.Subscribe(_ => Pay()));
        if (skipIts.IsFreeSkipItAvailable) view.m_skipItButtonWidget.SetFreeSkipItState();
        else view.m_skipItButtonWidget.SetSkipItsCounter(Price);
    }

    void Close()
    {
        analytics.SendPopupActionEvent(PopupId, "close");
        // The false says that no hint was gained; the cost type then stands for no payment.
        SetResult(new(false, ECostType.SkipIt));
    }

    async Task WatchVideo()
    {
        analytics.SendPopupActionEvent(PopupId, "rewarded_hint");
        if (await adsModule.RewardedAdsModule.Watch(HintsConstants.ClassicHintName, ERewardedShowPlacement.Hint)) SetResult(new(true, ECostType.Ad));
    }

    void Pay()
    {
        // Price and the "free" report are both taken before the spending, which may use up the
        // free skip-it they depend on.
        var price = Price;
        analytics.SendPopupActionEvent(PopupId, skipIts.IsFreeSkipItAvailable ? "free" : "skipit_hint");
        if (!skipIts.TrySpendSkipItsCount(price, ignoreFreeSkipIt: false))
        {
            // The popup remains behind the shop, and a later press reads the price anew.
            UIManager.ShowSkipItShop(PopupId, closeAfterFreeCollect: true, withInfo: true);
            return;
        }
        analytics.SendGameSpendItemEvent(SkipItsConstants.RewardId, SkipItsConstants.RewardId, price, "skipit_hint");
        SetResult(new(true, ECostType.SkipIt));
    }
}
