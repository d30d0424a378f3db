using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <summary>Counts hints up as they land: on a counter of its own, or on the hint button of the level below.</summary>
public sealed class RewardHintPanel : BaseRewardItemPanel<RewardHintPanel.RewardHintPanelData>
{
    const int HintButtonLayer = 200;

    [Wired] internal RewardCounterWidget m_hintCounterWidget = null!;
    [Wired] internal TransformPool m_hintPool = null!;
    internal FlyItemLogic m_flyItemLogic = RewardTemplates.Flight();

    Canvas? m_inGameCanvas;
    int m_hintCount;

    [Inject] HintStorageModel HintStorageModel { get; set; } = null!;
    [Inject(Optional = true)] IAudioManager? AudioManager { get; set; }

    public override void ShowPanel(bool showInstant)
    {
        m_hintCount = HintStorageModel.Data.HintCount - (Data?.Count ?? 0);
        base.ShowPanel(showInstant);
    }

    /// <summary>Lets hints fly that the player has already, from a place of the world.</summary>
    public async Task AddHintsCount(int count, Vector3 start)
    {
        if (m_inGameCanvas is null) await m_hintCounterWidget.ShowWidget();
        var (landed, before, arrived) = (new TaskCompletionSource(), HintStorageModel.Data.HintCount - count, 0.0);
        var target = EngineObject.Exists(m_inGameCanvas)
            ? m_inGameCanvas.Node.TransformPoint(new(m_inGameCanvas.Node.Rect!.Rect.Center, 0))
            : m_hintCounterWidget.CounterSource.Position;
        m_flyItemLogic.StartFlyItem(new(count, target, start, m_hintPool), amount =>
        {
            if (arrived == 0) AudioManager?.PlaySound("coin").Forget();
            m_hintCount = before + (int)Math.Round(arrived += amount);
            HintStorageModel.FireEventSetCounterView(m_hintCount);
            UpdateView();
        }, landed.SetResult);
        await landed.Task.WaitAsync(DestroyToken);
        await m_hintCounterWidget.HideWidget();
    }

    protected override void UpdateView() => m_hintCounterWidget.SetCounter(m_hintCount);

    protected override void UpdateShowVisual()
    {
        // Without a button to fly to, the panel's own counter serves in a level, too.
        if (Data is not { ShowVisual: false } || Scene.FindFirst<HintController>() is not { } hints) return;
        base.UpdateShowVisual();
        hints.ButtonRect.Node.Add(m_inGameCanvas = new Canvas { OverridesSorting = true, SortingOrder = HintButtonLayer });
    }

    protected override void OnDestroyed()
    {
        m_flyItemLogic.Stop();
        m_inGameCanvas?.Destroy();
        base.OnDestroyed();
    }

    /// <param name="count">How many of the player's hints are still on their way.</param>
    public sealed class RewardHintPanelData(int count) : BaseRewardPanelData
    {
        public int Count => count;
    }
}
