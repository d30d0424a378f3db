/*
 * Waits for idle seconds, then shows a tapping hand on the hint button. StartFingerCounter sets
 * the timer, ShowFinger fades the hand in, and HideFinger fades it out after m_showTime or at the
 * first input seen by OnUpdate. After that it stays away until StartFingerCounter is called again.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Play.Hints;

/// <summary>A hand that taps on the hints when the player has done nothing for long. Whoever thinks on is left alone until the next move.</summary>
public sealed class HintTutorialFingerWidget : UiComponent
{
    [Wired] internal Node m_fingerObject = null!;
    [Wired] internal TutorialHandController m_tutorialHandController = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal float m_fingerFadeDelay = 0.25f;
    internal float m_showTime = TutorialHandController.TwoTaps;

    Tween? m_startTimer;
    bool m_isWatching;

    [Inject] ITutorialProvider TutorialProvider { get; set; } = null!;
    [Inject] TutorialProgressProvider TutorialProgressProvider { get; set; } = null!;
    [Inject] HintConfig HintConfig { get; set; } = null!;

    /// <summary>Begins to wait, anew after every move.</summary>
    public void StartFingerCounter()
    {
        if (TutorialProvider.NeedToStartTutorial() || TutorialProgressProvider.TutorialIsProgress.Value) return;
        // One timer at a time: each call starts the full wait anew.
        m_startTimer?.Kill();
        m_startTimer = Tween.After(HintConfig.DelayToStartHintFinger, ShowFinger);
    }

    public void HideFinger()
    {
        m_isWatching = false;
        // Ends the showing sequence, which may itself have made this call as its last step, so the
        // fade starts from the present alpha.
        Tweens.Kill(this);
        m_canvasGroup.FadeTo(0, m_fingerFadeDelay).SetId(this).OnComplete(() => m_fingerObject.ActiveSelf = false);
    }

    /// <summary>It neither shows nor waits any more.</summary>
    public void StopFinger()
    {
        // The timer does not carry this widget's id, so Tweens.Kill alone would leave it running.
        m_startTimer?.Kill();
        m_isWatching = false;
        Tweens.Kill(this);
        m_canvasGroup.Alpha = 0;
    }

    protected override void OnUpdate()
    {
        if (!m_isWatching) return;
        var input = InputState.Current;
        if (input.Touches.Count > 0 || input.IsDown(PointerButton.Primary) || input.Events.Any(static e => e.Kind == InputEventKind.KeyDown)) HideFinger();
    }

    protected override void OnDestroyed()
    {
        m_startTimer?.Kill();
        Tweens.Kill(this);
    }

    void ShowFinger()
    {
        // Asked again, because a tutorial may have begun during the wait.
        if (TutorialProgressProvider.TutorialIsProgress.Value) return;
        m_isWatching = true;
        // A fade-out still running would switch the hand off when it completes, just after it is
        // shown here.
        Tweens.Kill(this);
        m_fingerObject.ActiveSelf = true;
        new Sequence(this).Append(m_canvasGroup.FadeTo(1, m_fingerFadeDelay)).AppendPause(m_showTime).Append(HideFinger);
        m_tutorialHandController.ShowAnimation();
    }
}
