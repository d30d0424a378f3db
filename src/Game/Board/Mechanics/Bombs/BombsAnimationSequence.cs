/*
 * Builds the tween sequences for the alert, revive and resolve movements, for both the bomb on its
 * cell and its marker on the scroll bar. The class keeps no state: the caller passes the look, the
 * settings and an id. The methods do not stop earlier tweens, so callers do that first, and they
 * later end a sequence by killing its id. The resolve of the active look extends the general
 * Resolve with its counter and outline.
 */
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>What a bomb and its marker do alike. Killing the id ends each of them.</summary>
public static class BombsAnimationSequence
{
    public static void PlayAlertSequence(BombAlertAnimationSettings settings, ActiveBombViewContext look, object id)
    {
        // The first swell runs once with a reset. Its completion starts an endless loop of down
        // and up, in which each half goes on from the other. The loop is a new sequence and needs
        // the id as well, since only a kill ends it.
        Up(reset: true).SetId(id).OnComplete(() => new Sequence(id).Append(Down()).Append(Up(reset: false)).SetLoops(-1));

        Sequence Up(bool reset) => new Sequence()
            .Join(look.AlarmShadowSource.Node.DOScale(settings.AlarmShadowScaleParameters, reset: reset))
            .Join(look.AlarmRoot.Node.DOScale(settings.AlarmRootScaleParameters, reset: reset))
            .Join(look.InnerCircleSource.Node.DOScale(settings.InnerCircleScaleParameters, reset: reset))
            .Join(look.InnerCircleOutlineSource.Node.DOScale(settings.InnerOutlineScaleParameters, reset: reset))
            .Join(look.CounterSource.Node.DOScale(settings.CounterScaleParameters, reset: reset))
            .Join(look.InnerCircleSource.DOColor(settings.InnerCircleColorParameters))
            .Join(look.CounterSource.DOColor(settings.CounterColorParameters))
            .Join(look.InnerCircleOutlineSource.DOColor(settings.InnerOutlineColorParameters));

        Sequence Down() => new Sequence()
            .Join(look.AlarmShadowSource.Node.DOScale(settings.AlarmShadowScaleParametersDown))
            .Join(look.AlarmRoot.Node.DOScale(settings.AlarmRootScaleParametersDown))
            .Join(look.InnerCircleSource.Node.DOScale(settings.InnerCircleScaleParametersDown))
            .Join(look.InnerCircleOutlineSource.Node.DOScale(settings.InnerOutlineScaleParametersDown))
            .Join(look.CounterSource.Node.DOScale(settings.CounterScaleParametersDown))
            .Join(look.InnerCircleSource.DOColor(settings.InnerCircleColorParametersDown))
            .Join(look.CounterSource.DOColor(settings.CounterColorParametersDown))
            .Join(look.InnerCircleOutlineSource.DOColor(settings.InnerOutlineColorParametersDown));
    }

    /// <param name="toAlert">Even with its new moves the bomb warns.</param>
    public static void PlayReviveSequence(ReviveBombAnimationSettings settings, ActiveBombViewContext look, BombAlertAnimationSettings alertSettings,
        bool toAlert, Func<int> getCounter, object id, Action? callback)
    {
        // Set before the delay, so the frame does not wait in the colour left by an earlier
        // movement.
        look.FrameSource.Color = settings.FrameColorParameters.DefaultColor;
        // Two sequences run at once: this one scales, the other changes number and colours. With a
        // start delay of 0.5 and a text delay of 0.2, the second begins its work at 0.7.
        new Sequence(id).AppendPause(settings.AnimationStartDelay)
            .Append(look.AlarmRoot.Node.DOScale(settings.AlarmScaleParameters, reset: true))
            .Join(look.CounterSource.Node.DOScale(settings.AlarmTextScaleParameters, reset: true))
            .Join(look.FrameSource.Node.DOScale(settings.FrameScaleParameters, reset: true))
            .Join(look.FrameSource.DOFade(settings.FrameFadeParameters, reset: true));

        var colors = new Sequence(id).AppendPause(settings.AnimationStartDelay + settings.ChangeTextDelay)
            .Append(() =>
            {
                // The count is read at this moment and not when the sequence is built, so a change
                // during the delay is shown.
                look.SetCounter(getCounter());
                look.InnerCircleSource.Color = settings.InnerCircleColorParameters.DefaultColor;
                look.InnerCircleOutlineSource.Color = settings.InnerOutlineColorParameters.DefaultColor;
            })
            .Append(look.InnerCircleSource.DOColor(toAlert ? settings.InnerCircleAlertColorParameters : settings.InnerCircleColorParameters))
            .Join(look.InnerCircleOutlineSource.DOColor(toAlert ? settings.InnerOutlineAlertColorParameters : settings.InnerOutlineColorParameters))
            .Join(look.FrameSource.DOColor(settings.FrameColorParameters));
        // Joins the colour tweens appended last, and so runs along with them. The counter takes
        // its colour from the alert settings; without an alert it is not tinted here.
        if (toAlert) colors.Join(look.CounterSource.DOColor(settings.InnerOutlineAlertColorParameters, alertSettings.CounterColorParameters.DefaultColor));
        // The callback hangs on the colour sequence alone and does not wait for the scaling.
        colors.OnComplete(() => callback?.Invoke());
    }

    /// <summary>
    /// The outline joins the last step of Resolve, the rise with the tick. The counter shrinks from
    /// time 0 and is switched off when the duck ends: with a duck of 0.2 seconds, at 0.2, just as
    /// the tick appears.
    /// </summary>
    public static void PlayActiveBombResolveAnimation(ActiveBombResolveAnimationSettings settings, ActiveBombViewContext look, object id, Action? callback) =>
        Resolve(settings, look, id, callback)
            .Join(look.InnerCircleOutlineSource.DOColor(settings.InnerOutlineColorParameters))
            .Insert(0, look.CounterSource.Node.DOScale(settings.CounterScaleDownParameters, reset: true))
            .Insert(settings.AlarmScaleDownParameters.Duration, () => look.CounterSource.Node.ActiveSelf = false);

    /// <summary>Any look ducks, and comes up as a tick.</summary>
    internal static Sequence Resolve(InactiveBombResolveAnimationSettings settings, InactiveBombViewContext look, object id, Action? callback) => new Sequence(id)
        .Append(look.AlarmRoot.Node.DOScale(settings.AlarmScaleDownParameters, reset: true))
        .Append(() => look.DoneIconSource.Node.ActiveSelf = true)
        .Append(look.AlarmRoot.Node.DOScale(settings.AlarmScaleUpParameters))
        .Join(look.DoneIconSource.Node.DOScale(settings.DoneScaleParameters, reset: true))
        .Join(look.InnerCircleSource.Node.DOScale(settings.InnerCircleScaleParameters, reset: true))
        .Join(look.InnerCircleSource.DOColor(settings.InnerColorParameters))
        .OnComplete(() => callback?.Invoke());
}
