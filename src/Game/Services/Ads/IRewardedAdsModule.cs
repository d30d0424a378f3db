namespace Zarnock.Game.Services;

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

/// <summary>What a video is watched for. Settings hold the numbers.</summary>
public enum ERewardedShowPlacement
{
    None = -1,
    Hint = 0,
    ReviveLevel = 1,
    WinScreen = 2,
}

/// <summary>A video was watched to its end.</summary>
public sealed record RewardedAdWatchedSignal(ERewardedShowPlacement ShowPlacement);
