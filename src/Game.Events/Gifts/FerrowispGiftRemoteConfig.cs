using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Gifts;

/// <summary>At which levels of the campaign a gift waits.</summary>
public sealed class FerrowispGiftRemoteConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("ferrowisp_gift_remote_data", typeof(FerrowispGiftRemoteData))]
    public FerrowispGiftRemoteData RemoteData = new();

    /// <summary>Among the offers of its category. The player has reached the gift, and gets it whatever else comes.</summary>
    public int Priority { get; set; } = PopupInfo.Always;
}
