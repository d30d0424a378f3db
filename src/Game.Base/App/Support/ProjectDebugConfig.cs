namespace Zarnock.Game.App;

public sealed class ProjectDebugConfig : RemoteConfig
{
    /// <summary>Reports when the player comes into another group of an experiment.</summary>
    [field: RemoteBoolFieldGrowthbook("enable_send_changing_growthbook_group_info")]
    public bool EnableSendChangingGrowthbookGroupInfo { get; private set; }
}
