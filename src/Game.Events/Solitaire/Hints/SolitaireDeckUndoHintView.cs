using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>It is pale while there is nothing to take back, and says why when it is pressed then.</summary>
public sealed class SolitaireDeckUndoHintView : BaseSolitaireHintView
{
    [Wired] internal TweenFadeImageComponent m_iconFade = null!;
    [Wired] internal InfoPopupWidget m_infoPopup = null!;

    public void SetAvailableState(bool isAvailable, bool instant)
    {
        Tweens.Kill(m_iconFade);
        var fade = isAvailable ? m_iconFade.PlayIn() : m_iconFade.PlayOut();
        if (instant) fade.Kill(complete: true);
    }

    /// <summary>The count changes while its badge is at its smallest.</summary>
    public void PlayUseAnimation(Action showCount)
    {
        Tweens.Kill(this, complete: true);
        new Sequence(this)
            .Append(m_counterSource.DOScale(Kit.PopOut())).Append(showCount).Append(m_counterSource.DOScale(Kit.PopIn()))
            .Insert(0, m_animRoot.Bounce(0.9f)).Insert(0, m_iconFade.TargetImage.Node.Spin(1));
    }

    public void TriggerInfoPopup()
    {
        if (m_infoPopup.IsShowing.CurrentValue) m_infoPopup.Hide();
        else m_infoPopup.Show();
    }
}
