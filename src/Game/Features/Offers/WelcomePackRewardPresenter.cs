/*
 * Shows a present, waits for the player to open it, and plays the arrival of the rewards. Present
 * runs these steps in order, and a derived presenter can change the opening, the report and its
 * placement.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Presenters;

/// <summary>Hands the player a present. Who gives it saves what is in it.</summary>
public abstract class WelcomePackRewardPresenter<TView>(UIManager uiManager, GetItemAnalyticsService getItemAnalyticsService)
    : BasePopupPresenter<TView>(uiManager) where TView : WelcomePackPanel
{
    /// <summary>Where the present came from, for the reports.</summary>
    protected virtual string GetItemAnalyticsPlacement => "welcome_gift";

    public async Task Present(IReadOnlyList<RewardData>? rewards, CancellationToken token)
    {
        // With nothing to give, it completes without ever showing a view.
        if (rewards is null or [])
        {
            Complete();
            return;
        }
        Initialize(token);
        if (await ShowViewAsync(token) is not { } view) return;
        await WaitForRewardClick(view);
        await PlayOpenAnimation(view, rewards, token);
    }

    /// <summary>
    /// Completes on each way out. A failure is logged and goes no further, while a cancellation
    /// still reaches the caller of Present after Complete has run.
    /// </summary>
    protected virtual async Task PlayOpenAnimation(TView view, IReadOnlyList<RewardData> rewards, CancellationToken token)
    {
        try
        {
            SendAnalytics(rewards);
            await view.PlayApplyRewardsAnimation(rewards, token);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            // The present is the player's all the same.
            Log.Exception(e);
        }
        finally
        {
            Complete();
        }
    }

    protected virtual void SendAnalytics(IReadOnlyList<RewardData> rewards) =>
        getItemAnalyticsService.SendGetItemAnalyticsEvent(rewards, "free", GetItemAnalyticsPlacement, "");

    /// <summary>
    /// Turns the first click into a task. If the token is cancelled before a click, the wait
    /// throws, and Present never gets to the opening.
    /// </summary>
    async Task WaitForRewardClick(TView view)
    {
        var clicked = new TaskCompletionSource();
        LifeTimeDisposables.Add(view.EventRewardButtonClick.Take(1).Subscribe(_ => clicked.TrySetResult()));
        await clicked.Task.WaitAsync(CancellationToken);
    }
}
