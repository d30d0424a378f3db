using Zarnock.Engine.Composition;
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

    async Task EnterAsync()
    {
        m_userSegmentationModule.Initialize();
        m_userPurchasingHistory.Initialize();
        m_historySynchronizer.Initialize();
        m_localizationChecker.CheckCurrentLocalization();
        UpdateAdCooldowns();
        await Wait.NextFrame();

        foreach (var init in m_preLoadInitList.InOrder())
        {
            try
            {
                init.PostLoadInit();
            }
            catch (Exception e)
            {
                // One feature that can't begin must not keep the player out of the game.
                Engine.Log.Exception(e);
            }
        }
        m_signalBus.TryFire(new GameEnterSignal());
        await Wait.NextFrame();
        Complete();
    }

    void UpdateAdCooldowns()
    {
        Ads.StopCooldowns(AdType.Inter);
        Ads.StopCooldowns(AdType.Reward);
        Ads.ClearCooldowns(AdType.AppOpen);
    }
}
