/*
 * Runs the policy step of the game's start. NeedToShowPopup decides whether to ask; if so, the
 * popup is awaited between two analytics events and the accepted version is saved. The sharing
 * consent then goes to analytics and ads, whether or not a popup was shown.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Has the player accept a policy that is new to him. After that data is shared, if he allows it.</summary>
sealed class PrivacyPolicyWaiter(PrivacyPolicyConfig config, RuntimeVars runtimeVars, IPrivacyPolicyController controller, IAnalytics analytics, GeoData geoData,
    IAds ads, GdprController gdprController) : AbstractWaiter
{
    public const string AcceptedPolicyVersionSaveKey = "privacy_policy_version";

    public override int Order => -62;

    /// <summary>
    /// Only a higher number is new: 2 saved and 3 configured asks again, 3 and 3 does not.
    /// </summary>
    bool NewPolicyVersionExists => Preferences.GetInt(AcceptedPolicyVersionSaveKey) < config.Policy.PolicyVersion;

    public override async Task<bool> Execute(CancellationToken token)
    {
        if (NeedToShowPopup())
        {
            Send("privacy_policy_show");
            await controller.DisplayPopup(link => Send("privacy_policy_terms", link == PrivacyPolicyLink.PrivacyPolicy ? "privacy_policy" : "terms_of_use"), token);
            Send("privacy_policy_accept");
            // Saved only after the popup has ended, so a wait that is cancelled leaves the old
            // version and the question returns at the next start.
            Preferences.SetInt(AcceptedPolicyVersionSaveKey, config.Policy.PolicyVersion);
        }
        // The GDPR choice decides this, not the acceptance above.
        var status = gdprController.IsSharingAllowed ? AnalyticsStatus.Enabled : AnalyticsStatus.Disabled;
        analytics.OnShareAnalyticsDataValueSet(status);
        ads.OnShareAdsDataValueSet(status);
        return true;
    }

    bool NeedToShowPopup()
    {
        if (!NewPolicyVersionExists) return false;
        // Stands before the check of the flags, so a player in California is asked even without a
        // connection.
        if (geoData is { IsInited: true, InCalifornia: true } && config.Policy.Enabled == PrivacyPolicyEnabled.California) return true;
        if (!runtimeVars.TryGet<bool>(GrowthbookIniter.HasActualFeaturesKey, out var hasActualFeatures))
        {
            PrivacyPolicyLabelProvider.Logger.LogWarning("'GrowthbookHasActualFeatures' runtime var not found. Check if Growthbook is configured correctly.");
            hasActualFeatures = NetworkExtension.CheckInternetConnection();
        }
        // With actual flags only On asks, so the California setting leaves players elsewhere
        // alone. Without them the policy's Enabled is not consulted.
        return hasActualFeatures ? config.Policy.Enabled == PrivacyPolicyEnabled.On : config.ShowWhenNoInternet;
    }

    void Send(string eventName, string? link = null)
    {
        var analyticsEvent = new AnalyticsEvent(eventName).AddParameter("policy_version", config.Policy.PolicyVersion);
        analytics.CustomEvent(link is null ? analyticsEvent : analyticsEvent.AddParameter("link", link), trackDefaultParams: false);
    }
}
