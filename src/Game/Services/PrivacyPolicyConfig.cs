using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>The pages that tell what becomes of the player's data.</summary>
[Unfinished("the questions that come with them")]
public sealed class PrivacyPolicyConfig
{
    public string PrivacyPolicyUrl { get; set; } = "";
    public string TermsOfUseUrl { get; set; } = "";
}
