/*
 * Registers the shop's four settings objects, its reward service, controller and two providers,
 * and its signal with the container, from which components such as the level's offer button get
 * them by injection.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class InAppShopInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<InAppShopConfig>();
        Container.BindSettings<InAppProductVisualConfig>();
        Container.BindSettings<PurchasingRemoteConfig>();
        Container.BindSettings<InAppHintPromotionConfig>();
        Container.Bind<InAppShopRewardApplyService>();
        Container.Bind<InAppShopController>();
        Container.Bind<InAppShopProvider>();
        Container.Bind<InAppVisualProvider>();
        Container.Signals.Declare<InAppShopShowedSignal>(SignalRule.Optional);
    }
}
