using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

public enum UpdateType
{
    None = 0,
    /// <summary>The game does not start.</summary>
    Hard = 1,
    /// <summary>The menu tells of it now and then.</summary>
    Soft = 2,
}

public sealed class AppStoreUpdateInfo
{
    /// <summary>Letter for letter as the game tells its version.</summary>
    [JsonProperty("update_versions")] public string[]? VersionsToUpdate;
    [JsonProperty("update_type")] public UpdateType AppUpdateType;
}

public sealed class AppStoreUpdateRemoteData
{
    [JsonProperty("update_enabled")] public bool Enabled;
    [JsonProperty("cd_soft_update_show")] public int SoftUpdateTimeDelayHours;

    /// <summary>Only the first of each kind counts.</summary>
    [JsonProperty("app_version_config")] public AppStoreUpdateInfo[]? AppStoreUpdateInfoConfig;
}

public sealed class AppStoreUpdateConfig : RemoteConfig
{
    /// <summary>Where the newest version can be had.</summary>
    public string StoreUrl = "";

    [field: RemoteJSONFieldGrowthbook("app_store_update_remote_data", typeof(AppStoreUpdateRemoteData))]
    public AppStoreUpdateRemoteData AppStoreUpdateRemoteData { get; set; } = new();
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class AppStoreUpdateData
{
    [HappenedAt(IsByGameClock = true), MemoryPackOrder(0)] public StoredTimestamp SoftUpdateShowedTimestamp { get; set; }
}

[StoredAs("AppStoreUpdate.Core.AppStoreUpdateModel")]
public sealed class AppStoreUpdateModel : BinaryDataModel<AppStoreUpdateData>, IAutoBindDataModel, IAutoLoadDataModel;
