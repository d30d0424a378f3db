namespace Zarnock.Game.App;

/// <summary>How much the services say.</summary>
public sealed class MetaLoggerConfig
{
    /// <summary>False silences them all.</summary>
    public bool IsGlobalEnabled = true;

    /// <summary>Those that are not to say what is usual. The first of a name counts.</summary>
    public LogCategorySettings[] CategorySettings = [];
}

/// <summary>How much one service says. Changes count at once.</summary>
public sealed class LogCategorySettings
{
    public string Category = "";
    public LogLevel MinLevel = LogLevel.Info;
    public bool IsEnabled = true;
}

public static class LogCategories
{
    public const string Analytics = "Analytics", Appsflyer = "Appsflyer", Applovin = "Applovin", DevicesBlacklist = "Devices Blacklist",
        Facebook = "Facebook", Firebase = "Firebase", Growthbook = "Growthbook", RudderStack = "RudderStack", UACombinedEvents = "UA Combined Events",
        Iap = "IAP", Auth = "Auth", LocalNotifications = "Local Notifications";

    public static readonly string[] All =
        [Analytics, Appsflyer, Applovin, Facebook, Firebase, Growthbook, RudderStack, UACombinedEvents, Iap, Auth, LocalNotifications, DevicesBlacklist];
}
