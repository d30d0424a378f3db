using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <summary>Covers the screen while rewards fly to where they are counted: to a counter of the screen below, or to the panel's own.</summary>
public abstract class BaseApplyRewardPanel : UIPanelAnimated
{
    [Wired] internal RewardCounterWidget m_counterWidget = null!;
    [Wired] internal TransformPool m_flyItemsTransformPool = null!;
    internal FlyItemLogic m_flyItemLogic = new();

    readonly CancellationTokenSource m_end = new();

    [Inject(Optional = true)] IAudioManager? AudioManager { get; set; }

    public Node WidgetCounterSource => m_counterWidget.CounterSource;

    /// <summary>Ends when the panel's counter is there.</summary>
    public virtual Task ShowCounterWidget(int initialCount, string rewardId)
    {
        m_counterWidget.SetCounter(initialCount);
        return m_counterWidget.ShowWidget();
    }

    public virtual Task HideCounterWidget() => m_counterWidget.HideWidget();

    /// <summary>To the panel's own counter, which counts from the initial count. The places are those of the world.</summary>
    public virtual Task PlayFlyAnimation(int initialCount, RewardData reward, Vector3 startPosition, Vector3 targetPosition) =>
        Fly(initialCount, reward, startPosition, targetPosition, m_counterWidget.SetCounter);

    /// <summary>To a counter of the screen, which counts from the initial count.</summary>
    public virtual Task PlayFlyAnimation(int initialCount, RewardData reward, Vector3 startPosition, ICounter counter) =>
        Fly(initialCount, reward, startPosition, counter.CounterTransform.Position, value => counter.SetViewValue(value));

    protected override void OnDestroyed()
    {
        m_flyItemLogic.Stop();
        m_end.Cancel();
        base.OnDestroyed();
    }

    Task Fly(int count, RewardData reward, Vector3 start, Vector3 target, Action<int> show)
    {
        var landed = new TaskCompletionSource();
        var (begin, end) = (count, count + reward.Value);
        m_flyItemLogic.StartFlyItem(new(reward.Value, target, start, m_flyItemsTransformPool), FlyItemLogic.InWholes(amount =>
        {
            if (count == begin) AudioManager?.PlaySound("coin").Forget();
            show(count += amount);
        }), () =>
        {
            show(end);
            landed.SetResult();
        });
        return landed.Task.WaitAsync(m_end.Token);
    }
}
