/*
 * Starts the services that the game needs, spread over frames, and then moves on to the menu. It
 * doesn't call the base OnEnter, so no level is loaded here even with LevelPreLoads. The base
 * OnExit still runs and sets IsComplete, which GameCoreModule waits for before the loading screen
 * can go.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

/// <summary>The game is entered: everything that has to know of it is told, one after another.</summary>
public sealed class CustomLoadingState : LoadingState
{
    [Inject] readonly SignalBus m_signalBus = null!;
    [Inject] readonly LocalizationChecker m_localizationChecker = null!;
    [Inject] readonly IUserSegmentationModule m_userSegmentationModule = null!;
    [Inject] readonly IUserPurchasingHistory m_userPurchasingHistory = null!;
    [Inject] readonly PurchaseHistorySynchronizer m_historySynchronizer = null!;
    [Inject] readonly IPreLoadInit[] m_preLoadInitList = [];

    protected override void OnEnter() => EnterAsync().Forget();

    /// <summary>
    /// Runs on after OnEnter has returned; the state is left only once Complete has set its
    /// trigger.
    /// </summary>
    async Task EnterAsync()
    {
        InputState.Current.IsMultiTouchEnabled = false;
        // One feature that can't begin must not keep the player out of the game.
        Log.Try(m_userSegmentationModule.Initialize);
        Log.Try(m_userPurchasingHistory.Initialize);
        Log.Try(m_historySynchronizer.Initialize);
        Log.Try(m_localizationChecker.CheckCurrentLocalization);
        Log.Try(UpdateAdCooldowns);
        await Wait.NextFrame();

        // These come a frame after the services above, and before GameEnterSignal, so whoever
        // hears the signal finds them already called.
        foreach (var init in m_preLoadInitList.InOrder()) Log.Try(init.PostLoadInit);
        m_signalBus.TryFire(new GameEnterSignal());
        await Wait.NextFrame();
        Complete();
    }

    /// <summary>
    /// Stands in for the base class's clearing of all three cooldowns: here the interstitial and
    /// reward ones are stopped, and just the app open one is cleared.
    /// </summary>
    void UpdateAdCooldowns()
    {
        Ads.StopCooldowns(AdType.Inter);
        Ads.StopCooldowns(AdType.Reward);
        Ads.ClearCooldowns(AdType.AppOpen);
    }
}
