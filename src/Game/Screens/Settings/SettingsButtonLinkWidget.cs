/*
 * Makes a settings row that hands an address to the platform to open. The type picks the address:
 * one of two from the config, or else the row's own.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Services;

namespace Zarnock.Game.Screens;

public enum SettingsUrlType
{
    Custom = 0,
    PrivacyPolicyUrl = 1,
    TermsOfUseUrl = 2,
}

/// <summary>Opens a page in the player's browser.</summary>
public sealed class SettingsButtonLinkWidget : SettingsLinkCategoryWidget
{
    internal SettingsUrlType m_urlType;
    internal string m_url = "";

    [Inject] PrivacyPolicyConfig PrivacyPolicyConfig { get; set; } = null!;
    [Inject] GameHost Host { get; set; } = null!;

    string Url => m_urlType switch
    {
        SettingsUrlType.PrivacyPolicyUrl => PrivacyPolicyConfig.PrivacyPolicyUrl,
        SettingsUrlType.TermsOfUseUrl => PrivacyPolicyConfig.TermsOfUseUrl,
        _ => m_url,
    };

    /// <summary>
    /// A row without an address is hidden by Initialize, so Open isn't reached with nothing to
    /// open.
    /// </summary>
    protected override bool IsAvailable => Url != "";
    protected override void Open() => Host.Platform.Opener.Open(Url);
}
