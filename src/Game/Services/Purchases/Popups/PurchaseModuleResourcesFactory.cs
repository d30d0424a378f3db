/*
 * Creates purchase buttons and items through the container, using the templates from the resources
 * config. CanCreatePurchaseButton tells whether a cost type may be offered, and the create methods
 * then only look up a template and do not ask the condition again. The installer binds the
 * settings, the config, the condition and the factory.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Services;

public sealed record PurchaseModuleResourceData(ECostType CostType, ITemplate<BasePurchaseButtonWidget> ButtonTemplate);

public interface IPurchaseItemAvailableCondition
{
    bool IsAvailable(ECostType costType);
}

sealed class PurchaseItemAvailableCondition : IPurchaseItemAvailableCondition
{
    /// <summary>
    /// Other cost types are refused even if a template is listed for them.
    /// </summary>
    public bool IsAvailable(ECostType costType) => costType is ECostType.Free or ECostType.Ad;
}

/// <summary>Makes the buttons for ways to pay. Whether a way may be offered at all is to be asked first.</summary>
public sealed class PurchaseModuleResourcesFactory(Container container, PurchaseModuleResourcesConfig config, IPurchaseItemAvailableCondition condition)
{
    /// <summary>
    /// Needs both a template and the condition's consent. Only the general list is consulted, not
    /// those for revive and energy.
    /// </summary>
    public bool CanCreatePurchaseButton(ECostType costType) => config.TryGetResourceData(costType) is not null && condition.IsAvailable(costType);

    public BasePurchaseButtonWidget? CreatePurchaseButton(ECostType costType) => Create(config.TryGetResourceData(costType));
    public BasePurchaseButtonWidget? CreateRevivePurchaseButton(ECostType costType) => Create(config.TryGetReviveResourceData(costType));
    public BasePurchaseButtonWidget? CreateBuyEnergyPurchaseButton(ECostType costType) => Create(config.TryGetBuyEnergyResourceData(costType));

    public BasePurchaseItemWidget CreatePurchaseItem(ITemplate<BasePurchaseItemWidget> template, Node parent) => container.Instantiate(template, parent);

    /// <summary>
    /// Null means the list has no template for that cost type, so callers must be ready to skip the
    /// button.
    /// </summary>
    BasePurchaseButtonWidget? Create(PurchaseModuleResourceData? data) => data is null ? null : container.Instantiate(data.ButtonTemplate);
}

/// <summary>
/// Binding the condition by its interface lets another rule for what is on offer take its place
/// without touching the factory.
/// </summary>
public sealed class PurchaseModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<RemotePurchaseModuleConfig>();
        Container.Bind<PurchaseModuleResourcesConfig>();
        Container.Bind<IPurchaseItemAvailableCondition, PurchaseItemAvailableCondition>();
        Container.Bind<PurchaseModuleResourcesFactory>();
    }
}
