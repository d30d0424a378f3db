/*
 * Gives testers a debug page that drives ImpulsiveRewardedCore by hand. The page keeps the chosen
 * bonus type and passes each action on to the core's debug methods; the controller supplies the
 * page's name.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Features.Offers;

public sealed class ImpulsiveRewardedDebugGame : BaseModuleDebug
{
    const string Page = "Impulsive RW";

    [Inject] readonly ImpulsiveRewardedCore m_impulsiveRewarded = null!;

    [Category(Page), Sort(0)] public EImpulsiveRewardedBonusType BonusType { get; set; } = EImpulsiveRewardedBonusType.ExtraError;

    /// <summary>
    /// Has no effect outside a level, or when this type is already offered or in effect.
    /// </summary>
    [Category(Page), Sort(1)] public void ShowBonus() => m_impulsiveRewarded.DebugActivateBonus(BonusType);

    [Category(Page), Sort(2)] public void ClearCooldowns() => m_impulsiveRewarded.DebugClearCooldowns();

    [Category(Page), Sort(2)] public void ClearLimits() => m_impulsiveRewarded.DebugClearLimits();
}

public sealed class ImpulsiveRewardedDebugGameController(Container container) : BaseModuleDebugController<ImpulsiveRewardedDebugGame>(container)
{
    public override string DebugName => "Impulsive Rw";
}
