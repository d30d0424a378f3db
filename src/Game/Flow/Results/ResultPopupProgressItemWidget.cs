/*
 * Base for an item that shows what a level added to some total. The caller sets LevelData, calls
 * Prepare, and then plays the show, progress and hide animations in that order, as
 * ResultPopupProgressWidget does. Subclasses decide whether the item appears, how much was added
 * and what stood there before, and can react to arrivals through OnFlyStepCompleted and
 * OnFlyEnded.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Flow;

/// <summary>One thing that a won level brings forward. What was won flies from a "+3" beside it into its total.</summary>
public abstract class ResultPopupProgressItemWidget : UiComponent
{
    /// <summary>Slide in and out together: what flies is between them.</summary>
    [Wired] internal UiRect m_moveRootBack = null!, m_moveRootFront = null!;
    [Wired] internal ResultPopupProgressFlyWidget m_progressFlyItemsWidget = null!;
    [Wired] internal Node m_itemFlyPoint = null!;
    [Wired] internal Glyphora m_currentCounterText = null!;
    /// <summary>Swell while something arrives.</summary>
    internal Node[] m_boundsRoot = [];
    internal TweenScaleParameters m_bounceScaleInParameters = new TweenScaleParameters { Scale = new(1.08f) }.Lasting(0.12f, TweenEase.OutQuad);
    internal TweenScaleParameters m_bounceScaleOutParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.2f, TweenEase.OutBack);

    public BaseLevelData? LevelData { get; set; }

    protected bool IsDebug { get; private set; }

    public abstract bool CanShow();

    public abstract int GetAddedCount();

    /// <summary>Shows how things stood before the level, which is counted by now.</summary>
    protected abstract void InternalPrepare();

    public virtual void Prepare(Vector2 startPosition, bool isDebug)
    {
        Node.ActiveSelf = CanShow();
        // An item with nothing to show stays inactive and unprepared, so its animations must not
        // be played; ResultPopupProgressWidget leaves it out by asking CanShow again.
        if (!Node.ActiveSelf) return;
        IsDebug = isDebug;
        m_progressFlyItemsWidget.UpdateCounter(GetAddedCount());
        m_progressFlyItemsWidget.Prepare();
        m_moveRootBack.AnchoredPosition = m_moveRootFront.AnchoredPosition = startPosition;
        InternalPrepare();
    }

    /// <summary>
    /// The counter joins the slide, so it starts after the same delay and then waits its own
    /// m_showDelay.
    /// </summary>
    public virtual Sequence PlayShowAnimation(float delay, TweenAnchorMoveParameters parameters) =>
        Slide(delay, parameters).Join(m_progressFlyItemsWidget.ShowAnimation());

    public virtual Sequence PlayHideAnimation(float delay, TweenAnchorMoveParameters parameters) => Slide(delay, parameters);

    public virtual Sequence PlayProgressAnimation(float delay)
    {
        var sequence = new Sequence(this).AppendPause(delay)
            .Append(m_progressFlyItemsWidget.TransferAnimation(m_itemFlyPoint, OnFlyStepCompleted));
        // Joined to the flight, so the swelling starts as the pictures set off, not when the first
        // arrives.
        foreach (var root in m_boundsRoot) sequence.Join(root.DOScale(m_bounceScaleInParameters));
        // Appended, so it waits for the last picture to land. The shrinking below joins this point
        // and begins as soon as the hook has run.
        sequence.Append(OnFlyEnded);
        foreach (var root in m_boundsRoot) sequence.Join(root.DOScale(m_bounceScaleOutParameters));
        return sequence;
    }

    protected virtual void OnFlyStepCompleted() { }

    protected virtual void OnFlyEnded() { }

    /// <summary>
    /// A subclass can call this from OnFlyStepCompleted to give each arrival its own bounce.
    /// </summary>
    protected virtual void PlayStepCompletedBounceAnimation()
    {
        foreach (var root in m_boundsRoot)
        {
            // By default a bounce lasts 0.12 + 0.2 = 0.32 seconds while pictures land 0.1 apart,
            // so the one before is often still running and has to go first.
            Tweens.Kill(root);
            new Sequence(root)
                .Append(root.DOScale(m_bounceScaleInParameters))
                .Append(root.DOScale(m_bounceScaleOutParameters))
                .Append(() => root.LocalScale = Vector3.One);
        }
    }

    protected override void OnDestroyed()
    {
        // The step bounces are owned by the roots, so killing what belongs to this component would
        // not reach them.
        foreach (var root in m_boundsRoot) Tweens.Kill(root);
        Tweens.Kill(this);
    }

    /// <summary>
    /// Both halves get the same parameters and start together, which keeps them aligned around what
    /// flies between them.
    /// </summary>
    Sequence Slide(float delay, TweenAnchorMoveParameters parameters) => new Sequence(this).AppendPause(delay)
        .Append(m_moveRootBack.DOAnchorPos(parameters))
        .Join(m_moveRootFront.DOAnchorPos(parameters));
}
