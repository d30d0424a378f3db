using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

/// <summary>Advertisements between two things that the player does.</summary>
public interface IInterstitialAdsModule
{
    /// <param name="onClosed">Called in any case: at once when nothing is shown.</param>
    void ShowInterstitial(EInterstitialShowPlacement showPlacement, ELevelMode levelMode, Action? onClosed);

    /// <summary>The wait for the next one at this place begins anew.</summary>
    void ClearCooldown(EInterstitialShowPlacement showPlacement, ELevelMode levelMode) { }

    /// <summary>The next one that is asked for is left out: the player has just watched a video.</summary>
    void SetSkipInterstitial(bool skip) { }
}
