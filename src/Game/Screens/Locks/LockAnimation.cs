/*
 * Plays one sequence on the lock's node: it grows, shrinks back and then makes its turns one by
 * one. IsPlaying is true from the call until the sequence is killed, and a press in between starts
 * nothing new. The sequence belongs to this component, which kills it when destroyed.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Screens;

/// <summary>A lock that was pressed swells and rattles: it is still shut.</summary>
public sealed class LockAnimation : Component
{
    [Wired] internal Node m_lockScaleRoot = null!;
    internal TweenScaleParameters m_scaleInParameters = new TweenScaleParameters { Scale = new(1.15f) }.Lasting(0.08f, TweenEase.OutQuad);
    internal TweenScaleParameters m_scaleOutParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.08f, TweenEase.InQuad);

    /// <summary>One after another.</summary>
    internal TweenRotationParameters[] m_rotationParameters = [Turn(12), Turn(-10), Turn(6), Turn(0)];

    public bool IsPlaying { get; private set; }

    /// <param name="endCallback">Called at once when the lock rattles already.</param>
    public void PlayLockedAnimation(Action? endCallback = null)
    {
        if (IsPlaying)
        {
            endCallback?.Invoke();
            return;
        }
        IsPlaying = true;
        // With the default values it lasts 2 × 0.08 + 4 × 0.07 = 0.44 seconds, and the last turn,
        // to 0 degrees, leaves the lock upright.
        var sequence = new Sequence(this).Append(m_lockScaleRoot.DOScale(m_scaleInParameters)).Append(m_lockScaleRoot.DOScale(m_scaleOutParameters));
        foreach (var rotation in m_rotationParameters) sequence.Append(m_lockScaleRoot.DORotate(rotation));
        // The flag is cleared on the kill, so a sequence that is cut short doesn't block the next
        // press.
        sequence.Append(() => endCallback?.Invoke()).OnKill(() => IsPlaying = false);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    static TweenRotationParameters Turn(float degrees) => new TweenRotationParameters { Rotation = new(0, 0, degrees) }.Lasting(0.07f, TweenEase.InOutSine);
}
