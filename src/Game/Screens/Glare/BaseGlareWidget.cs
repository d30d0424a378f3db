using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;

namespace Zarnock.Game.Screens;

/// <summary>A light that sweeps across something now and then, to draw the eye.</summary>
public abstract class BaseGlareWidget : UiComponent
{
    internal float m_moveDuration = 0.35f, m_startMoveDelay = 3, m_moveInterval = 2;
    internal TweenEase m_moveEase = TweenEase.Linear;
    /// <summary>Shines also for players who are to see no glares.</summary>
    internal bool m_forceShow;
    /// <summary>Starts only once the first frame has laid everything out.</summary>
    internal bool m_delayedStart;
    internal bool m_playFromStart = true, m_isLooping = true;

    Sequence? m_moveSequence, m_startSequence;

    [Inject] RemoteABGroupConfig RemoteABGroupConfig { get; set; } = null!;

    public void PlayOneShot()
    {
        Node.ActiveSelf = true;
        ResetToDefaults();
        StartAnimation();
    }

    /// <summary>Sweeps now.</summary>
    public void ResetAnimation()
    {
        Stop();
        StartMoving();
    }

    public void StartAnimation()
    {
        Stop();
        Park();
        m_startSequence = new Sequence(this).AppendPause(m_startMoveDelay).Append(StartMoving);
    }

    public void Stop()
    {
        m_moveSequence?.Kill();
        m_startSequence?.Kill();
    }

    /// <summary>Out of sight until the first sweep.</summary>
    protected abstract void Park();

    protected abstract void ResetToDefaults();

    protected abstract Tween Move(float duration);

    protected override void OnStart()
    {
        if (!RemoteABGroupConfig.ButtonsGlareEnabled && !m_forceShow) Node.ActiveSelf = false;
        else if (!m_playFromStart) return;
        else if (m_delayedStart) StartAfterFrame().Forget();
        else StartAnimation();
    }

    protected override void OnDestroyed() => Stop();

    async Task StartAfterFrame()
    {
        await Wait.EndOfFrame(DestroyToken);
        StartAnimation();
    }

    void StartMoving()
    {
        m_moveSequence?.Kill();
        ResetToDefaults();
        m_moveSequence = new Sequence(this).Append(Move(m_moveDuration).SetEase(m_moveEase)).Append(ResetToDefaults).AppendPause(m_moveInterval);
        if (m_isLooping) m_moveSequence.SetLoops(-1);
    }
}
