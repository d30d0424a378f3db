using Zarnock.Game.Analytics;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public enum GdprShowState
{
    None = 0,
    /// <summary>The consent service is to ask the player.</summary>
    GoogleCmp = 1,
}

/// <summary>Keeps what the player allows, and lets the reports and the advertisements know.</summary>
sealed class GdprController(GdprModel gdprModel, GdprConfig config, IAnalytics analytics, IAds ads, GeoData geoData)
{
    GdprData Data => gdprModel.Data;

    /// <summary>Who was never asked, where the law wants it, has not agreed.</summary>
    public bool IsSharingAllowed => !Data.Declined && (!NeedsConsent || Data.AcceptPrivacyPolicyGoogle || Data.AcceptPrivacyPolicy);

    /// <summary>When nobody can tell where the player is, the law of the last place holds. Before the first, the strictest does.</summary>
    bool NeedsConsent => config.ShowGoogleCmpForEu && (geoData.IsInited ? geoData.InEu : !Data.FreeZone && Data.DialogType != nameof(DialogType.CCPA));

    /// <summary>Notes which law holds where the player is. Where none asks for his consent, it is taken for given, unless he has refused it.</summary>
    public GdprShowState GetGdprState()
    {
        if (!geoData.IsInited) return GdprShowState.None;
        Data.FreeZone = geoData.DialogType == DialogType.None;
        if (Data.FreeZone) Data.ShareAdvertisementData = Data.ShareAnalyticsAndSupportData = !Data.Declined;
        else Data.DialogType = geoData.DialogType.ToString();
        gdprModel.Save();
        return geoData.InEu && !Data.AcceptPrivacyPolicyGoogle && config.ShowGoogleCmpForEu ? GdprShowState.GoogleCmp : GdprShowState.None;
    }

    public void ApplyStoredChoices() => SetDataChanged(Data.ShareAdvertisementData, Data.ShareAnalyticsAndSupportData);

    /// <param name="googleGdpr">The consent service has asked.</param>
    public void AcceptPrivacyPolicy(bool shareAdvertisementData, bool shareAnalyticsData, bool googleGdpr)
    {
        if (googleGdpr) Data.AcceptPrivacyPolicyGoogle = true;
        else Data.AcceptPrivacyPolicy = true;
        Store(shareAdvertisementData, shareAnalyticsData);
        SendAnalyticsEvent("_popup_accept");
    }

    public void Decline() => Store(false, false);

    public void OpenedGdpr() => SendAnalyticsEvent("_popup_show");

    public void SetDataChanged(bool shareAdvertisementData, bool shareAnalyticsData)
    {
        ads.OnShareAdsDataValueSet(shareAdvertisementData ? AnalyticsStatus.Enabled : AnalyticsStatus.Disabled);
        analytics.OnShareAnalyticsDataValueSet(shareAnalyticsData ? AnalyticsStatus.Enabled : AnalyticsStatus.Disabled);
    }

    void Store(bool shareAdvertisementData, bool shareAnalyticsData)
    {
        (Data.ShareAdvertisementData, Data.ShareAnalyticsAndSupportData) = (shareAdvertisementData, shareAnalyticsData);
        Data.Declined = !shareAdvertisementData && !shareAnalyticsData;
        gdprModel.Save();
        ApplyStoredChoices();
    }

    void SendAnalyticsEvent(string suffix) => analytics.CustomEvent(Data.DialogType + suffix, trackDefaultParams: false);
}
