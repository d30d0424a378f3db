/*
 * Makes new tween settings at each call, so users share no instance. Swelling to 1.15 and back
 * takes 0.16 + 0.22 = 0.38 seconds; the ring grows to 1.8 while it fades from 0.7, both within 0.5
 * seconds.
 */
using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play.Hints;

/// <summary>How hint buttons swell, and send out a ring.</summary>
static class HintMotion
{
    public static TweenScaleParameters ScaleIn() =>
        new TweenScaleParameters { Scale = new(1.15f), DefaultScale = Vector3.One }.Lasting(0.16f, TweenEase.OutQuad);

    public static TweenScaleParameters ScaleOut() => new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.22f, TweenEase.InOutQuad);

    public static TweenScaleParameters WaveScale() =>
        new TweenScaleParameters { Scale = new(1.8f), DefaultScale = Vector3.One }.Lasting(0.5f, TweenEase.OutQuad);

    public static TweenFadeParameters WaveFade() => new TweenFadeParameters { DefaultAlpha = 0.7f }.Lasting(0.5f, TweenEase.InQuad);
}
