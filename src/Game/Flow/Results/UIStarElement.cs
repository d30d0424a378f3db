using Zarnock.Engine;
using Zarnock.Engine.Motion;

namespace Zarnock.Game.Flow;

/// <summary>A star that is lit, after a while if need be.</summary>
public sealed class UIStarElement : ViewElement
{
    [Wired] internal Animator m_starAnimator = null!;

    Tween? m_delayedShow;

    public void Show(float delay)
    {
        m_delayedShow?.Kill();
        if (delay > 0) m_delayedShow = new Sequence().AppendPause(delay).Append(() => Play("show")).SetTarget(Node);
        else Play("show");
    }

    public void ShowForce() => Play("showForce");

    public void HideForce()
    {
        m_delayedShow?.Kill();
        Play("hideForce");
    }

    /// <summary>Only the last wish counts: one that changed nothing must not come true later.</summary>
    void Play(string trigger)
    {
        foreach (var other in (string[])["show", "showForce", "hideForce"]) m_starAnimator.ResetTrigger(other);
        m_starAnimator.SetTrigger(trigger);
    }
}
