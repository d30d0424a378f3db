/*
 * Turns the keys in the policy settings into the popup's texts. Each getter goes through
 * GetLocalizedLabel, so a missing translation is logged and shows as its key instead of stopping
 * the popup.
 */
using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

sealed class PrivacyPolicyLabelProvider(ILocalizationProvider localizationProvider, PrivacyPolicyConfig config)
{
    public static CategoryLogger Logger => MetaLogger.Get("Privacy Policy");

    /// <summary>
    /// A translation without {0} passes unchanged, so naming the product is optional.
    /// </summary>
    public string GetHeaderLabel() => GetLocalizedLabel(config.Policy.HeaderKey).Replace("{0}", Device.Current.ProductName);
    public string GetConfirmButtonLabel() => GetLocalizedLabel(config.Policy.ConfirmButtonKey);
    public string GetToggleHintLabel() => GetLocalizedLabel(config.Policy.ToggleHintKey);

    /// <summary>A text that lacks its two links is shown as it stands.</summary>
    public PrivacyPolicyExplanationParser.Result GetExplanationLabel()
    {
        var text = GetLocalizedLabel(config.Policy.ExplanationKey);
        if (PrivacyPolicyExplanationParser.Parse(text) is { } result) return result;
        Logger.LogError("Privacy Policy explanation doesn't have format entries for URLs");
        // The whole text goes into Start, so both links get an empty range at its end.
        return new(text, "", "", "", "");
    }

    string GetLocalizedLabel(string key)
    {
        if (localizationProvider.GetTranslation(key) is { Length: > 0 } text) return text;
        Logger.LogWarning($"LocalizationProvider returned null or empty string for key '{key}'");
        return key;
    }
}
