using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public sealed class VipSubscriptionOfferConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("vip_subscription_offer_remote_data", typeof(VipSubscriptionOfferRemoteData))]
    public VipSubscriptionOfferRemoteData RemoteData { get; set; } = new();

    /// <summary>The moments at which the offer may queue with others.</summary>
    public List<PopupTriggerType> TriggerTypes { get; set; } = [PopupTriggerType.UpdateStack];
}
