/*
 * Starts the advertisement SDK during startup without waiting for it, provided that the checker
 * allows advertisements; otherwise neither the SDK nor the signal is set off.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Nobody waits for advertisements: they start beside the rest.</summary>
sealed class ApplovinWaiter(ApplovinAdManager adManager, IAdsAllowedChecker adsAllowedChecker, SignalBus signalBus) : AbstractWaiter
{
    public override int Order => -44;

    public override Task<bool> Execute(CancellationToken token)
    {
        if (adsAllowedChecker.AreAdsAllowed)
        {
            // Not awaited, so listeners to the signal can't rely on a finished initialization.
            adManager.InitializeSdk().Forget();
            signalBus.Fire(new AdsInitedSignal(adManager.AdSystemName));
        }
        return Task.FromResult(true);
    }
}
