namespace Zarnock.Game.App;

/// <summary>Under which ids the support desk's form knows the facts about a player. An account there gives them numbers.</summary>
public sealed class UserInfoConfig
{
    public string DeviceId { get; private set; } = "device_id";
    public string OperatingSystem { get; private set; } = "operating_system";
    public string Device { get; private set; } = "device";
    public string AppVersion { get; private set; } = "app_version";
    public string Country { get; private set; } = "country";
    public string Purchases { get; private set; } = "purchases";
    public string EndlessLevel { get; private set; } = "endless_level";
    public string LevelsCompleted { get; private set; } = "levels_completed";
}
