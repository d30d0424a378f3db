using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Flow;

/// <summary>Sells lives, and tells how long the next one takes.</summary>
public sealed class EnergyBuyPanel : BaseDefaultPurchasePopupPanel<EnergyBuyPanelData>
{
    const int AbovePopups = 100;

    [Wired] internal EnergyBuyWidget m_energyBuyWidget = null!;
    [Wired] internal Glyphora m_titleText = null!, m_waitText = null!;

    readonly CompositeDisposable m_subscriptions = [];

    /// <summary>A counter was on the screen before the popup.</summary>
    bool m_isEnergyPanelShowed;

    [Inject] EnergyController EnergyController { get; set; } = null!;
    [Inject] EnergyCounterWidgetController EnergyCounterWidgetController { get; set; } = null!;

    public override void UpdatePanel(UIPanelData? data)
    {
        // Somebody else asks now, and the one before still waits.
        if (data != Data) Data?.Report(false);
        base.UpdatePanel(data);
    }

    public override void ShowPanel(bool showInstant)
    {
        SignalBus.Listen<ShopOpenSignal>(m_subscriptions, LowerCounter);
        SignalBus.Listen<ShopClosedSignal>(m_subscriptions, RaiseCounter);
        EnergyController.OnEnergyTimerTick += ShowWait;
        EnergyController.OnEnergyCountChanged += ShowLives;
        ShowLives();
        base.ShowPanel(showInstant);
        m_isEnergyPanelShowed = EnergyCounterWidgetController.IsCounterWidgetShowing;
        if (!m_isEnergyPanelShowed) UIManager.ShowPanel<EnergyPanel>(new EnergyPanelData());
        RaiseCounter();
    }

    public override void HidePanel(bool hideInstant)
    {
        if (m_isEnergyPanelShowed) EnergyCounterWidgetController.SetCounterPlusButtonActive(true);
        else UIManager.HidePanel<EnergyPanel>();
        m_subscriptions.Clear();
        EnergyController.OnEnergyTimerTick -= ShowWait;
        EnergyController.OnEnergyCountChanged -= ShowLives;
        base.HidePanel(hideInstant);
    }

    public override void DeInitialize()
    {
        // A level may wait for the answer, whatever closed the popup.
        Data?.Report(false);
        base.DeInitialize();
    }

    internal bool IsFor(EnergyBuyPanelData data) => Data == data;

    protected override Sprite? GetItemIcon() => Resources.Load<Sprite>("heart-full");

    protected override string GetRewardedAdCooldownId() => RewardedVideos.CooldownId;

    /// <summary>Where videos are the only way to pay, their buttons are those made for lives.</summary>
    protected override BasePurchaseButtonWidget? CreatePurchaseButton(ECostType costType) =>
        CurrentData.CostDataList.All(item => item.CostType == ECostType.Ad) && ResourcesFactory.CanCreatePurchaseButton(costType)
            ? AddPurchaseButton(ResourcesFactory.CreateBuyEnergyPurchaseButton(costType))
            : base.CreatePurchaseButton(costType);

    protected override void OnRefillPurchasedReward(PurchaseCostItemData costItem) =>
        Give(EnergyController.MaxEnergyCount - EnergyController.CurrentEnergyCount, costItem.CostType);

    protected override void OnApplyPurchasedReward(int count, ECostType costType)
    {
        base.OnApplyPurchasedReward(count, costType);
        Give(count, costType);
    }

    protected override void OnCloseButtonClick()
    {
        Data?.Report(false);
        LowerCounter();
        base.OnCloseButtonClick();
    }

    void Give(int count, ECostType costType)
    {
        if (count > 0) m_energyBuyWidget.SendGetItemAnalytics(costType, count);
        // No heart comes after which the counter would go back.
        else LowerCounter();
        m_energyBuyWidget.AddHearts(Math.Max(count, 0), OnEnergyClaimed, LowerCounter);
    }

    void OnEnergyClaimed()
    {
        Data?.Report(true);
        OnClosePanel();
    }

    void RaiseCounter()
    {
        EnergyCounterWidgetController.SetCounterLayoutState(isSelected: true, AbovePopups);
        EnergyCounterWidgetController.SetCounterPlusButtonActive(false);
    }

    void LowerCounter()
    {
        EnergyCounterWidgetController.SetCounterLayoutState(isSelected: false, AbovePopups);
        EnergyCounterWidgetController.SetCounterPlusButtonActive(true);
    }

    void ShowLives()
    {
        m_titleText.SetText(Terms.Translate(EnergyController.CurrentEnergyCount > 0 ? "play.lives" : "play.no_lives"));
        ShowWait();
    }

    void ShowWait() => m_waitText.SetTimerText(EnergyController.IsEnergyFull
        ? Terms.Translate("play.lives_full")
        // No line ends within the time.
        : Terms.Translate("play.next_life", TimeConverterUtil.ConvertToString(EnergyController.TimeForEnergy).Replace(' ', Grammar.NoBreakSpace)));
}
