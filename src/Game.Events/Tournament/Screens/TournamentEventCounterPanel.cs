using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Tournament;

/// <summary>The player's points, over the tournament's main panel.</summary>
public sealed class TournamentEventCounterPanel : BaseEventCounterPanel
{
    int m_points;

    [Inject] TournamentStorageModel Storage { get; set; } = null!;

    public override void UpdateCounter(int delta) => m_counterText.SetText($"{m_points = Math.Max(m_points + delta, 0)}");

    protected override int GetInitialCount(EventStorageData data) => Storage.Data.PlayerPoints;
}

sealed class TournamentEventCounterPanelTemplate : Template<TournamentEventCounterPanel>
{
    protected override Node Build(TournamentEventCounterPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), ContestLobby.Order);
        panel.m_selectedLayout = Kit.PopupOrder + 1;
        var pill = Kit.Pill(UiRect.Box(210, 92, -40, -210, Anchor.TopRight),
            EventKit.Token(UiRect.Box(60, 60, 22, anchor: Anchor.Left), out panel.m_iconImage),
            Kit.Text("", 42, out panel.m_counterText, FontWeight.Bold, rect: UiRect.Fill(left: 84, right: 20)).OneLine());
        pill.Add(panel.m_layoutCanvas = new Canvas());
        return new("TournamentEventCounterPanel", rect: UiRect.Fill())
        {
            panel, new CanvasGroup { BlocksRaycasts = false },
            pill,
        };
    }
}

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
            counter?.UpdateCounter(-points);
            if (counter is null || IsDestroyed) landed.SetResult();
            else m_flyItemLogic.StartFlyItem(new(points, counter.IconTransform.Position, Node.Position, m_currencyPool), share => counter.UpdateCounter((int)Math.Round(share)), landed.SetResult);
        });
        try
        {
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
