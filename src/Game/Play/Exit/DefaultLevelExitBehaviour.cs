/*
 * Leaves a level by way of an interstitial: analytics hear of it first, while the exit signal and
 * the return to the menu run in the callback given to the ads module. Being available at all times
 * with priority 0, it yields to any available behaviour that ranks higher.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Play.Exit;

/// <summary>Back to the menu. The level is kept as it is.</summary>
public sealed class DefaultLevelExitBehaviour(
    ILevelExit levelExit, SignalBus signalBus, AnalyticsProvider analyticsProvider, LevelModeProvider levelModeProvider, IAdsModule adsModule) : ILevelExitBehaviour
{
    public int Priority => 0;

    public bool IsAvailable() => true;

    public Task<bool> ExitLevel(CancellationToken token)
    {
        analyticsProvider.SendLevelExitEvent();
        adsModule.InterstitialAdsModule.ShowInterstitial(EInterstitialShowPlacement.SettingsExitLevel, levelModeProvider.GetCurrentLevelMode(), () =>
        {
            signalBus.TryFire(new LevelExitSignal(IsLevelLose: false, LevelDataProvider.CurrentData?.GetLevelId() ?? ""));
            levelExit.OnReturnToMenu();
        });
        // Completes without waiting for the callback, so true means only that the exit has begun.
        return Task.FromResult(true);
    }
}
