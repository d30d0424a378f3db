/*
 * Makes the parameter objects for tweens of board pieces. Each method stores a start and an end
 * value and sets the timing through Lasting. Nothing moves until a caller passes the result to a
 * tween.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>The movements of what lies on a board, each in one line: from where, to where, how long.</summary>
static class TweenSets
{
    public static TweenScaleParameters Scale(float from, float to, float duration, TweenEase ease = TweenEase.OutQuad) =>
        new TweenScaleParameters { DefaultScale = new(from), Scale = new(to) }.Lasting(duration, ease);

    /// <summary>
    /// The delay comes on top of the duration: with a duration of 0.3 s and a delay of 0.1 s the
    /// fade ends after 0.4 s.
    /// </summary>
    public static TweenFadeParameters Fade(float from, float to, float duration, float delay = 0) =>
        new TweenFadeParameters { DefaultAlpha = from, Alpha = to }.Lasting(duration, TweenEase.OutQuad, delay);

    public static TweenColorParameters Tint(Color from, Color to, float duration) =>
        new TweenColorParameters { DefaultColor = from, Color = to }.Lasting(duration, TweenEase.OutQuad);

    /// <summary>
    /// The start is kept as DefaultPosition, so a caller can read it back later to reset a piece.
    /// </summary>
    public static TweenAnchorMoveParameters Move(Vector2 from, Vector2 to, float duration, TweenEase ease = TweenEase.OutQuad) =>
        new TweenAnchorMoveParameters { DefaultPosition = from, TargetPosition = to }.Lasting(duration, ease);

    /// <summary>Straight up or down.</summary>
    public static TweenAnchorMoveParameters MoveY(float from, float to, float duration, TweenEase ease = TweenEase.OutQuad) =>
        Move(new(0, from), new(0, to), duration, ease);
}
