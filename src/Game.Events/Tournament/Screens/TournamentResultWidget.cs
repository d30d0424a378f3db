/*
 * Gives the points of a won level and shows them flying to the counter. ShowWidget must run first,
 * since it adds the points, and PlayCollectAnimation only plays what has already been stored.
 * Collect opens the counter panel, sends the pictures off, waits until they have landed and hides
 * the counter again.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Tournament;

/// <summary>For a screen that gives the points of a win by itself: gives them, and lets them fly to their counter.</summary>
public sealed class TournamentResultWidget : UiComponent
{
    [Wired] internal TransformPool m_currencyPool = null!;
    internal FlyItemLogic m_flyItemLogic = RewardTemplates.Flight();

    [Inject] TournamentController Controller { get; set; } = null!;
    [Inject] EventPanelShowProcessor Panels { get; set; } = null!;
    [Inject] IEventModule EventModule { get; set; } = null!;
    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;

    public void ShowWidget()
    {
        Node.ActiveSelf = Controller.IsTournamentActive();
        Controller.AddPlayerPoints(Controller.GetPlayerWinPoints());
    }

    /// <summary>
    /// Input is blocked for the whole flight. Without a running event the task is complete at once.
    /// </summary>
    public Task PlayCollectAnimation() =>
        EventModule.GetEventByName(TournamentController.EventName) is { } running ? Blocker.BlockDuring(Collect(running)) : Task.CompletedTask;

    protected override void OnDestroyed() => m_flyItemLogic.Stop();

    async Task Collect(EventStorageData running)
    {
        var (landed, points) = (new TaskCompletionSource(), Controller.GetPlayerWinPoints());
        Panels.ShowCounterPanel<TournamentEventCounterPanel>(running.EventName, running.EventId, counter =>
        {
            // The result, from which they fly, is a popup.
            counter?.SetLayoutState(isSelected: true);
            // The stored count already holds the new points, so they are taken off before the
            // flight: with 30 stored and 10 won it shows 20, and climbs as the shares land.
            counter?.UpdateCounter(-points);
            // With no counter, or with this widget gone, nothing can fly, and the wait must still
            // end.
            if (counter is null || IsDestroyed) landed.SetResult();
            else m_flyItemLogic.StartFlyItem(new(points, counter.IconTransform.Position, Node.Position, m_currencyPool), share => counter.UpdateCounter((int)Math.Round(share)), landed.SetResult);
        });
        try
        {
            // Destroying the widget cancels the wait, and the finally block hides the counter then
            // too.
            await landed.Task.WaitAsync(DestroyToken);
        }
        finally
        {
            Panels.HideCounterPanel(running.EventName);
        }
    }
}

sealed class TournamentResultTemplate : Template<TournamentResultWidget>
{
    protected override Node Build(TournamentResultWidget widget) =>
        new("TournamentResult", rect: UiRect.Box(120, 120)) { widget, ContestKit.Picture("reward-cup", UiRect.Fill()), RewardTemplates.Flights("reward-cup", out widget.m_currencyPool) };
}
