using Zarnock.Engine.Composition;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>Explains the level that is played. It shares its place with offers, and is there only while none of them is.</summary>
public sealed class TutorialCardsOpenButton : UIAnimatedButtonWidget
{
    [Inject] INoAdsModule NoAdsModule { get; set; } = null!;
    [Inject] VipSubscriptionOfferProvider VipSubscriptionOfferProvider { get; set; } = null!;
    [Inject] GameplayInfoProvider GameplayInfoProvider { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        AddListener(OnOpenPanel);
        SignalBus.Subscribe<NoAdsPurchasedSignal>(OnTryShowWidget);
        SignalBus.Subscribe<PurchasesRestoredSignal>(OnTryShowWidget);
        OnTryShowWidget();
    }

    protected override void OnDestroyed()
    {
        SignalBus.Unsubscribe<NoAdsPurchasedSignal>(OnTryShowWidget);
        SignalBus.Unsubscribe<PurchasesRestoredSignal>(OnTryShowWidget);
        base.OnDestroyed();
    }

    void OnTryShowWidget() => Node.ActiveSelf = !NoAdsModule.CanShowNoAdsWidgets && !VipSubscriptionOfferProvider.IsModuleEnabledAndAvailable;

    void OnOpenPanel() => GameplayInfoProvider.GetGameplayInfo().ShowInfo();
}
