namespace Zarnock.Engine.Motion;

/// <summary>How a tween plays, set in a row as it is made: <c>node.ScaleTo(…).SetDelay(0.2f).SetId(this)</c>.</summary>
public static class TweenOptions
{
    public static T SetId<T>(this T tween, object? id) where T : Tween
    {
        tween.Id = id;
        return tween;
    }

    /// <summary>What the tween moves, where that is not clear from how it was made.</summary>
    public static T SetTarget<T>(this T tween, object? target) where T : Tween
    {
        tween.Target = target;
        return tween;
    }

    public static T SetDelay<T>(this T tween, float seconds) where T : Tween
    {
        CheckUnplaced(tween);
        tween.Delay = Math.Max(seconds, 0);
        return tween;
    }

    /// <summary>A sequence eases its whole timeline and is linear unless told otherwise; other tweens start with <c>OutQuad</c>.</summary>
    public static T SetEase<T>(this T tween, TweenEase ease) where T : Tween
    {
        (tween.Ease, tween.Curve) = (ease, null);
        return tween;
    }

    public static T SetEase<T>(this T tween, AnimationCurve curve) where T : Tween
    {
        tween.Curve = curve;
        return tween;
    }

    /// <summary>−1 is for ever.</summary>
    public static T SetLoops<T>(this T tween, int loops, LoopKind kind = LoopKind.Restart) where T : Tween
    {
        CheckUnplaced(tween);
        (tween.Loops, tween.LoopKind) = (loops == 0 ? 1 : loops, kind);
        return tween;
    }

    /// <summary>The end value is meant as a way to go from where the tween starts.</summary>
    public static T SetRelative<T>(this T tween, bool relative = true) where T : Tween
    {
        tween.IsRelative = relative;
        return tween;
    }

    /// <summary>Lives on after its end, to be rewound and restarted until somebody kills it.</summary>
    public static T SetReusable<T>(this T tween, bool reusable = true) where T : Tween
    {
        tween.IsReusable = reusable;
        return tween;
    }

    /// <summary>Goes on while the game's time is slowed or stopped.</summary>
    public static T SetUnscaled<T>(this T tween, bool unscaled = true) where T : Tween
    {
        tween.IgnoresTimeScale = unscaled;
        return tween;
    }

    /// <summary>Called once, after the delay, before the tween reads where things are.</summary>
    public static T OnStart<T>(this T tween, Action action) where T : Tween
    {
        tween.Started += action;
        return tween;
    }

    public static T OnUpdate<T>(this T tween, Action action) where T : Tween
    {
        tween.Updated += action;
        return tween;
    }

    /// <summary>Called when the tween reaches its end, but not when it is killed before.</summary>
    public static T OnComplete<T>(this T tween, Action action) where T : Tween
    {
        tween.Completed += action;
        return tween;
    }

    /// <summary>Called once when the tween is over, whether it was killed or has ended: the place to clean up.</summary>
    public static T OnKill<T>(this T tween, Action action) where T : Tween
    {
        tween.Killed += action;
        return tween;
    }

    static void CheckUnplaced(Tween tween)
    {
        if (tween.Sequence is not null) throw new InvalidOperationException("A step's times can't change once it has its place in a sequence.");
    }
}
