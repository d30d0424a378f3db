using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Who has to accept the policy before he plays.</summary>
public enum PrivacyPolicyEnabled
{
    Off = 0,
    On = 1,
    California = 2,
}

public enum PrivacyPolicyDialogType
{
    /// <summary>A plain notice with one button.</summary>
    Native = 0,
    /// <summary>The button works once a switch is set.</summary>
    Custom = 1,
}

/// <summary>The pages that tell what becomes of the player's data, and when he is asked to accept them.</summary>
public sealed class PrivacyPolicyConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("privacy_policy_data", typeof(Data))]
    public Data Policy { get; set; } = new();

    public PrivacyPolicyDialogType DialogType { get; set; } = PrivacyPolicyDialogType.Custom;

    /// <summary>Ask when the flags can't tell whether to.</summary>
    public bool ShowWhenNoInternet { get; set; } = true;

    public string PrivacyPolicyUrl => Policy.GetUrlContainer()?.PrivacyPolicyUrl ?? "";
    public string TermsOfUseUrl => Policy.GetUrlContainer()?.TermsOfUseUrl ?? "";

    public sealed class Data
    {
        public PrivacyPolicyEnabled Enabled = PrivacyPolicyEnabled.California;
        public UrlContainer? AndroidUrls, UnifiedUrls;
        public bool UseUnifiedUrls = true;

        /// <summary>A higher one than the player has accepted asks him again.</summary>
        public int PolicyVersion = 1;
        public bool ToggleDefaultValue;

        /// <summary>Terms. The explanation holds two links: first to the policy, then to the terms of use.</summary>
        public string HeaderKey = "privacy.title", ExplanationKey = "privacy.note", ToggleHintKey = "privacy.accept", ConfirmButtonKey = "consent.continue";

        public UrlContainer? GetUrlContainer() => UseUnifiedUrls ? UnifiedUrls : AndroidUrls;
    }

    public sealed class UrlContainer
    {
        public string TermsOfUseUrl = "", PrivacyPolicyUrl = "";
    }
}
