using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

/// <summary>Decides when an advertisement may interrupt a level, and shows it: never at its beginning or end, in a lesson, or right after a booster.</summary>
public sealed class InLevelInterstitialShowController : UiComponent
{
    BaseLevelData? m_levelData;

    [Inject] InterstitialAdsModule Interstitials { get; set; } = null!;
    [Inject] AdsConfig AdsConfig { get; set; } = null!;
    [Inject] SaveLevelsController SaveLevelsController { get; set; } = null!;
    [Inject] LevelModeProvider LevelModeProvider { get; set; } = null!;
    [Inject] TutorialProgressProvider TutorialProgressProvider { get; set; } = null!;

    bool HasStages => m_levelData?.GetCurrentLevelVariant()?.IsComplexLevel() == true;
    ELevelMode LevelMode => LevelModeProvider.GetCurrentLevelMode();
    EInterstitialShowPlacement Placement => HasStages ? EInterstitialShowPlacement.InsideCompoundLevel : EInterstitialShowPlacement.InsideLevel;

    public void Initialize(BaseLevelData levelData) => m_levelData = levelData;

    /// <summary>Levels with stages have them only in the modes that ask for it.</summary>
    public bool IsEnabled() => !HasStages || AdsConfig.InLevelInterstitialOnComplexLevelDataList.Find(data => data.LevelMode == LevelMode)?.IsEnabled == true;

    public bool IsInterstitialAvailable() =>
        m_levelData is not null && NetworkExtension.CheckInternetConnection() && !TutorialProgressProvider.TutorialIsProgress.Value
        && Interstitials.CanShowInterstitial && Interstitials.IsHintCooldownCompleted
        && Interstitials.FindEntry(Placement, LevelMode) is InLevelInterstitialAdCooldownData entry && Interstitials.IsInterstitialAvailable(entry)
        && SaveLevelsController.GetSaveLevelData(m_levelData.GetLevelId()) is { CurrentStageProgress: var progress }
        && progress >= entry.LevelProgressStart && progress <= entry.LevelProgressEnd;

    /// <param name="onClosed">Called once in any case.</param>
    public void ShowInterstitial(Action onClosed)
    {
        if (IsInterstitialAvailable()) Interstitials.ShowInterstitial(Placement, LevelMode, onClosed);
        else onClosed();
    }
}
