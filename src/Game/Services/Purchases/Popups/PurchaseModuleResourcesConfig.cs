/*
 * Maps cost types to button templates in three lists: general, revive and energy purchases. A
 * lookup returns null for a type its list lacks, which the factory turns into no button.
 */
using Zarnock.Game.Levels;

namespace Zarnock.Game.Services;

/// <summary>The button for each way to pay.</summary>
public sealed class PurchaseModuleResourcesConfig
{
    static readonly PurchaseModuleResourceData[] s_buttons =
        [new(ECostType.Free, new FreePurchaseButtonTemplate()), new(ECostType.Ad, new RewardedPurchaseButtonTemplate())];

    /// <summary>
    /// The general list shares the Free entry but has a glaring ad button. The other two fields
    /// point to the same array, so changing an element in one changes both.
    /// </summary>
    internal PurchaseModuleResourceData[] m_resourceButtonsList = [s_buttons[0], new(ECostType.Ad, new RewardedPurchaseButtonTemplate(isGlaring: true))],
        m_reviveButtonsList = s_buttons, m_buyEnergyButtonsList = s_buttons;

    public PurchaseModuleResourceData? TryGetResourceData(ECostType costType) => Find(m_resourceButtonsList, costType);
    public PurchaseModuleResourceData? TryGetReviveResourceData(ECostType costType) => Find(m_reviveButtonsList, costType);
    public PurchaseModuleResourceData? TryGetBuyEnergyResourceData(ECostType costType) => Find(m_buyEnergyButtonsList, costType);

    static PurchaseModuleResourceData? Find(PurchaseModuleResourceData[] buttons, ECostType costType) => Array.Find(buttons, data => data.CostType == costType);
}
