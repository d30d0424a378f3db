using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>What follows a rating.</summary>
public enum RateUsActionType
{
    /// <summary>The player is asked what went wrong.</summary>
    Report = 0,
    ThanksPopup = 1,
    /// <summary>The store asks for a review.</summary>
    NativePopup = 2,
}

public sealed class RateUsActionParameters
{
    public RateUsActionType ActionType;
    public int RatingValueMin;
}

public sealed class RateUsRemoteData
{
    public int ShowLevelsCooldown = 12, ShowCountMax = 4;

    /// <summary>The last one that a rating reaches counts.</summary>
    public RateUsActionParameters[]? Actions;
}

public sealed class RateUsRemoteConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("rate_us_remote_data", typeof(RateUsRemoteData))]
    public RateUsRemoteData RemoteData { get; set; } = new();
}
