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
    const string RewardsCooldown = "rewards_video_cooldown";

    [Wired] internal Node m_rewardsBlock = null!;
    [Wired] internal UIButtonWidget m_rewardButton = null!, m_extraRewardButton = null!;
    [Wired] internal Glyphora m_extraMultiplierText = null!;
    internal string m_extraCurrencyRewardedPlacement = "extra_currency_result_screen";
    [Wired] internal WordsExcavationRewardWidget m_wordsExcavationRewardWidget = null!, m_wordsExcavationExtraRewardWidget = null!;

    [Inject] protected EventsModuleDataProvider EventsModuleDataProvider { get; private set; } = null!;
    [Inject] protected IWordsExcavationRewardsProvider WordsExcavationRewardsProvider { get; private set; } = null!;
    [Inject] IWordsExcavationCurrencyProvider CurrencyProvider { get; set; } = null!;
    [Inject] GetItemAnalyticsService AnalyticsService { get; set; } = null!;

    protected virtual bool IsRewardButtonsBlockAvailable() => WordsExcavationRewardsProvider.TryGetRewardForCurrentLevel(out _);

    protected virtual string GetExtraRewardPlacementName() => m_extraCurrencyRewardedPlacement;

    protected virtual void ShowRewardButtonsBlock()
    {
        m_rewardsBlock.ActiveSelf = true;
        m_defaultButton = m_rewardButton.m_targetButton;
        Analytics.SendRewardedRequestEvent(GetExtraRewardPlacementName());
        InitializeWordsExcavationRewardWidget(m_wordsExcavationRewardWidget, m_wordsExcavationExtraRewardWidget);
        m_extraMultiplierText.SetText($"x{EventsModuleDataProvider.ExtraEventCurrencyMultiplier}");
        m_rewardButton.AddListener(OnNextButtonClick);
        m_rewardButton.ShowWidget();
        m_extraRewardButton.AddListener(OnExtraRewardGroupAButtonClick);
        m_extraRewardButton.ShowWidget();
    }

    protected virtual void InitializeWordsExcavationRewardWidget(WordsExcavationRewardWidget rewardWidget, WordsExcavationRewardWidget extraRewardWidget)
    {
        if (!WordsExcavationRewardsProvider.TryGetRewardForCurrentLevel(out var reward))
        {
            rewardWidget.Dispose();
            extraRewardWidget.Dispose();
            return;
        }
        ShowWordsExcavationRewardWidget(rewardWidget, reward.Value);
        ShowWordsExcavationExtraRewardWidget(extraRewardWidget, reward.Value * EventsModuleDataProvider.ExtraEventCurrencyMultiplier);
    }

    protected virtual void ShowWordsExcavationRewardWidget(WordsExcavationRewardWidget widget, int value)
    {
        widget.SetRewardCounter(value);
        widget.Initialize();
    }

    protected virtual void ShowWordsExcavationExtraRewardWidget(WordsExcavationRewardWidget widget, int value) => ShowWordsExcavationRewardWidget(widget, value);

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

    protected virtual List<Task> GetApplyRewardAnimationTasks(int multiplier, CancellationToken token) => [PlayApplyWordsExcavationRewardAnimation(multiplier, token)];

    protected virtual async Task PlayApplyWordsExcavationRewardAnimation(int multiplier, CancellationToken token)
    {
        if (!WordsExcavationRewardsProvider.TryGetRewardForCurrentLevel(out var reward)) return;
        // The widget gives the whole of it anew.
        CurrencyProvider.TrySpendCurrency(reward.Value);
        var multiplied = new RewardData { RewardType = reward.RewardType, RewardId = reward.RewardId, Value = reward.Value * multiplier };
        SendGetItemAnalyticsEvent(multiplied);
        await m_wordsExcavationRewardWidget.ApplyReward([multiplied], token);
    }

    protected virtual void SendGetItemAnalyticsEvent(RewardData reward) =>
        AnalyticsService.SendGetItemAnalyticsEvent(reward, "reward", AnalyticsProvider.GetLevelModeParameter(LevelMode));

    void OnExtraRewardGroupAButtonClick() => TryGetExtraReward(EventsModuleDataProvider.ExtraEventCurrencyMultiplier);

    void TryGetExtraReward(int multiplier)
    {
        if (IsCollected) return;
        (m_canShowInterstitial, IsCollected) = (false, true);
        var isRewarded = false;
        AdsModule.RewardedAdsModule.TryShowRewardedVideo(GetExtraRewardPlacementName(), RewardsCooldown, OnFinished, OnClosed,
            OnGetExtraRewardFailed, _ => OnGetExtraRewardFailed(), ERewardedShowPlacement.WinScreen);

        void OnFinished()
        {
            isRewarded = IsCollected = true;
            OnGetExtraRewardSuccess(multiplier);
        }

        // Closing comes after every end; alone, it means that there is no reward.
        void OnClosed()
        {
            if (!isRewarded) OnGetExtraRewardFailed();
        }
    }

    void OnGetExtraRewardFailed() => IsCollected = false;
}
