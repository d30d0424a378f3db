/*
 * Asks for advertisements directly through IAds and lets the predicted earnings be overwritten, so
 * that the choice between video and interstitial can be steered by hand.
 */
using System.ComponentModel;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Advertisements past the game's rules.</summary>
sealed class AdsDebugPanel : BaseModuleDebug
{
    const string Ads = "Ads";

    [Inject] readonly IAds m_ads = null!;
    [Inject] readonly VideoRewardsComparer m_comparer = null!;

    /// <summary>
    /// Must be above 0 for an interstitial to be preferred at all: 0.02 here against 0.03 below
    /// picks the interstitial, 0 against 0.03 doesn't.
    /// </summary>
    [Category(Ads)] public float PredictedVideoReward { get => (float)m_comparer.RewardVideoReward; set => m_comparer.RewardVideoReward = (decimal)value; }
    [Category(Ads)] public float PredictedInterReward { get => (float)m_comparer.InterstitialAdReward; set => m_comparer.InterstitialAdReward = (decimal)value; }

    [Category(Ads)]
    public void ShowMostProfitableVideo() => m_ads.TryShowMostProfitableVideo(
        _ => Log.Info("Closed Common Action"), _ => Log.Info("Finished SuccessAction"), _ => Log.Info("Canceled Action"), error => Log.Error($"Error Action: {error}"));

    [Category(Ads)] public void ForceBanner() => m_ads.DisplayBanner().Forget();
    [Category(Ads)] public void ShowAppOpenAds() => m_ads.ShowAppOpenAds();
}
