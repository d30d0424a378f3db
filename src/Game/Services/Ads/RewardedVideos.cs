namespace Zarnock.Game.Services;

public static class RewardedVideos
{
    /// <summary>After a video it takes a while until the next.</summary>
    public const string CooldownId = "rewards_video_cooldown";

    /// <summary>Shows a video, and tells whether the player has earned what it is watched for. It may end before the video is closed.</summary>
    /// <param name="cooldownId">Empty for the usual one of all videos.</param>
    public static Task<bool> Watch(
        this IRewardedAdsModule ads, string placement, ERewardedShowPlacement purpose = ERewardedShowPlacement.None, string cooldownId = CooldownId)
    {
        var watched = new TaskCompletionSource<bool>();
        // Closing comes after every end: alone, it means that there is no reward.
        ads.TryShowRewardedVideo(placement, cooldownId, () => watched.TrySetResult(true), Refuse, Refuse, _ => Refuse(), purpose);
        return watched.Task;

        void Refuse() => watched.TrySetResult(false);
    }

    /// <summary>The same, for whoever does nothing without the reward.</summary>
    public static async Task Watch(this IRewardedAdsModule ads, string placement, Action onWatched, string cooldownId = CooldownId)
    {
        if (await ads.Watch(placement, cooldownId: cooldownId)) onWatched();
    }
}
