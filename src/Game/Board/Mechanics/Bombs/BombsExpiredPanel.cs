using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Board;

public sealed class BombsExpiredPanelData : UIPanelData
{
    /// <summary>Called when the player has seen what happened.</summary>
    public Action? ShowComplete { get; init; }
}

/// <summary>The bomb whose moves have run out goes off, in a puff rather than a bang.</summary>
public sealed class BombsExpiredPanel : UiPanelAnimated<BombsExpiredPanelData>
{
    [Wired] internal Func<Sequence> m_clip = null!;

    /// <summary>Seconds from the end of the clip until the panel goes: the next one is on its way.</summary>
    internal float m_hideDelay = 0.1f;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_clip().Append(ShowResultFromCallback).AppendPause(m_hideDelay).Append(HidePanelFromCallback).SetId(this);
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        Tweens.Kill(this);
    }

    public void ShowResultFromCallback() => Data?.ShowComplete?.Invoke();
    public void HidePanelFromCallback() => InvokeHidePanel();

    protected override void OnDestroyed() => Tweens.Kill(this);
}
