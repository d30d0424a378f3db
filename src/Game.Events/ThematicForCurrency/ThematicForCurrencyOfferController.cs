/*
 * Sells currency and hints together while the event runs. The controller takes the terms from the
 * event's settings and the purchase count from the storage model, and leaves the timer to its base
 * class. When the offer is to be shown, the flow creates a presenter, which works with the popup
 * and is disposed afterwards. The template adds the colours of the book to the popup, and the
 * button finds the controller by injection.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.ThematicForCurrency;

public sealed class ThematicForCurrencyOfferController : BaseEventOfferController
{
    /// <summary>
    /// Kept here as well as given to the base, because the members below need them by their own
    /// types.
    /// </summary>
    readonly ThematicForCurrencyLifetimeController m_lifetime;
    readonly ThematicForCurrencySettingsProvider m_settings;
    readonly ThematicForCurrencyEventStorageModel m_storage;

    public ThematicForCurrencyOfferController(ThematicForCurrencyLifetimeController lifetime, TimeController timeController,
        ThematicForCurrencySettingsProvider settings, ThematicForCurrencyEventStorageModel storage, ThematicForCurrencyOfferUxFlowController flow)
        : base(lifetime, timeController, storage, flow) => (m_lifetime, m_settings, m_storage) = (lifetime, settings, storage);

    /// <summary>
    /// Fetched at each call and not kept, so the offer follows the settings when those of another
    /// run replace them.
    /// </summary>
    public override ThematicForCustomData OfferTerms => m_settings.GetThematicForCurrencyCustomData();

    protected override bool IsEventCompleted => m_lifetime.IsEventCompleted;

    public override List<RewardData> GetRewards()
    {
        List<RewardData> rewards =
        [
            new() { RewardType = RewardType.ThematicCurrency, Value = OfferTerms.OfferCurrencyCount },
            new() { RewardType = RewardType.Hint, Value = OfferTerms.OfferHintsCount },
        ];
        // An amount of 0 in the terms leaves that reward out: 100 currency and 0 hints give a list
        // of one. The list is empty if neither is above 0.
        return rewards.FindAll(reward => reward.Value > 0);
    }

    public void ResetOfferPurchasingCount()
    {
        // The count is reset while the timer stands still, so that it starts again with the new
        // count already saved.
        StopTimer();
        m_storage.ResetOfferPurchasingCount();
        StartTimer();
    }
}

public sealed class ThematicForCurrencyOfferUxFlowController(Container container) : BaseEventOfferFlow
{
    protected override async Task Present(CancellationToken token)
    {
        // Lives for one showing. It is disposed when the popup is done and also when PresentAsync
        // throws, for instance because the token was cancelled.
        using var presenter = container.Create<ThematicForCurrencyOfferPopupPresenter>();
        await presenter.PresentAsync(token);
    }
}

public sealed class ThematicForCurrencyOfferPopupPresenter(UIManager uiManager, ThematicForCurrencyOfferController offer)
    : BaseEventOfferPresenter<ThematicForCurrencyOfferPopup>(uiManager, offer, "event_currency", ThematicForCurrencyConstants.Ids.OfferPurchasePlacement)
{
    protected override Dictionary<string, object?> PurchaseParameters => new() { ["type"] = ThematicForCurrencyConstants.Analytics.CurrencyRewardTypeOffer };

    protected override void ReportMissingProduct(string? productId) =>
        ProjectDebug.SendCrashlytics($"Can't find product with id {productId} for thematic offer popup");
}

/// <summary>In the colours of its book.</summary>
public sealed class ThematicForCurrencyOfferPopup : BaseEventOfferPanel;

sealed class ThematicForCurrencyOfferPopupTemplate() : EventOfferPanelTemplate<ThematicForCurrencyOfferPopup>("sweets.offer")
{
    protected override Node Build(ThematicForCurrencyOfferPopup popup)
    {
        var root = base.Build(popup);
        root.Add(new ThematicForCurrencyPalletsContainer());
        return root;
    }
}

public sealed class ThematicForCurrencyOfferButtonPresenter : BaseEventOfferButton
{
    /// <summary>
    /// Filled by injection and not by a constructor, so Offer can't be used before the container
    /// has dealt with this button.
    /// </summary>
    [Inject] ThematicForCurrencyOfferController OfferController { get; set; } = null!;

    protected override BaseEventOfferController Offer => OfferController;
}
