/*
 * Builds engine tweens for nodes, rects, graphics and other parts of the UI out of parameter sets.
 * The usual path has three steps: set the default if asked, create the tween with its target and
 * duration, and pass it to Timed, which adds the delay and, through Eased, the ease. DOBlink and
 * DOAnchor join several tweens into a sequence instead. A reset acts at the call, not when the
 * tween starts: with a Delay of 0.5 the target already stands at its default for that half second.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Ui.Motion;

/// <summary>
/// Turns parameters and a target into a tween that starts by itself. <c>reset</c> first brings the target to the default of the parameters;
/// without <c>applyEase</c> the tween keeps the usual ease.
/// </summary>
public static class TweenExtensions
{
    extension(Node node)
    {
        public Tween DOMove(TweenMoveParameters p, bool applyEase = true, bool reset = false)
        {
            if (reset) node.Position = p.DefaultPosition;
            return node.MoveTo(p.TargetPosition, p.Duration).Timed(p, applyEase);
        }

        public Tween DOLocalMove(TweenMoveParameters p, bool applyEase = true, bool reset = false)
        {
            if (reset) node.LocalPosition = p.DefaultPosition;
            return node.LocalMoveTo(p.TargetPosition, p.Duration).Timed(p, applyEase);
        }

        public Tween DOPath(TweenMovePathParameters p, bool applyEase = true, bool reset = false)
        {
            if (reset) node.Position = p.DefaultPosition;
            return node.MoveAlong(p.Path, p.Duration, p.PathType).Timed(p, applyEase);
        }

        /// <summary>Over an arc from the default position to the target. Looking forward, the node turns its left side ahead.</summary>
        public Tween DOPath(TweenArchMovementParameters p, bool applyLookForward = false, bool applyEase = true, bool reset = false)
        {
            // Two points are the least: with one, the share below would be 0 / 0, and with none
            // there would be no path.
            var points = new Vector3[Math.Max(p.ArcResolution, 2)];
            for (var i = 0; i < points.Length; i++)
            {
                var share = i / (points.Length - 1f);
                // With 5 points the shares are 0, 0.25, 0.5, 0.75 and 1, and an ArcHeight of 2
                // lifts them by 0, about 1.41, 2, about 1.41 and 0 over the straight way.
                points[i] = Vector3.Lerp(p.DefaultPosition, p.TargetPosition, share) + Vector3.UnitY * (MathF.Sin(share * MathF.PI) * p.ArcHeight);
            }
            // Stands before LookBack, which takes the position at its call as the first point of
            // comparison; the other way round, the jump to the default would count as part of the
            // movement.
            if (reset) node.Position = p.DefaultPosition;
            var tween = node.MoveAlong(points, p.Duration, p.PathType).Timed(p, applyEase);
            return applyLookForward ? tween.OnUpdate(LookBack(node)) : tween;
        }

        public Tween DOScale(TweenScaleParameters p, bool applyEase = true, bool reset = false)
        {
            if (reset) node.LocalScale = p.DefaultScale;
            return node.ScaleTo(p.Scale, p.Duration).Timed(p, applyEase);
        }

        public Tween DOPunchScale(TweenPunchScaleParameters p, bool applyEase = true, bool reset = false)
        {
            if (reset) node.LocalScale = p.DefaultScale;
            return node.PunchScale(p.Scale, p.Duration, p.Vibrato, p.Elasticity).Timed(p, applyEase);
        }

        // These parameters hold no default, so there is no reset: whoever needs a fixed start sets
        // the rotation first, as TweenShakeRotationComponent does.
        public Tween DORotate(TweenRotationParameters p, bool applyEase = true) => node.RotateTo(p.Rotation, p.Duration, p.RotateMode).Timed(p, applyEase);

        public Tween DOLocalRotate(TweenRotationParameters p, bool applyEase = true) =>
            node.LocalRotateTo(p.Rotation, p.Duration, p.RotateMode).Timed(p, applyEase);

        public Tween DOShakeRotation(TweenRotationShakeParameters p, bool applyEase = true) =>
            node.ShakeRotation(p.Strength, p.Duration, p.Vibrato, p.Randomness, p.FadeOut).Timed(p, applyEase);
    }

    extension(UiRect rect)
    {
        public Tween DOAnchorPos(TweenAnchorMoveParameters p, bool applyEase = true, bool reset = false)
        {
            if (reset) rect.AnchoredPosition = p.DefaultPosition;
            return rect.MoveTo(p.TargetPosition, p.Duration).Timed(p, applyEase);
        }

        public Tween DOAnchorPosX(TweenAnchorMoveXParameters p, bool applyEase = true, bool reset = false)
        {
            if (reset) rect.AnchoredPosition = rect.AnchoredPosition with { X = p.DefaultPositionX };
            return rect.MoveXTo(p.TargetPositionX, p.Duration).Timed(p, applyEase);
        }

        public Tween DOSizeDelta(TweenSizeDeltaParameters p, bool applyEase = true, bool reset = false)
        {
            if (reset) rect.SizeDelta = p.DefaultSize;
            return rect.SizeTo(p.TargetSize, p.Duration).Timed(p, applyEase);
        }

        public Tween DOPivot(TweenPivotParameters p, bool applyEase = true) => rect.PivotTo(p.TargetPivot, p.Duration).Timed(p, applyEase);

        /// <summary>Both anchors together, after the delay.</summary>
        public Sequence DOAnchor(TweenAnchorParameters p) => new Sequence().AppendPause(p.Delay)
            .Append(rect.AnchorMinTo(p.AnchorMin, p.Duration).Eased(p))
            .Join(rect.AnchorMaxTo(p.AnchorMax, p.Duration).Eased(p));
    }

    // Texts are graphics too.
    extension(Graphic graphic)
    {
        public Tween DOColor(TweenColorParameters p, bool applyEase = true, bool reset = false) => graphic.DOColor(p, p.Color, applyEase, reset);

        // The colour given here takes the place of p.Color; times, ease and default still come
        // from p.
        public Tween DOColor(TweenColorParameters p, Color overrideColor, bool applyEase = true, bool reset = false)
        {
            if (reset) graphic.Color = p.DefaultColor;
            return graphic.ColorTo(overrideColor, p.Duration).Timed(p, applyEase);
        }

        // Only the first colour gets the reset. Both tweens are made at once, so a reset in the
        // second would overwrite the first's default before anything plays.
        public Sequence DOBlink(TweenBlinkParameters p, bool applyEase = true, bool reset = false) => new Sequence()
            .Append(graphic.DOColor(p.StartParameters, applyEase, reset))
            .Append(graphic.DOColor(p.EndParameters, applyEase));

        public Tween DOFade(TweenFadeParameters p, bool applyEase = true, bool reset = false)
        {
            if (reset) graphic.Color = graphic.Color.WithAlpha(p.DefaultAlpha);
            return graphic.FadeTo(p.Alpha, p.Duration).Timed(p, applyEase);
        }
    }

    extension(CanvasGroup group)
    {
        public Tween DOFade(TweenFadeParameters p, bool applyEase = true, bool reset = false)
        {
            if (reset) group.Alpha = p.DefaultAlpha;
            return group.FadeTo(p.Alpha, p.Duration).Timed(p, applyEase);
        }
    }

    extension(Slider slider)
    {
        public Tween DOValue(TweenSliderParameters p, bool applyEase = true, bool reset = false)
        {
            if (reset) slider.Value = p.StartValue;
            return slider.ValueTo(p.TargetValue, p.Duration).Timed(p, applyEase);
        }
    }

    extension(UILine line)
    {
        /// <summary>Draws the rest of the line, from where it is now.</summary>
        public Tween DOProgress(TweenFillUILineParameters p, bool applyEase = true, bool reset = false)
        {
            // Has to come first, as the next line reads EndRatio for its start at once: reset to
            // 0.2, it runs from 0.2 to 1.
            if (reset) line.EndRatio = p.DefaultProgress;
            return Tween.FromTo(line.EndRatio, 1f, p.Duration, v => line.EndRatio = v).SetTarget(line).Timed(p, applyEase);
        }
    }

    extension(LayoutGroup layout)
    {
        /// <summary>In whole units; the group is laid out anew with each.</summary>
        public Tween DOBottomPadding(TweenLayoutBottomPadding p, bool reset = false)
        {
            if (reset) layout.Padding = layout.Padding with { Bottom = p.DefaultValue };
            // The getter cuts off fractions, so a bottom padding of 7.8 counts as 7.
            return Tween.To(layout, static l => (int)l.Padding.Bottom, static (l, v) => l.Padding = l.Padding with { Bottom = v }, p.Value, p.Duration)
                .Timed(p).OnUpdate(() => Layout.Rebuild(layout.Rect));
        }
    }

    extension(LayoutElement element)
    {
        /// <summary>From the height that it has now.</summary>
        public Tween DOMinHeight(TweenMinHeightLayoutElement p, bool reset = false)
        {
            // Comes before the tween is made, because the height is read as a plain number at that
            // moment; a later change of MinHeight does not move the start.
            if (reset) element.MinHeight = p.DefaultValue;
            return Tween.FromTo(element.MinHeight, p.MinHeight, p.Duration, v => element.MinHeight = v).SetTarget(element).Timed(p);
        }
    }

    /// <summary>Runs from one number to another and tells each on the way.</summary>
    public static Tween DOUpdate(int startValue, int endValue, TweenCustomParameters p, Action<int>? onUpdate = null, bool applyEase = true) =>
        Tween.FromTo(startValue, endValue, p.Duration, onUpdate ?? (static _ => { })).Timed(p, applyEase);

    /// <summary>
    /// Without onUpdate an empty action stands in, and the tween is then only a stretch of time.
    /// </summary>
    public static Tween DOUpdate(float startValue, float endValue, TweenCustomParameters p, Action<float>? onUpdate = null, bool applyEase = true) =>
        Tween.FromTo(startValue, endValue, p.Duration, onUpdate ?? (static _ => { })).Timed(p, applyEase);

    /// <summary>Gives any tween the delay, and the ease, of parameters.</summary>
    public static T Timed<T>(this T tween, TweenParameters p, bool applyEase = true) where T : Tween
    {
        // The delay is set even without applyEase, which holds back the ease alone.
        tween.SetDelay(p.Delay);
        return applyEase ? tween.Eased(p) : tween;
    }

    /// <summary>
    /// UseCustomCurve is true in new parameters, so a TweenEase counts only once that is false;
    /// Lasting sets both. DOAnchor calls this directly, since its delay is already a pause ahead of
    /// both tweens and Timed would add it again.
    /// </summary>
    static T Eased<T>(this T tween, TweenParameters p) where T : Tween => p.UseCustomCurve ? tween.SetEase(p.Curve) : tween.SetEase(p.TweenEase);

    /// <summary>
    /// The action it gives keeps the last position between calls, so each tween needs one of its
    /// own.
    /// </summary>
    static Action LookBack(Node node)
    {
        var last = node.Position;
        return () =>
        {
            // Points from the new position to the old one. A step to the right by 1 gives (-1, 0)
            // and half a turn, which brings the left side ahead; a step up gives (0, -1) and -90
            // degrees.
            var back = last - node.Position;
            last = node.Position;
            // Without a step in X or Y there is no direction: Atan2(0, 0) is 0 and would set the
            // node upright, so it keeps its rotation instead.
            if (back.X != 0 || back.Y != 0) node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(back.Y, back.X));
        };
    }
}
