/*
 * Turns the closing callback of an interstitial into a task that a stage change can await.
 */
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Play;

static class StageInterstitials
{
    /// <summary>Ends when the advertisement is closed, or none is shown.</summary>
    public static async Task ShowBetweenStages(this IInterstitialAdsModule interstitials, ELevelMode levelMode, CancellationToken token)
    {
        // TrySetResult lets a repeated callback pass without an exception.
        var closed = new TaskCompletionSource();
        interstitials.ShowInterstitial(EInterstitialShowPlacement.CompleteStage, levelMode, () => closed.TrySetResult());
        await closed.Task;
        // The token is looked at only after the callback, so the caller does not go on once
        // cancelled.
        token.ThrowIfCancellationRequested();
    }
}
