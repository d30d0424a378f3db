/*
 * Hands the player over to the store's review as a module without a picture of its own.
 * RateUsShowProcessor checks the completed levels and asks ModulesController for the module; the
 * Validator holds the conditions for showing it. OnShow uses up the one attempt, then
 * RequestReview runs the two store steps and hides the module. The attempt is kept in a
 * preference, which InGameRateUsModule reads too before its first question.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>The store's own question for a review. It decides by itself whether it asks, and tells nothing of the answer.</summary>
public interface IStoreReview
{
    /// <summary>The name of what went wrong, or null.</summary>
    Task<string?> RequestReviewFlow();

    /// <inheritdoc cref="RequestReviewFlow"/>
    Task<string?> LaunchReviewFlow();
}

public sealed class RateUsConfig : RemoteConfig
{
    /// <summary>The index of the level from which on the store may ask.</summary>
    [field: RemoteIntField("rate_us_show_after_level")]
    public int RateUsShowAfter { get; private set; } = 2;

    public bool ClearInterstitialTimeoutAfterRateUs { get; private set; } = true;
}

/// <summary>Hands the player over to the store's question, once for an installation.</summary>
public sealed class RateUsModule : Module
{
    const string PreferencesIsRateUsAvailable = "is_rate_us_available";

    [Inject] IStoreReview Store { get; set; } = null!;
    [Inject] IAds Ads { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] RateUsConfig RateUsConfig { get; set; } = null!;
    [Inject] ModulesController Modules { get; set; } = null!;

    public static bool IsRateUsAvailable
    {
        // A missing preference reads as 1, so a new installation may ask.
        get => Preferences.GetInt(PreferencesIsRateUsAvailable, 1) == 1;
        set
        {
            Preferences.SetInt(PreferencesIsRateUsAvailable, value ? 1 : 0);
            // Written out at once, so that a crash during the review doesn't bring the attempt
            // back.
            Preferences.Flush();
        }
    }

    protected override void OnShow()
    {
        base.OnShow();
        Analytics.CustomEvent("review_window_request");
        // Cleared before the store is asked: an attempt that fails is used up as well.
        IsRateUsAvailable = false;
        if (RateUsConfig.ClearInterstitialTimeoutAfterRateUs) Ads.ClearCooldowns(AdType.Inter);
        RequestReview().Forget();
    }

    async Task RequestReview()
    {
        try
        {
            // The review is launched only if the request returned null. A returned error is logged
            // and goes no further.
            if (await Store.RequestReviewFlow() is { } refusal) Log.Error($"ANDROID_REVIEW RequestReviewFlow completed with error: {refusal}");
            else if (await Store.LaunchReviewFlow() is { } error) Log.Error($"ANDROID_REVIEW LaunchReviewFlow completed with error: {error}");
        }
        finally
        {
            // Runs after an exception too; otherwise the module would stay shown with nothing left
            // to hide it.
            Modules.HideModule(this);
        }
    }

    public sealed class Validator : ModuleShowValidator
    {
        [Inject] RateUsConfig Config { get; set; } = null!;
        [Inject] User User { get; set; } = null!;

        /// <summary>
        /// The limit is inclusive: with the default of 2, level index 2 passes and 1 does not.
        /// </summary>
        public override bool CanShow(AbstractArgs? args = null) => IsRateUsAvailable && User.Data.CurrentLevelIndex.Value >= Config.RateUsShowAfter;
    }
}

sealed class RateUsModuleTemplate : Template<RateUsModule>
{
    /// <summary>
    /// The node holds only the module, since the store draws the question.
    /// </summary>
    protected override Node Build(RateUsModule module) => new("RateUsModule") { module };
}

public sealed class RateUsShowProcessor(GamePlayConfig gamePlayConfig, ModulesController modules, ICompletedLevelsCountProvider completedLevels)
{
    public void TryShowRateUs()
    {
        // Below RateUsLevel nothing happens and the caller isn't told. The name must match the
        // module class, which nameof ensures when it is renamed.
        if (completedLevels.GetCompletedLevelsCount() >= gamePlayConfig.RateUsLevel) modules.TryShowModule(nameof(RateUsModule));
    }
}
