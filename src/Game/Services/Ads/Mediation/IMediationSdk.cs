using Zarnock.Engine;

namespace Zarnock.Game.Services;

public enum AdFormat
{
    Interstitial,
    Rewarded,
    Banner,
    AppOpen,
    MediumRectangle,
}

/// <summary>Callers and analytics are told the names.</summary>
public enum AdErrorCode
{
    Unspecified,
    NoFill,
    NoNetwork,
    AdNotReady,
    AdAlreadyShowing,
    AdDisplayFailed,
}

public sealed record AdErrorInfo(AdErrorCode Code, string Message = "", int MediatedNetworkErrorCode = 0, string MediatedNetworkErrorMessage = "", long LatencyMillis = 0);

/// <param name="RefreshSeconds">Null leaves it to the network.</param>
public sealed record BannerOptions(BannerPosition Position, bool IsAdaptive, int? RefreshSeconds);

/// <summary>The service that brings advertisements and puts them on the screen. It tells what happens on the main thread, in a later frame.</summary>
public interface IMediationSdk
{
    event Action? Initialized;

    /// <summary>A video that was watched is rewarded before it is hidden.</summary>
    event Action<AdInfo>? Loaded, Displayed, Clicked, Rewarded, Hidden, RevenuePaid;
    event Action<AdInfo, AdErrorInfo>? LoadFailed, DisplayFailed;

    /// <summary>Tells the id under which an advertisement can be complained about.</summary>
    event Action<AdInfo, string>? ReviewCreativeIdGenerated;

    bool IsInitialized { get; }
    Rect BannerLayout { get; }

    /// <param name="adUnitIds">The only ones that will be asked for; null for any.</param>
    void InitializeSdk(string sdkKey, string userId, IReadOnlyList<string>? adUnitIds);
    void SetExtraParameter(string name, string value);
    void SetConsent(bool hasUserConsent, bool doNotSell);

    void Load(AdFormat format, string adUnitId);
    bool IsReady(AdFormat format);
    void Show(AdFormat format, string placement);

    /// <summary>Loads it, hidden.</summary>
    void CreateBanner(string adUnitId, BannerOptions options);
    void SetBannerPlacement(string placement);
    void SetBannerShown(bool isShown);

    /// <summary>Tells a developer how things stand.</summary>
    void ShowMediationDebugger();
}
