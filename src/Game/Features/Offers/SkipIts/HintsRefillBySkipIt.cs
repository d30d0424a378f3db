/*
 * Lets a player without hints get one for a video or for skip-its, or decline. Refill starts Ask,
 * which creates the presenter, waits for its popup and hands the result to the callback. The
 * template builds the panel and fills its wired buttons; the presenter subscribes to them when the
 * view is shown. Closing, a watched video or a payment sets the result that ends the wait, while a
 * failed video or payment leaves the popup open.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Presenters;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

/// <summary>Asks a player without hints how he wants to come by some.</summary>
public sealed class RefillHintInLevelBySkipItAction(Container container) : IHintRefillAction
{
    /// <summary>
    /// Returns at once; the answer comes later through the callback.
    /// </summary>
    public void Refill(Action<HintRefillResult> callback) => Ask(callback).Forget();

    async Task Ask(Action<HintRefillResult> callback)
    {
        // Stands as a refusal in case creating or presenting the popup throws.
        var result = new HintRefillResult(false, ECostType.SkipIt);
        try
        {
            using var presenter = container.Create<HintsRefillBySkipItPresenter>();
            result = await presenter.PresentAsync();
        }
        finally
        {
            // Being in finally, this answers the caller even after an exception. The presenter is
            // already disposed by then, because its using ends with the try block.
            callback(result);
        }
    }
}

public sealed class HintsRefillBySkipItPresenter(
    UIManager uiManager, IAdsModule adsModule, ISkipItsCounter skipIts, ISkipItPlacementProvider placements, AnalyticsProvider analytics)
    : BasePopupPresenterWithResult<HintsRefillBySkipItPanel, HintRefillResult>(uiManager)
{
    public const string PopupId = "skipit_hint_popup";

    /// <summary>
    /// Zero while a free skip-it is available, or when the placement gives no count; otherwise the
    /// placement's count.
    /// </summary>
    int Price => !skipIts.IsFreeSkipItAvailable && placements.TryGetSkipItsNeededCount(SkipItPlacementType.BuyHintOnLevel, out var count) ? count : 0;

    protected override void OnViewShown(HintsRefillBySkipItPanel view)
    {
        base.OnViewShown(view);
        analytics.SendOfferShowPopupEvent(PopupId, "skipit", "level", 0, "");
        // Subscriptions go into LifeTimeDisposables so that they end with the presenter's own
        // lifetime.
        LifeTimeDisposables.Add(view.m_closeButton.EventButtonClick.Subscribe(_ => Close()));
        LifeTimeDisposables.Add(view.m_adButtonWidget.EventButtonClick.Subscribe(_ => WatchVideo().Forget()));
        LifeTimeDisposables.Add(view.m_skipItButtonWidget.EventButtonClick.Subscribe(_ => Pay()));
        if (skipIts.IsFreeSkipItAvailable) view.m_skipItButtonWidget.SetFreeSkipItState();
        else view.m_skipItButtonWidget.SetSkipItsCounter(Price);
    }

    void Close()
    {
        analytics.SendPopupActionEvent(PopupId, "close");
        SetResult(new(false, ECostType.SkipIt));
    }

    async Task WatchVideo()
    {
        analytics.SendPopupActionEvent(PopupId, "rewarded_hint");
        // No result is set for a video that wasn't watched, so the player can still choose another
        // way.
        if (await adsModule.RewardedAdsModule.Watch(HintsConstants.ClassicHintName, ERewardedShowPlacement.Hint)) SetResult(new(true, ECostType.Ad));
    }

    void Pay()
    {
        // Read before spending, because using up a free skip-it could change Price and the report
        // below needs what was really asked.
        var price = Price;
        analytics.SendPopupActionEvent(PopupId, skipIts.IsFreeSkipItAvailable ? "free" : "skipit_hint");
        // A free skip-it may be used here, which is why the price can be 0.
        if (!skipIts.TrySpendSkipItsCount(price, ignoreFreeSkipIt: false))
        {
            // Too few skip-its opens the shop and sets no result, so the player can press again
            // afterwards.
            UIManager.ShowSkipItShop(PopupId, closeAfterFreeCollect: true, withInfo: true);
            return;
        }
        analytics.SendGameSpendItemEvent(SkipItsConstants.RewardId, SkipItsConstants.RewardId, price, "skipit_hint");
        SetResult(new(true, ECostType.SkipIt));
    }
}

public sealed class HintsRefillBySkipItPanel : UIPanelAnimated, IGameplayPauseElement
{
    /// <summary>
    /// The template must fill these before the presenter's OnViewShown subscribes to them.
    /// </summary>
    [Wired] internal UIButtonWidget m_closeButton = null!, m_adButtonWidget = null!;
    [Wired] internal SkipItButtonWidget m_skipItButtonWidget = null!;
}

sealed class HintsRefillBySkipItPanelTemplate : Template<HintsRefillBySkipItPanel>
{
    protected override Node Build(HintsRefillBySkipItPanel panel)
    {
        var close = Kit.TextButton("result.no_thanks", out var back).With(out panel.m_closeButton);
        // Ties the back key to the refusing button, so both go through the same Close and report.
        close.Add(new BackKey(back));
        var popup = Kit.BadgePopup(panel, Kit.Badge("bulb", Kit.Teal),
            Kit.Title("skipit.no_hints"),
            Kit.Note("skipit.no_hints_note", lines: 2),
            SkipItButtonWidget.Create(UiRect.Box(100, 170), "skipit.use", out panel.m_skipItButtonWidget),
            Kit.SecondButton(UiRect.Box(100, 170), out _, NoticeLabel.Create("offer.watch", "shop.take")).With(out panel.m_adButtonWidget),
            close);
        // Relies on BadgePopup making a node of this name. The counter shares the presenter's
        // placement and popup id, so it matches the price and reports of this popup.
        popup.FindName("popup_scale_root")!.Add(SkipItsCounterWidget.Create(
            UiRect.Box(SkipItsCounterWidget.Width, 112, 40, -56, Anchor.TopLeft), SkipItPlacementType.BuyHintOnLevel, HintsRefillBySkipItPresenter.PopupId, priority: 1, out _));
        return popup;
    }
}
