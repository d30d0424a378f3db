using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public enum AdType
{
    Inter = 0,
    Reward = 1,
    AppOpen = 2,
}

/// <summary>Shows advertisements, and keeps time between them.</summary>
public interface IAds
{
    event Action? EventRewardedVideoAdRewarded, EventInterstitialAdClosed;

    void OnShareAdsDataValueSet(AnalyticsStatus status);

    /// <summary>Every wait before advertisements of a kind begins anew.</summary>
    void ClearCooldowns(AdType adType);

    /// <summary>No wait holds back the next advertisement of a kind.</summary>
    void StopCooldowns(AdType adType);
}

[Unfinished("there are no advertisements to wait between")]
public sealed class Ads : IAds
{
    public event Action? EventRewardedVideoAdRewarded { add { } remove { } }
    public event Action? EventInterstitialAdClosed { add { } remove { } }

    public void OnShareAdsDataValueSet(AnalyticsStatus status) { }

    public void ClearCooldowns(AdType adType) { }

    public void StopCooldowns(AdType adType) { }
}
