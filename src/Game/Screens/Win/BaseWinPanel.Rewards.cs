using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

// What the level has earned for events: as it is, or multiplied for whatever the settings ask.
public abstract partial class BaseWinPanel
{
    [Wired] internal Node m_rewardsBlock = null!;
    [Wired] internal UIButtonWidget m_rewardButton = null!;
    [Wired] internal ResultCurrencyWidget m_resultCurrencyWidget = null!;
    [Wired] internal ResultMultiplierWidget m_resultMultiplierWidget = null!;
    internal string m_extraCurrencyRewardedPlacement = "extra_currency_result_screen";

    [Inject] IAttemptsCountProvider AttemptsCountProvider { get; set; } = null!;

    protected virtual string GetExtraRewardPlacementName() => m_extraCurrencyRewardedPlacement;

    public override void DeInitialize()
    {
        m_resultMultiplierWidget.OnPricePaid -= OnExtraRewardPaid;
        m_resultMultiplierWidget.DeInitialize();
        m_resultCurrencyWidget.DeInitialize();
        base.DeInitialize();
    }

    protected virtual void ShowRewardButtonsBlock()
    {
        m_rewardsBlock.ActiveSelf = true;
        m_defaultButton = m_rewardButton.m_targetButton;
        m_rewardButton.AddListener(OnNextButtonClick);
        m_rewardButton.ShowWidget();
        m_resultCurrencyWidget.ShowWidget();
        m_resultMultiplierWidget.m_rewardedAnalyticsPlacement = GetExtraRewardPlacementName();
        m_resultMultiplierWidget.OnPricePaid += OnExtraRewardPaid;
        m_resultMultiplierWidget.Initialize(LevelData, AttemptsCountProvider.GetAttemptsCountCount());
        m_resultMultiplierWidget.ShowWidget();
    }

    void OnExtraRewardPaid()
    {
        if (!m_isCollected && CancellationTokenSource is { IsCancellationRequested: false }) OnGetExtraRewardSuccess();
    }

    protected virtual void OnGetExtraRewardSuccess()
    {
        (m_canShowInterstitial, m_isCollected) = (false, true);
        ClaimAndLeave(m_resultMultiplierWidget.PlayClaimAnimation).Forget();
    }

    async Task ClaimAndLeave(Action<Action> playClaimAnimation)
    {
        m_wayBack?.ActiveSelf = false;
        try
        {
            var claimed = new TaskCompletionSource();
            playClaimAnimation(() => claimed.TrySetResult());
            await RaycastBlockerService.BlockDuring(claimed.Task.WaitAsync(CancellationTokenSource?.Token ?? default));
        }
        catch (OperationCanceledException)
        {
            // The panel was hidden: the way to the menu is still to be gone.
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
        }
        await OnStartExitToMenu();
    }
}
