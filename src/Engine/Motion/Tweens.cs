using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Motion;

/// <summary>All tweens that play, steps of sequences included, and ways to stop them by what they belong to or move.</summary>
public static class Tweens
{
    static readonly List<Tween> s_tweens = [];
    static GameHost? s_host;

    public static bool IsPlaying(object idOrTarget)
    {
        foreach (var tween in s_tweens)
            if (!tween.IsOver && !tween.IsComplete && Matches(tween, idOrTarget)) return true;
        return false;
    }

    /// <summary>Stops every tween with this id or target. The sequence around a stopped step plays on.</summary>
    public static void Kill(object idOrTarget, bool complete = false) =>
        ForEach(idOrTarget, complete ? static t => t.Kill(complete: true) : static t => t.Kill());

    /// <summary>Jumps to the end of every tween with this id or target.</summary>
    public static void Complete(object idOrTarget, bool withCallbacks = true) =>
        ForEach(idOrTarget, withCallbacks ? static t => t.Complete() : static t => t.Complete(withCallbacks: false));

    public static void Pause(object idOrTarget) => ForEach(idOrTarget, static t => t.Pause());

    public static void Resume(object idOrTarget) => ForEach(idOrTarget, static t => t.Resume());

    internal static void Add(Tween tween) => Playing.Add(tween);

    /// <summary>Seconds until one moves something, or the given most.</summary>
    internal static double UntilNext(double most)
    {
        foreach (var tween in s_tweens)
            if (tween.Sequence is null) most = Math.Min(most, tween.UntilMove);
        return most;
    }

    /// <summary>Leaves the tweens that <paramref name="make"/> makes to somebody who moves them by hand.</summary>
    internal static void Withhold(Action make)
    {
        var count = Playing.Count;
        make();
        s_tweens.RemoveRange(count, s_tweens.Count - count);
    }

    static List<Tween> Playing
    {
        get
        {
            if (s_host == GameHost.Current) return s_tweens;
            s_host = GameHost.Current;
            s_host.Loop.Tweens.Add(Update);
            s_host.Ended.Add(s_tweens.Clear);
            return s_tweens;
        }
    }

    static void Update()
    {
        // Tweens that begin meanwhile have their first update in the next frame.
        var count = s_tweens.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = s_tweens[i];
            if (tween.Sequence is not null) continue;
            try
            {
                tween.Update();
            }
            catch (Exception e)
            {
                Log.Exception(e, tween.Target);
                tween.End();
            }
        }
        s_tweens.RemoveAll(static t => t.IsOver);
    }

    static void ForEach(object key, Action<Tween> action)
    {
        // Tweens that the callbacks begin are new and not meant.
        var count = s_tweens.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = s_tweens[i];
            if (!tween.IsOver && Matches(tween, key) && !IsInside(tween, key)) action(tween);
        }
    }

    /// <summary>A step of a sequence that is meant too goes the way of its sequence.</summary>
    static bool IsInside(Tween tween, object key)
    {
        for (var around = tween.Sequence; around is not null; around = around.Sequence)
            if (Matches(around, key)) return true;
        return false;
    }

    static bool Matches(Tween tween, object key) => IsSame(tween.Id, key) || IsSame(tween.Target, key);

    static bool IsSame(object? a, object b) => a is not null && (a == Owner(b) || a is string or ValueType && a.Equals(b));

    /// <summary>A rectangle stands for its node: one may be moved, the other asked for.</summary>
    internal static object? Owner(object? value) => value is UiRect rect ? rect.Node : value;
}
