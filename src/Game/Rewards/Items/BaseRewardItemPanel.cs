using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

public abstract class BaseRewardPanelData : UIPanelData
{
    /// <summary>False when the screen below shows all that is needed.</summary>
    public bool ShowVisual { get; init; }
}

/// <summary>Gives a reward over another screen, with or without a look of its own.</summary>
public abstract class BaseRewardItemPanel<T> : UiPanel<T> where T : BaseRewardPanelData
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        UpdateShowVisual();
    }

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        UpdateView();
    }

    protected virtual void UpdateView() { }

    protected virtual void UpdateShowVisual() => m_canvasGroup.Alpha = Data is { ShowVisual: true } ? 1 : 0;
}
