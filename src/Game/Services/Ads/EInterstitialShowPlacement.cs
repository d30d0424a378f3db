namespace Zarnock.Game.Services;

/// <summary>Where an advertisement may come up. Settings hold the numbers.</summary>
public enum EInterstitialShowPlacement
{
    None = 0,
    StartLevel = 1,
    InsideLevel = 2,
    NextLevel = 3,
    BeforeWinScreen = 4,
    SettingsExitLevel = 5,
    SettingsRestartLevel = 6,
    FailExitLevel = 7,
    FailRestartLevel = 8,
    StreakTournamentFailExit = 9,
    StreakTournamentStart = 10,
    StreakTournamentRestartSettings = 11,
    FireworksFailExit = 12,
    CompleteStage = 13,
    InsideCompoundLevel = 14,
    NextStage = 15,
    PickaxeUsed = 16,
}

/// <summary>An interstitial was closed.</summary>
public sealed record InterstitialShowedSignal(EInterstitialShowPlacement ShowPlacement, string CooldownId);
