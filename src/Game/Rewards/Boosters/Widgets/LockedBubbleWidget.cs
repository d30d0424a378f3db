using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Rewards;

/// <summary>Pops up, and goes by itself after a while.</summary>
public sealed class LockedBubbleWidget : BaseBoosterBubbleWidget
{
    /// <summary>At 0 it stays.</summary>
    internal float m_intervalToClose = 2.5f;

    protected override void PlayShowAnimation(Sequence sequence)
    {
        m_animRoot.LocalScale = Vector3.Zero;
        sequence.Append(m_animRoot.DOScale(Kit.PopIn()));
        if (m_intervalToClose > 0) sequence.AppendPause(m_intervalToClose).Append(HideWidget);
    }
}
