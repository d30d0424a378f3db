using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Where the definitions of the feature flags come from, and how long they are kept.</summary>
public sealed class GrowthbookConfig : RemoteConfig
{
    public GrowthbookUrl ConnectionUrlProd { get; set; } = new();

    /// <summary>Further sets of definitions, for testers to choose from.</summary>
    public List<GrowthbookUrl> ConnectionsUrlDev { get; set; } = [];

    /// <summary>The definitions that hold when no others can be had.</summary>
    public string DefaultConfig { get; set; } = "";

    /// <summary>Seconds for one download.</summary>
    public float WaitRemotesTimeout { get; set; } = 10;

    /// <summary>Follows the key of every feature.</summary>
    public string FieldsNameSuffix { get; set; } = "";
    public bool AmazonPlatform { get; set; }

    [field: RemoteBoolField("enable_growthbook_cache")]
    public bool GrowthbookCacheEnabled { get; set; } = true;

    /// <summary>The definitions are downloaded again only when this changes.</summary>
    [field: RemoteFloatField("growthbook_config_version", UpTo = int.MaxValue)]
    public float GrowthbookConfigVersion { get; set; }

    /// <summary>Together with the debug console: the tester chooses the definitions at the start.</summary>
    public bool EnableDebug { get; set; }
    public bool LogErrorsToCrashlytics { get; set; } = true;

    public string GetEvalKey(string key) => key + FieldsNameSuffix;
}

public sealed class GrowthbookUrl
{
    public string Url = "", Name = "";

    public override string ToString() => Name == "" ? Url : Name;
}
