using System.Numerics;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Presenters;

/// <summary>Gives rewards that the screen shows, and lets them fly to their counters. Who derives from it knows where they are kept.</summary>
public abstract class BaseApplyRewardPresenter<TView>(UIManager uiManager) : BasePopupPresenter<TView>(uiManager) where TView : BaseApplyRewardPanel
{
    CancellationTokenSource m_cancellationTokenSource = new();

    /// <summary>What there is to give, by the ids of the rewards.</summary>
    protected ILookup<string, BaseRewardItemWidget> Rewards { get; private set; } = Array.Empty<BaseRewardItemWidget>().ToLookup(_ => "");

    public async Task Present(RewardApplyData data, CancellationToken token)
    {
        Rewards = data.ItemWidgetsList.Distinct().ToLookup(widget => widget.RewardData.RewardId);
        if (Rewards.Count == 0) return;
        // The player has them from now on, whatever becomes of the panel.
        SaveRewards();
        Initialize(token);
        await ShowViewAsync(token);
        foreach (var widget in data.ItemWidgetsList) widget.StartCollect();
        await WaitForClose();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_cancellationTokenSource.Cancel();
    }

    /// <summary>The counter on the screen to which the reward flies. Without one it flies to that of the panel.</summary>
    protected abstract ICounter? GetCounter(string rewardId);

    /// <summary>What the player has now.</summary>
    protected abstract int GetActualCounter(string rewardId);

    protected abstract void ApplyAndSaveReward(string rewardId, int rewardsCount);

    protected virtual void SaveRewards()
    {
        foreach (var widgets in Rewards)
        {
            var due = widgets.Where(widget => widget.GrantState == RewardGrantState.Due).ToArray();
            if (due.Length == 0) continue;
            var counter = GetCounter(widgets.Key);
            counter?.FreezeView(true);
            try
            {
                ApplyAndSaveReward(widgets.Key, Sum(due));
            }
            finally
            {
                counter?.FreezeView(false);
            }
        }
    }

    protected override void OnViewShown(TView view)
    {
        base.OnViewShown(view);
        m_cancellationTokenSource = CancellationTokenSource.CreateLinkedTokenSource(CancellationToken);
        PlayApplyAnimation(view, m_cancellationTokenSource.Token).Forget();
    }

    protected override void Complete()
    {
        m_cancellationTokenSource.Cancel();
        base.Complete();
    }

    async Task PlayApplyAnimation(TView view, CancellationToken token)
    {
        try
        {
            await Task.WhenAll(Rewards.Select(widgets => ApplyRewards(view, widgets, token)));
            await view.HideCounterWidget().WaitAsync(token);
        }
        finally
        {
            // Nobody is left waiting for rewards that failed to fly, or whose panel has gone.
            if (!token.IsCancellationRequested) Complete();
        }
    }

    async Task ApplyRewards(TView view, IGrouping<string, BaseRewardItemWidget> widgets, CancellationToken token)
    {
        var value = GetActualCounter(widgets.Key) - Sum(widgets);
        var counter = GetCounter(widgets.Key);
        counter?.FreezeView(true);
        try
        {
            var flights = new List<Task>();
            foreach (var widget in widgets)
            {
                flights.Add(counter is null
                    ? FlyToPanel(view, value, widget.RewardData, widget.Node.Position, token)
                    : view.PlayFlyAnimation(value, widget.RewardData, widget.Node.Position, counter).WaitAsync(token));
                value += widget.RewardData.Value;
            }
            await Task.WhenAll(flights);
        }
        finally
        {
            counter?.FreezeView(false);
        }
    }

    static async Task FlyToPanel(TView view, int value, RewardData reward, Vector3 start, CancellationToken token)
    {
        await view.ShowCounterWidget(value, "").WaitAsync(token);
        await view.PlayFlyAnimation(value, reward, start, view.WidgetCounterSource.Position).WaitAsync(token);
    }

    static int Sum(IEnumerable<BaseRewardItemWidget> widgets) => widgets.Sum(widget => widget.RewardData.Value);
}
