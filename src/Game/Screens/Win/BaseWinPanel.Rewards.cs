using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

// What the level has earned for events, once as it is and, for a video, several times.
public abstract partial class BaseWinPanel
{
    [Wired] internal Node m_rewardsBlock = null!;
    [Wired] internal UIButtonWidget m_rewardButton = null!, m_extraRewardButton = null!;
    [Wired] internal Glyphora m_extraMultiplierText = null!;
    internal string m_extraCurrencyRewardedPlacement = "extra_currency_result_screen";
    [Wired] internal WinGainWidget m_gainWidget = null!, m_extraGainWidget = null!;

    [Inject] protected EventsModuleDataProvider EventsModuleDataProvider { get; private set; } = null!;
    [Inject(Optional = true)] protected IWinGain? Gain { get; private set; }
    [Inject] GetItemAnalyticsService AnalyticsService { get; set; } = null!;

    protected virtual bool IsRewardButtonsBlockAvailable() => Gain?.GetReward() is not null;

    protected virtual string GetExtraRewardPlacementName() => m_extraCurrencyRewardedPlacement;

    protected virtual void ShowRewardButtonsBlock()
    {
        m_rewardsBlock.ActiveSelf = true;
        m_defaultButton = m_rewardButton.m_targetButton;
        Analytics.SendRewardedRequestEvent(GetExtraRewardPlacementName());
        ShowGains();
        m_extraMultiplierText.SetText($"x{EventsModuleDataProvider.ExtraEventCurrencyMultiplier}");
        m_rewardButton.AddListener(OnNextButtonClick);
        m_rewardButton.ShowWidget();
        m_extraRewardButton.AddListener(OnExtraRewardGroupAButtonClick);
        m_extraRewardButton.ShowWidget();
    }

    void ShowGains()
    {
        if (Gain?.GetReward() is not { } reward)
        {
            m_gainWidget.Dispose();
            m_extraGainWidget.Dispose();
            return;
        }
        m_gainWidget.SetIcon(Gain.Icon);
        m_extraGainWidget.SetIcon(Gain.Icon);
        ShowGain(m_gainWidget, reward.Value);
        ShowExtraGain(m_extraGainWidget, reward.Value * EventsModuleDataProvider.ExtraEventCurrencyMultiplier);
    }

    protected virtual void ShowGain(WinGainWidget widget, int value)
    {
        widget.SetRewardCounter(value);
        widget.Initialize();
    }

    protected virtual void ShowExtraGain(WinGainWidget widget, int value) => ShowGain(widget, value);

    /// <summary>The video was watched.</summary>
    protected virtual void OnGetExtraRewardSuccess(int multiplier)
    {
        if (CancellationTokenSource is { IsCancellationRequested: false } cancellation) PlayApplyRewardAnimation(multiplier, cancellation.Token).Forget();
    }

    protected virtual async Task PlayApplyRewardAnimation(int multiplier, CancellationToken token)
    {
        try
        {
            await RaycastBlockerService.BlockDuring(Task.WhenAll(GetApplyRewardAnimationTasks(multiplier, token)));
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

    protected virtual List<Task> GetApplyRewardAnimationTasks(int multiplier, CancellationToken token) => [PlayGainAnimation(multiplier, token)];

    protected virtual async Task PlayGainAnimation(int multiplier, CancellationToken token)
    {
        if (Gain?.GetReward() is not { } reward) return;
        // The widget gives the whole of it anew.
        Gain.GiveBack(reward);
        var multiplied = new RewardData { RewardType = reward.RewardType, RewardId = reward.RewardId, Value = reward.Value * multiplier };
        SendGetItemAnalyticsEvent(multiplied);
        await m_gainWidget.ApplyReward([multiplied], token);
    }

    protected virtual void SendGetItemAnalyticsEvent(RewardData reward) =>
        AnalyticsService.SendGetItemAnalyticsEvent(reward, "reward", AnalyticsProvider.GetLevelModeParameter(LevelMode));

    void OnExtraRewardGroupAButtonClick() => TryGetExtraReward(EventsModuleDataProvider.ExtraEventCurrencyMultiplier).Forget();

    async Task TryGetExtraReward(int multiplier)
    {
        if (IsCollected) return;
        (m_canShowInterstitial, IsCollected) = (false, true);
        IsCollected = await AdsModule.RewardedAdsModule.Watch(GetExtraRewardPlacementName(), ERewardedShowPlacement.WinScreen);
        if (IsCollected) OnGetExtraRewardSuccess(multiplier);
    }
}
