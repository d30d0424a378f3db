/*
 * Plays the change from the locked pill to the card of the tasks. NeedPlayUnlockAnimation tells
 * whether it is still due, Reset puts the lock and both groups back to their first look, and
 * PlayUnlockAnimation marks it as played and returns the sequence. In that sequence the lock
 * opens, hops and falls while its group fades. Then the callback runs, and the card and a spark
 * pop up together.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>Once in a player's life: the lock springs open and falls away, and the card of the tasks grows in its place.</summary>
public sealed class DailyTaskUnlockAnimation : Component
{
    [Wired] internal Node m_scaleRoot = null!;
    [Wired] internal Image m_lockerIcon = null!;
    [Wired] internal CanvasGroup m_lockedGroup = null!, m_sparkGroup = null!;
    [Wired] internal ParticleSystem m_flash = null!;
    internal float m_startDelay = 1;

    Vector2? m_startLockerPosition;

    [Inject] DailyTaskProvider Provider { get; set; } = null!;
    [Inject] DailyTaskStorageModel StorageModel { get; set; } = null!;

    public bool NeedPlayUnlockAnimation() => !StorageModel.Data.UnLockedAnimationPlayed && Provider.IsDailyTaskEnabledAndUnlocked;

    public void Reset()
    {
        // The position is remembered at the first Reset, so that call has to come before the lock
        // has been moved; later calls return it there.
        m_lockerIcon.Rect.AnchoredPosition = m_startLockerPosition ??= m_lockerIcon.Rect.AnchoredPosition;
        (m_lockerIcon.Sprite, m_lockerIcon.Node.LocalRotation, m_lockedGroup.Alpha, m_sparkGroup.Alpha) = (Resources.Load<Sprite>("lock"), Quaternion.Identity, 1, 0);
    }

    /// <param name="unlockCallback">Puts the card in place of the lock.</param>
    public Tween PlayUnlockAnimation(Action unlockCallback)
    {
        // Before anything moves: one that is cut short is not shown again.
        StorageModel.Data.UnLockedAnimationPlayed = true;
        StorageModel.Save();

        // Made small before the pause, so the card already has its reduced size when the callback
        // brings it in and the pop can grow it from there.
        m_scaleRoot.LocalScale = new(0.85f);
        // Both moves count from the place the lock has when the sequence is built: up by 20, then
        // to 130 below it, a fall of 150.
        var (locker, start) = (m_lockerIcon.Rect, m_lockerIcon.Rect.AnchoredPosition);
        return new Sequence()
            .AppendPause(m_startDelay)
            .Append(() =>
            {
                m_lockerIcon.Sprite = Resources.Load<Sprite>("lock-open");
                m_flash.Play();
            })
            .Append(locker.MoveTo(start + new Vector2(0, 20), 0.18f).SetEase(TweenEase.OutQuad))
            .Append(locker.MoveTo(start + new Vector2(-24, -130), 0.35f).SetEase(TweenEase.InQuad))
            .Join(locker.Node.LocalRotateTo(new(0, 0, 30), 0.35f))
            .Join(m_lockedGroup.FadeTo(0, 0.35f).SetEase(TweenEase.InQuad))
            .Append(unlockCallback)
            .Append(m_scaleRoot.DOScale(Kit.PopIn()))
            .Join(PopSpark());
    }

    /// <summary>What the tasks bring shows itself for a moment.</summary>
    Tween PopSpark()
    {
        // Scale and alpha are set in a step of the sequence, so the spark stays hidden until its
        // turn. It swells to 1.25, settles at 1 and fades while growing to 1.6, 0.8 seconds in
        // all.
        var spark = m_sparkGroup.Node;
        return new Sequence()
            .Append(() => (spark.LocalScale, m_sparkGroup.Alpha) = (Vector3.Zero, 1))
            .Append(spark.ScaleTo(1.25f, 0.3f).SetEase(TweenEase.OutBack))
            .Append(spark.ScaleTo(1, 0.15f))
            .Append(m_sparkGroup.FadeTo(0, 0.35f))
            .Join(spark.ScaleTo(1.6f, 0.35f));
    }
}
