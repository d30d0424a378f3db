using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Times are in seconds.</summary>
public sealed class InAppHintPromotionConfig : RemoteConfig
{
    /// <summary>So many levels have to be won first.</summary>
    [field: RemoteIntFieldGrowthbook("in_app_promotion_level_available")] public int PromotionLevelAvailable { get; set; } = 6;
    [field: RemoteIntFieldGrowthbook("in_app_promotion_cooldown")] public int PromotionCooldown { get; set; } = 600;

    /// <summary>In minutes: for so long after a purchase there is none.</summary>
    [field: RemoteIntFieldGrowthbook("in_app_promotion_purchase_cooldown")] public int PromotionPurchaseCooldown { get; set; } = 1440;

    /// <summary>After so long without a move the player is taken to be stuck.</summary>
    [field: RemoteIntFieldGrowthbook("in_app_promotion_user_step_cooldown")] public int UserStepCooldown { get; set; } = 25;
    [field: RemoteIntFieldGrowthbook("in_app_promotion_duration_cooldown")] public int PromotionDuration { get; set; } = 180;
}
