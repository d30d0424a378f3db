/*
 * Builds the buttons that pay for a multiplied result and reports when a price is paid. Initialize
 * fills the currency widget, then either hides the node or fills the label, makes the buttons and
 * sizes their container; ShowWidget then shows the currency and rebuilds the layout. The list of
 * buttons is shared: IsPaying reads it, and DeInitialize empties it. The multiplying itself is
 * left to listeners of OnPricePaid.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens.Layouts;
using Zarnock.Game.Services;

namespace Zarnock.Game.Screens;

/// <summary>Offers to multiply what a level has earned, with a button for each way to pay. Who is rid of notices gets no less without it.</summary>
public class ResultMultiplierWidget : UiComponent
{
    [Wired] internal ResultMultiplierLabelWidget m_multiplierLabelWidget = null!;
    [Wired] internal ResultCurrencyWidget m_resultCurrencyWidget = null!;
    [Wired] internal UiRect m_buttonsContainer = null!;
    /// <summary>Names what is sold here.</summary>
    internal string m_purchaseId = "";
    internal Vector2 m_oneItemButtonsContainerSize, m_moreItemButtonsContainerSize;
    internal LayoutRebuilderWidget? m_layoutRebuilder;
    internal string m_rewardedAnalyticsPlacement = "result_popup";
    internal ERewardedShowPlacement m_rewardedShowPlacement = ERewardedShowPlacement.WinScreen;

    readonly List<BasePurchaseButtonWidget> m_purchaseButtonWidgets = [];
    bool m_initialized;

    public event Action? OnPricePaid;

    public IReadOnlyList<BasePurchaseButtonWidget> Buttons => m_purchaseButtonWidgets;

    /// <summary>The player has chosen a way to pay, and it isn't decided yet whether he does.</summary>
    public bool IsPaying => m_purchaseButtonWidgets.Exists(static button => !button.Interactable);

    [Inject] PurchaseModuleResourcesFactory ResourcesFactory { get; set; } = null!;
    [Inject] RemotePurchaseModuleConfig RemotePurchaseModuleConfig { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;

    public void Initialize(BaseLevelData levelData, int attemptsCount)
    {
        // A second call would add each button again, so it is ignored until DeInitialize clears
        // the flag.
        if (m_initialized) return;
        m_resultCurrencyWidget.Initialize(levelData, attemptsCount);
        // The currency widget must be filled before it is asked here for items and below for its
        // multiplier. One failed test hides the whole offer. The config is asked last, so data is
        // set for what follows.
        if (!m_resultCurrencyWidget.HasAnyCurrencyItems() || NoAdsProvider.IsNoAds() || !RemotePurchaseModuleConfig.TryGetPurchaseData(m_purchaseId, out var data))
        {
            Node.ActiveSelf = false;
            return;
        }
        m_multiplierLabelWidget.Initialize(m_resultCurrencyWidget.GetMultiplier());
        foreach (var cost in data.CostDataList)
            if (CanCreatePurchaseButton(cost.CostType)) TryAddButton(cost);
        // Counts the buttons made, not the costs offered: of two costs, one of them refused by the
        // factory, the size for one item is taken.
        m_buttonsContainer.SizeDelta = m_purchaseButtonWidgets.Count == 1 ? m_oneItemButtonsContainerSize : m_moreItemButtonsContainerSize;
        if (m_purchaseButtonWidgets.Exists(static button => button.GetCostType() == ECostType.Ad))
            Analytics.SendOfferShowPopupEvent("result_popup", "rewarded", "level", payerSegment: 0, offers: "");
        m_initialized = true;
    }

    public void DeInitialize()
    {
        foreach (var button in m_purchaseButtonWidgets)
        {
            // Let go before the button is torn down, so that nothing it does then is passed on as
            // a payment.
            button.OnPricePaidEvent -= OnPricePaidEvent;
            button.DeInitialize();
            button.Node.Destroy();
        }
        m_purchaseButtonWidgets.Clear();
        m_initialized = false;
    }

    public void ShowWidget()
    {
        m_resultCurrencyWidget.ShowWidget();
        RebuildInNextFrame().Forget();
    }

    public void PlayClaimAnimation(Action? endCallback) => m_resultCurrencyWidget.PlayClaimAnimation(endCallback);

    /// <summary>
    /// Lets a subclass leave out a way to pay before the factory is asked.
    /// </summary>
    protected virtual bool CanCreatePurchaseButton(ECostType costType) => true;

    void TryAddButton(PurchaseCostItemData cost)
    {
        var costType = cost.CostType;
        // A cost is passed over when the factory refuses its type or gives null for it.
        if (!ResourcesFactory.CanCreatePurchaseButton(costType) || ResourcesFactory.CreatePurchaseButton(costType) is not { } button) return;
        button.Node.SetParent(m_buttonsContainer.Node, keepWorldPlacement: false);
        button.Initialize(new(m_rewardedAnalyticsPlacement, cost, ShowPlacement: m_rewardedShowPlacement));
        button.OnPricePaidEvent += OnPricePaidEvent;
        m_purchaseButtonWidgets.Add(button);
    }

    void OnPricePaidEvent(BasePurchaseButtonWidget button) => OnPricePaid?.Invoke();

    async Task RebuildInNextFrame()
    {
        // The token ends the wait with the widget, so no layout is rebuilt after it is gone.
        await Wait.NextFrame(DestroyToken);
        m_layoutRebuilder?.Rebuild();
    }
}
