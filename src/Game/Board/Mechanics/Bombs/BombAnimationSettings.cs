/*
 * Holds the default sizes, colours, durations and easings of the bomb animations, one class for
 * each change of state. Nothing is played here: code that animates a look reads these values and
 * orders the steps. Where one motion has several steps on the same part, a step mostly starts from
 * the value at which the one before ended, so changing one end means changing the other too. The
 * init setters let an instance be created with other values, after which it stays fixed.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using static Zarnock.Game.Board.TweenSets;

namespace Zarnock.Game.Board;

/// <summary>
/// Colours shared by the looks and their animations, so that a tween starts or ends on the colour
/// with which the look was built.
/// </summary>
static class BombColors
{
    /// <summary>How much of a frame's colour lies over its cell.</summary>
    public const float FrameAlpha = 0.13f;

    public static readonly Color Body = Kit.Ink, Alert = Kit.Coral, DeepAlert = Color.Hex("A93B31"), Defused = Kit.Teal;
    /// <summary>
    /// The frame carries its faintness in its alpha; at full alpha it would cover the cell.
    /// </summary>
    public static readonly Color Frame = Kit.Coral.WithAlpha(FrameAlpha);
}

/// <summary>A look without a counter appears.</summary>
public sealed class BombShowAnimationSettings
{
    /// <summary>
    /// OutBack shoots a little past full size before it settles, which gives the bomb its pop.
    /// </summary>
    public TweenScaleParameters AlarmShowScaleParameters { get; init; } = Scale(0, 1, 0.22f, TweenEase.OutBack);
    public TweenScaleParameters FrameShowScaleParameters { get; init; } = Scale(0.8f, 1, 0.22f);
    /// <summary>
    /// Ends at the frame's own faint alpha and not at 1.
    /// </summary>
    public TweenFadeParameters FrameShowFadeParameters { get; init; } = Fade(0, BombColors.FrameAlpha, 0.22f);
}

/// <summary>The circle swells, and the bomb that takes its place settles.</summary>
public sealed class FirstStateToInactiveStateAnimationSettings
{
    /// <summary>
    /// The swelling takes 0.14 and the settling 0.16, together 0.3 when played one after the other.
    /// </summary>
    public TweenScaleParameters AlarmScaleUpParameters { get; init; } = Scale(1, 2, 0.14f, TweenEase.InQuad);
    public TweenScaleParameters InnerCircleScaleUpParameters { get; init; } = Scale(1, 2, 0.14f, TweenEase.InQuad);
    public TweenScaleParameters ShadowScaleUpParameters { get; init; } = Scale(1, 1.8f, 0.14f, TweenEase.InQuad);
    /// <summary>
    /// The frame grows by only 6 percent, since it already fills nearly the whole cell.
    /// </summary>
    public TweenScaleParameters FrameScaleUpParameters { get; init; } = Scale(1, 1.06f, 0.14f, TweenEase.InQuad);
    /// <summary>
    /// Starts at 1.2 and not at the 2 reached above, because the settling belongs to the look that
    /// replaces the circle.
    /// </summary>
    public TweenScaleParameters AlarmScaleDownParameters { get; init; } = Scale(1.2f, 1, 0.16f);
    public TweenScaleParameters InnerCircleScaleDownParameters { get; init; } = Scale(1.2f, 1, 0.16f);
    public TweenScaleParameters ShadowScaleDownParameters { get; init; } = Scale(1.2f, 1, 0.16f);
    /// <summary>
    /// Picks up at the 1.06 where the frame's swelling ends, so the frame does not jump between the
    /// looks.
    /// </summary>
    public TweenScaleParameters FrameScaleDownParameters { get; init; } = Scale(1.06f, 1, 0.16f);
}

/// <summary>The counting bomb drops onto the waiting one.</summary>
public sealed class BombActivateAnimationSettings
{
    public float ActivateDelay { get; init; } = 0.03f;
    /// <summary>
    /// Shrinks from double size to normal, which reads as a fall onto the cell.
    /// </summary>
    public TweenScaleParameters AlarmScaleParameters { get; init; } = Scale(2, 1, 0.3f, TweenEase.OutBack);
    public TweenScaleParameters AlarmTextScaleParameters { get; init; } = Scale(0, 1, 0.3f, TweenEase.OutBack);
    /// <summary>
    /// Half as long as the fall, so the bomb is fully opaque before it lands.
    /// </summary>
    public TweenFadeParameters AlarmFadeParameters { get; init; } = Fade(0, 1, 0.15f);
    public TweenScaleParameters FrameScaleParameters { get; init; } = Scale(1.3f, 1, 0.3f);
    public TweenFadeParameters FrameFadeParameters { get; init; } = Fade(0, BombColors.FrameAlpha, 0.3f);
}

/// <summary>A slow heartbeat: up, and down again.</summary>
public sealed class BombAlertAnimationSettings
{
    /// <summary>
    /// One beat lasts 0.35 + 0.65 = 1, with the fall nearly twice as long as the rise.
    /// </summary>
    const float Up = 0.35f, Down = 0.65f;

    /// <summary>
    /// The shadow, circle, outline and counter lie inside the body, so their scales multiply with
    /// the body's: at the peak the shadow stands at 1.12 × 1.1 = 1.232 and the counter at 1.12 ×
    /// 1.08 = 1.2096.
    /// </summary>
    public TweenScaleParameters AlarmShadowScaleParameters { get; init; } = Scale(1, 1.1f, Up);
    public TweenScaleParameters AlarmRootScaleParameters { get; init; } = Scale(1, 1.12f, Up);
    public TweenScaleParameters InnerCircleScaleParameters { get; init; } = Scale(1, 1.04f, Up);
    public TweenColorParameters InnerCircleColorParameters { get; init; } = Tint(BombColors.Body, BombColors.Alert, Up);
    public TweenScaleParameters InnerOutlineScaleParameters { get; init; } = Scale(1, 1.02f, Up);
    public TweenColorParameters InnerOutlineColorParameters { get; init; } = Tint(BombColors.Body, BombColors.DeepAlert, Up);
    /// <summary>
    /// White to white: the number keeps its colour while the circle beneath it turns red, and only
    /// its size pulses.
    /// </summary>
    public TweenColorParameters CounterColorParameters { get; init; } = Tint(Color.White, Color.White, Up);
    public TweenScaleParameters CounterScaleParameters { get; init; } = Scale(1, 1.08f, Up);

    public TweenScaleParameters AlarmShadowScaleParametersDown { get; init; } = Rest();
    public TweenScaleParameters AlarmRootScaleParametersDown { get; init; } = Rest();
    public TweenScaleParameters InnerCircleScaleParametersDown { get; init; } = Rest();
    /// <summary>
    /// Unlike the sizes, the colour does not return on the way down: it goes on from the coral to
    /// the deeper red, so the bomb stays red between beats.
    /// </summary>
    public TweenColorParameters InnerCircleColorParametersDown { get; init; } = Tint(BombColors.Alert, BombColors.DeepAlert, Down);
    public TweenScaleParameters InnerOutlineScaleParametersDown { get; init; } = Rest();
    public TweenColorParameters InnerOutlineColorParametersDown { get; init; } = Tint(BombColors.DeepAlert, BombColors.DeepAlert, Down);
    public TweenColorParameters CounterColorParametersDown { get; init; } = Tint(Color.White, Color.White, Down);
    public TweenScaleParameters CounterScaleParametersDown { get; init; } = Rest();

    /// <summary>
    /// Brings a part back to the scale of 1 that EndAlert's resting state also stands for, with an
    /// easing that is slow at both ends.
    /// </summary>
    static TweenScaleParameters Rest() => Scale(1, 1, Down, TweenEase.InOutQuad);
}

/// <summary>A defused bomb ducks, and comes up as a tick.</summary>
public class InactiveBombResolveAnimationSettings
{
    /// <summary>
    /// The duck to 0.6 and the rise from 0.6 join without a jump and last 0.1 + 0.28 = 0.38.
    /// </summary>
    public TweenScaleParameters AlarmScaleDownParameters { get; init; } = Scale(1, 0.6f, 0.1f, TweenEase.InQuad);
    public TweenScaleParameters AlarmScaleUpParameters { get; init; } = Scale(0.6f, 1, 0.28f, TweenEase.OutBack);
    public TweenScaleParameters InnerCircleScaleParameters { get; init; } = Scale(1, 1.25f, 0.2f);
    /// <summary>
    /// The colour turns within 0.15, well before the rise is over.
    /// </summary>
    public TweenColorParameters InnerColorParameters { get; init; } = Tint(BombColors.Body, BombColors.Defused, 0.15f);
    /// <summary>
    /// Has the length and easing of the body's rise, so that the tick and the body land together
    /// when started together.
    /// </summary>
    public TweenScaleParameters DoneScaleParameters { get; init; } = Scale(0, 1, 0.28f, TweenEase.OutBack);
}

/// <summary>
/// Adds the parts that only a counting bomb has. The counter must go because the tick takes its
/// place in the middle of the ball.
/// </summary>
public sealed class ActiveBombResolveAnimationSettings : InactiveBombResolveAnimationSettings
{
    /// <summary>
    /// As long as the body's duck, so the number has vanished when the ball turns upwards again.
    /// </summary>
    public TweenScaleParameters CounterScaleDownParameters { get; init; } = Scale(1, 0, 0.1f, TweenEase.InQuad);
    public TweenColorParameters InnerOutlineColorParameters { get; init; } = Tint(BombColors.Body, BombColors.Defused, 0.15f);
}

/// <summary>
/// Takes a bomb back from the defused colours to a counting one. The circle and the outline have
/// two targets each, ink for a calm bomb and red for one that warns, and both start from the same
/// teal.
/// </summary>
public sealed class ReviveBombAnimationSettings
{
    /// <summary>The popup is still on its way out.</summary>
    public float AnimationStartDelay { get; init; } = 0.2f;
    public float ChangeTextDelay { get; init; } = 0.05f;

    public TweenScaleParameters AlarmScaleParameters { get; init; } = Scale(1.5f, 1, 0.35f, TweenEase.OutBack);
    public TweenScaleParameters AlarmTextScaleParameters { get; init; } = Scale(0.5f, 1, 0.35f, TweenEase.OutBack);
    public TweenScaleParameters FrameScaleParameters { get; init; } = Scale(1.3f, 1, 0.35f);
    public TweenFadeParameters FrameFadeParameters { get; init; } = Fade(0, BombColors.FrameAlpha, 0.05f);
    /// <summary>
    /// The start is teal with alpha 0, so the frame's hue and its faint alpha arrive together.
    /// </summary>
    public TweenColorParameters FrameColorParameters { get; init; } = Tint(BombColors.Defused.WithAlpha(0), BombColors.Frame, 0.4f);
    public TweenColorParameters InnerCircleColorParameters { get; init; } = Tint(BombColors.Defused, BombColors.Body, 0.4f);
    public TweenColorParameters InnerCircleAlertColorParameters { get; init; } = Tint(BombColors.Defused, BombColors.Alert, 0.4f);
    public TweenColorParameters InnerOutlineColorParameters { get; init; } = Tint(BombColors.Defused, BombColors.Body, 0.4f);
    public TweenColorParameters InnerOutlineAlertColorParameters { get; init; } = Tint(BombColors.Defused, BombColors.DeepAlert, 0.4f);
}

/// <summary>The bomb hops as a booster gives it moves, and their number rises above it.</summary>
public sealed class PreBoosterBombAnimationSettings
{
    /// <summary>
    /// Up in 0.2 and down in 0.25; size and height use the same times, and each second half starts
    /// at the 1.35 and 12 where the first ends.
    /// </summary>
    public TweenScaleParameters BombScaleInParameters { get; init; } = Scale(1, 1.35f, 0.2f);
    public TweenAnchorMoveParameters BombPosInParameters { get; init; } = MoveY(0, 12, 0.2f);
    public TweenScaleParameters BombScaleOutParameters { get; init; } = Scale(1.35f, 1, 0.25f, TweenEase.OutBack);
    public TweenAnchorMoveParameters BombPosOutParameters { get; init; } = MoveY(12, 0, 0.25f);
    /// <summary>
    /// The number has three stages of 0.2, 0.45 and 0.25, together 0.9, in which it pops up,
    /// lingers and leaves.
    /// </summary>
    public TweenScaleParameters TextScaleParameters1 { get; init; } = Scale(0.4f, 1.2f, 0.2f);
    public TweenScaleParameters TextScaleParameters2 { get; init; } = Scale(1.2f, 1, 0.45f);
    public TweenScaleParameters TextScaleParameters3 { get; init; } = Scale(1, 0.8f, 0.25f);
    /// <summary>
    /// It climbs 62 in the first stage, only 8 in the second, while it is to be read, and 24 in the
    /// last.
    /// </summary>
    public TweenAnchorMoveParameters TextPosParameters1 { get; init; } = MoveY(30, 92, 0.2f);
    public TweenAnchorMoveParameters TextPosParameters2 { get; init; } = MoveY(92, 100, 0.45f);
    public TweenAnchorMoveParameters TextPosParameters3 { get; init; } = MoveY(100, 124, 0.25f, TweenEase.InQuad);
    public TweenFadeParameters TextFadeInParameters { get; init; } = Fade(0, 1, 0.2f);
    /// <summary>
    /// Started when the fade-in ends, the delay of 0.45 spans the middle stage, and the number
    /// fades during the last one, from 0.65 to 0.9.
    /// </summary>
    public TweenFadeParameters TextFadeParameters { get; init; } = Fade(1, 0, 0.25f, delay: 0.45f);
}

public sealed class BombMarkerSpawnAnimationSettings
{
    public TweenScaleParameters AlarmScaleParameters { get; init; } = Scale(0, 1, 0.3f, TweenEase.OutBack);
    public TweenScaleParameters InnerCircleScaleParameters { get; init; } = Scale(0.5f, 1, 0.3f);
    /// <summary>
    /// The ring grows to twice its size while it fades, and lasts 0.5 against the marker's 0.3, so
    /// it is still spreading when the marker has settled.
    /// </summary>
    public TweenScaleParameters RingScaleParameters { get; init; } = Scale(0.5f, 2, 0.5f);
    public TweenFadeParameters RingFadeParameters { get; init; } = Fade(0.6f, 0, 0.5f);
}
