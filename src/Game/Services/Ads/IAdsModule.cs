using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

public interface IAdsModule
{
    IInterstitialAdsModule InterstitialAdsModule { get; }
    IRewardedAdsModule RewardedAdsModule { get; }
    IBannerAdsModule BannerAdsModule { get; }
}

public sealed record AdsModule(IInterstitialAdsModule InterstitialAdsModule, IRewardedAdsModule RewardedAdsModule, IBannerAdsModule BannerAdsModule) : IAdsModule;

/// <summary>Advertisements between two things that the player does.</summary>
public interface IInterstitialAdsModule
{
    /// <param name="onClosed">Called in any case: at once when nothing is shown.</param>
    void ShowInterstitial(EInterstitialShowPlacement showPlacement, ELevelMode levelMode, Action? onClosed);

    /// <summary>The wait for the next one at this place begins anew.</summary>
    void ClearCooldown(EInterstitialShowPlacement showPlacement, ELevelMode levelMode) { }

    /// <summary>The next one that is asked for is left out: the player has just watched a video.</summary>
    void SetSkipInterstitial(bool skip) { }
}

/// <summary>The strip at the foot of the screen.</summary>
public interface IBannerAdsModule
{
    /// <summary>Names the screen for the banners that follow.</summary>
    void SetBannerPlacement(string placement);
    void DisplayBanner(string? placement = null);
    void HideBanner();
}

/// <summary>Videos that the player chooses to watch for something.</summary>
public interface IRewardedAdsModule
{
    /// <summary>Tells how it ended. After a success or an error it may also tell that the video was closed.</summary>
    void TryShowRewardedVideo(
        string placement,
        string cooldownId,
        Action? onFinishedSuccess,
        Action? onClosed = null,
        Action? onCanceled = null,
        Action<string>? onError = null,
        ERewardedShowPlacement rewardedShowPlacement = ERewardedShowPlacement.None);
}

/// <summary>Where an advertisement may come up. Settings hold the numbers.</summary>
public enum EInterstitialShowPlacement
{
    None = 0,
    StartLevel = 1,
    InsideLevel = 2,
    NextLevel = 3,
    BeforeWinScreen = 4,
    SettingsExitLevel = 5,
    SettingsRestartLevel = 6,
    FailExitLevel = 7,
    FailRestartLevel = 8,
    StreakTournamentFailExit = 9,
    StreakTournamentStart = 10,
    StreakTournamentRestartSettings = 11,
    FireworksFailExit = 12,
    CompleteStage = 13,
    InsideCompoundLevel = 14,
    NextStage = 15,
    PickaxeUsed = 16,
}

/// <summary>What a video is watched for. Settings hold the numbers.</summary>
public enum ERewardedShowPlacement
{
    None = -1,
    Hint = 0,
    ReviveLevel = 1,
    WinScreen = 2,
}

/// <summary>An interstitial was closed.</summary>
public sealed record InterstitialShowedSignal(EInterstitialShowPlacement ShowPlacement, string CooldownId);

/// <summary>An advertisement begins or has ended.</summary>
public sealed record AdsShowStatusChangedSignal(bool IsAdsShowing);

/// <summary>A video was watched to its end.</summary>
public sealed record RewardedAdWatchedSignal(ERewardedShowPlacement ShowPlacement);
