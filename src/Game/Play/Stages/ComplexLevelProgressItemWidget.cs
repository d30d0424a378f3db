/*
 * Shows one stage as current, done or still to come by turning on one of three roots. Initialize
 * switches at once, while the two Play methods go through Become, which replaces any running
 * sequence of this item and switches the roots as a step of the new one. The caller may join or
 * append the returned sequence to a longer one, and the visible change then waits for its turn.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play;

public enum EComplexLevelProgressState
{
    Current = 0,
    Done = 1,
    Next = 2,
}

/// <summary>The mark of one stage on a bar.</summary>
public sealed class ComplexLevelProgressItemWidget : UiComponent
{
    [Wired] internal Node m_currentRoot = null!, m_doneRoot = null!, m_nextRoot = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    /// <summary>A flash that runs out from a stage that is done.</summary>
    [Wired] internal Graphic m_fadeImage = null!;
    internal TweenFadeParameters m_fadeFadeInParameters = TweenSets.Fade(0.5f, 0, 0.5f);
    internal TweenScaleParameters m_fadeScaleInParameters = TweenSets.Scale(1, 2.2f, 0.5f);
    internal TweenScaleParameters m_doneScaleInParameters = TweenSets.Scale(0.6f, 1.3f, 0.15f), m_doneScaleOutParameters = TweenSets.Scale(1.3f, 1, 0.2f);
    internal TweenScaleParameters m_currentScaleInParameters = TweenSets.Scale(0.6f, 1.2f, 0.15f), m_currentScaleOutParameters = TweenSets.Scale(1.2f, 1, 0.15f);
    internal float m_firstStartRevealDelay = 0.05f;

    public EComplexLevelProgressState CurrentState { get; private set; }
    public CanvasGroup CanvasGroup => m_canvasGroup;

    /// <summary>
    /// Each root is compared with the same state, so exactly one is on for any of the three values.
    /// Become calls this too, as the step that makes the change visible.
    /// </summary>
    public void Initialize(EComplexLevelProgressState state)
    {
        CurrentState = state;
        m_currentRoot.ActiveSelf = state == EComplexLevelProgressState.Current;
        m_doneRoot.ActiveSelf = state == EComplexLevelProgressState.Done;
        m_nextRoot.ActiveSelf = state == EComplexLevelProgressState.Next;
    }

    public void SetPosition(Vector2 position) => Rect.AnchoredPosition = position;

    /// <summary>
    /// The bounce takes 0.15 + 0.2 = 0.35 seconds and the flash 0.5, both from the same moment. The
    /// flash is disabled after the longer of the two.
    /// </summary>
    public Sequence PlayDoneAnimation() => Become(EComplexLevelProgressState.Done, delay: 0)
        .Append(() => m_fadeImage.Enabled = true)
        .Append(Bounce(m_doneRoot, m_doneScaleInParameters, m_doneScaleOutParameters))
        .Join(m_fadeImage.DOFade(m_fadeFadeInParameters, reset: true))
        .Join(m_fadeImage.Node.DOScale(m_fadeScaleInParameters, reset: true))
        .Append(() => m_fadeImage.Enabled = false);

    /// <summary>
    /// On a first start the old look stays for another 0.05 seconds before the current root appears
    /// and bounces.
    /// </summary>
    public Sequence PlayCurrentAnimation(bool isFirstStart) => Become(EComplexLevelProgressState.Current, isFirstStart ? m_firstStartRevealDelay : 0)
        .Append(Bounce(m_currentRoot, m_currentScaleInParameters, m_currentScaleOutParameters));

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>It is in the state at once, and seen to be when the sequence plays.</summary>
    Sequence Become(EComplexLevelProgressState state, float delay)
    {
        // CurrentState is ahead of the picture while a sequence waits. The older sequence is
        // killed before the new one is made, or it could still put its own state on the roots
        // later.
        CurrentState = state;
        Tweens.Kill(this);
        return new Sequence(this).AppendPause(delay).Append(() => Initialize(state));
    }

    /// <summary>
    /// The second scale has no reset because it goes on from where the first ended, for a done
    /// stage 0.6 to 1.3 and then back to 1.
    /// </summary>
    static Sequence Bounce(Node root, TweenScaleParameters scaleIn, TweenScaleParameters scaleOut) =>
        new Sequence().Append(root.DOScale(scaleIn, reset: true)).Append(root.DOScale(scaleOut));
}
