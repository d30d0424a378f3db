using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens;

/// <summary>Plays the clip with which something on the menu loses its lock, and tells when it is over.</summary>
public sealed class EventUnlockAnimation : Component
{
    public const string UnlockState = "UnlockAnimation";
    const string Trigger = "play_unlock", LockedState = "Locked";

    [Wired] internal Animator m_animator = null!;

    Action? m_endCallback;

    /// <summary>An animator for the node of this component, which waits with that clip.</summary>
    public Animator CreateAnimator(Action<Sequence> unlock) => m_animator = new(new StateGraph()
        .Add(LockedState)
        .Add(UnlockState, new Clip(UnlockState, (_, clip) =>
        {
            unlock(clip);
            clip.Append(OnAnimationEnded);
        }))
        .Connect(LockedState, UnlockState, When.Trigger(Trigger))) { Enabled = false };

    public void PlayAnimation(Action? endCallback)
    {
        m_endCallback = endCallback;
        m_animator.Rebind();
        m_animator.SetTrigger(Trigger);
    }

    /// <summary>Shows the end of a state at once, and tells nobody.</summary>
    public void CompleteAnimation(string state = UnlockState)
    {
        m_endCallback = null;
        if (!m_animator.Node.ActiveInHierarchy) return;
        m_animator.Enabled = true;
        m_animator.Play(state, 1);
        m_animator.Advance(0);
    }

    public void SetAnimatorTime(float share) => m_animator.Seek(share);

    public void SetAnimatorEnabled(bool isEnabled) => m_animator.Enabled = isEnabled;

    protected override void OnDestroyed() => m_endCallback = null;

    void OnAnimationEnded()
    {
        var callback = m_endCallback;
        m_endCallback = null;
        callback?.Invoke();
    }
}
