using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>The crate that fills with rockets as levels are won. When it is full, the sky lights up.</summary>
public sealed class FireworksBoxWidget : UiComponent
{
    const float FirstDelay = 0.35f, Interval = 0.2f, DropHeight = 160;

    [Wired] internal Node[] m_fireworks = null!;
    [Wired] internal Node m_crate = null!, m_lights = null!;
    [Wired] internal ParticleSystem m_sparks = null!;

    /// <summary>The crate and all that is in it.</summary>
    [Wired] internal CanvasGroup m_load = null!;

    public bool IsCrateShown { set => m_load.Alpha = value ? 1 : 0; }

    public void ShowInstant(int current, int max)
    {
        foreach (var (index, firework) in m_fireworks.Index()) firework.ActiveSelf = IsEarned(index, current, max);
        m_lights.ActiveSelf = current >= max;
    }

    /// <summary>Those that were earned since the last look drop in.</summary>
    public void PlayAnimation(int last, int current, int max)
    {
        Tweens.Kill(this, complete: true);
        ShowInstant(Math.Min(last, current), max);
        var sequence = new Sequence(this).AppendPause(FirstDelay);
        foreach (var firework in m_fireworks.Where((firework, index) => !firework.ActiveSelf && IsEarned(index, current, max)).ToList())
        {
            var place = firework.Rect!.AnchoredPosition;
            firework.Rect.AnchoredPosition += new Vector2(0, DropHeight);
            sequence.Append(() => firework.ActiveSelf = true).Append(firework.Rect.MoveTo(place, Interval).SetEase(TweenEase.InQuad))
                .Append(m_crate.PunchScale(new(0.05f), Interval, vibrato: 1));
        }

        if (last < max && current >= max) sequence.Append(PlayActivateAnimation);
    }

    /// <summary>The crate is set down, once the rules are out of the way.</summary>
    public void PlayFirstOpenAnimation()
    {
        Tweens.Kill(this, complete: true);
        (IsCrateShown, m_load.Rect.AnchoredPosition) = (false, new(0, DropHeight));
        new Sequence(this).AppendPause(Interval)
            .Append(m_load.Rect.MoveYTo(0, 0.3f).SetEase(TweenEase.InQuad)).Join(m_load.FadeTo(1, 0.15f))
            .Append(m_crate.PunchScale(new(0.06f, -0.06f, 0), 0.3f, vibrato: 2));
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>However many levels it takes, the last rocket comes with the last of them.</summary>
    bool IsEarned(int index, int progress, int max) => (index + 1) * max <= progress * m_fireworks.Length;

    void PlayActivateAnimation()
    {
        m_lights.PopIn();
        m_sparks.Play();
    }
}
