/*
 * Holds the settings of the hint offers and decides when each may be shown.
 * TryInitStartNoIdfaStatus records when the tracking status last changed, and the offers count
 * their waiting time from there. The popup offer also waits from its last showing, while the
 * reward depends on what IdfaPopupPanel stored when the player went to the system settings.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Where the player was asked.</summary>
public enum SourceShowIdfaType
{
    None = 0,
    SettingButton = 1,
    CooldownPopup = 2,
}

/// <summary>Hints that are promised for the consent to tracking. Times are in minutes.</summary>
public sealed class IdfaProjectConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("idfa_consent_remote_data", typeof(IdfaConsentRemoteData))] public IdfaConsentRemoteData Settings = new();
    [RemoteJSONFieldGrowthbook("idfa_consent_popup_remote_data", typeof(IdfaConsentPopupRemoteData))] public IdfaConsentPopupRemoteData Popup = new();
}

public sealed class IdfaConsentRemoteData
{
    [JsonProperty("idfa_consent_enable")] public bool IsEnable;
    [JsonProperty("idfa_consent_rewarded_N")] public int RewardedCount;

    /// <summary>For so long a player's answer is left alone.</summary>
    [JsonProperty("idfa_consent_user_no_idfa")] public int StartCooldown = 14400;
}

public sealed class IdfaConsentPopupRemoteData
{
    [JsonProperty("idfa_consent_popup_enable")] public bool IsEnable;
    [JsonProperty("idfa_consent_popup_rewarded_N")] public int RewardedCount;
    [JsonProperty("idfa_consent_popup_cooldown")] public int Cooldown;
    /// <summary>
    /// 14400 minutes are 10 days.
    /// </summary>
    [JsonProperty("idfa_consent_popup_user_no_idfa")] public int StartCooldown = 14400;
}

/// <summary>Knows when hints are offered for the consent to tracking. On a system that has no such question, never.</summary>
public sealed class IdfaDataProvider(IdfaProjectConfig config, IdfaProjectDataModel model)
{
    public bool CanShowSettingsWidget => config.Settings.IsEnable && IsWithheldFor(config.Settings.StartCooldown);

    public bool CanShowOfferPopup =>
        config.Popup.IsEnable && IsWithheldFor(config.Popup.StartCooldown) && HavePassed(config.Popup.Cooldown, model.Data.TimestampLastShowCooldownPopup);

    /// <summary>
    /// Consent alone is not enough: the player must have gone to the settings through the offer,
    /// and a positive reward must have been stored then.
    /// </summary>
    public bool CanShowRewardPopup => Authorization?.Status == TrackingStatus.Authorized && model.Data is { UserWentToSystemSettings: true, RewardCount: > 0 };

    /// <summary>
    /// Null on a system without the question. The status checks then fail, so every CanShow
    /// property is false.
    /// </summary>
    [Inject(Optional = true)] ITrackingAuthorization? Authorization { get; set; }

    public int GetRewardCount(SourceShowIdfaType source) => source switch
    {
        SourceShowIdfaType.SettingButton => config.Settings.RewardedCount,
        SourceShowIdfaType.CooldownPopup => config.Popup.RewardedCount,
        _ => 0,
    };

    /// <summary>Notes when the player's answer has changed.</summary>
    public void TryInitStartNoIdfaStatus()
    {
        // Stops when there is no authorization, or when a status was already noted and is
        // unchanged. The first call with a status therefore always records it.
        if (Authorization?.Status is not { } status || model.Data.IdfaStatusInitialized && model.Data.LastIdfaStatus == status) return;
        (model.Data.IdfaStatusInitialized, model.Data.LastIdfaStatus) = (true, status);
        // Any change to a status other than Authorized starts the wait afresh, even from one such
        // status to another.
        model.Data.TimestampStartNoIdfaStatus = status == TrackingStatus.Authorized ? -1 : TimeExtensions.GetNowTimestamp();
        model.Save();
    }

    /// <summary>
    /// Timestamps are in seconds, and 60L makes the product a long. With 5 minutes since 1000, this
    /// is true from 1300 on.
    /// </summary>
    static bool HavePassed(int minutes, long since) => TimeExtensions.GetNowTimestamp() - minutes * 60L >= since;

    bool IsWithheldFor(int minutes) => Authorization is { Status: not TrackingStatus.Authorized } && HavePassed(minutes, model.Data.TimestampStartNoIdfaStatus);
}
