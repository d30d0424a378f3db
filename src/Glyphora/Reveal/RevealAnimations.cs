namespace Halvane;

/// <summary>A little clock for each code point of a text, which runs while that comes or goes.</summary>
sealed class RevealAnimations
{
    PooledBuffer<ClusterAnimation> animations;

    /// <summary>The code points whose clocks run, or have been stopped since the last pass.</summary>
    PooledBuffer<int> listed;
    double now;

    /// <summary>Without a duration it rests.</summary>
    record struct ClusterAnimation(double Start, float Duration, bool IsHiding, bool IsListed);

    public bool IsActive => listed.count > 0;
    public ReadOnlySpan<int> Codepoints => listed.Span;

    public bool IsRunning(int codepoint) => (uint)codepoint < (uint)animations.count && animations[codepoint].Duration > 0;
    public bool IsHiding(int codepoint) => IsRunning(codepoint) && animations[codepoint].IsHiding;

    /// <summary>From 0 for hidden to 1 for settled.</summary>
    public float Phase(int codepoint)
    {
        if (!IsRunning(codepoint)) return 1;
        var animation = animations[codepoint];
        var progress = (float)Math.Clamp((now - animation.Start) / animation.Duration, 0, 1);
        return animation.IsHiding ? 1 - progress : progress;
    }

    /// <summary>Moves all clocks to a time, and ends what is over by then or has left a text of that length.</summary>
    public void Advance(double time, int length)
    {
        now = time;
        for (var i = listed.count - 1; i >= 0; i--)
        {
            ref var animation = ref animations[listed[i]];
            if (listed[i] < length && animation.Duration > 0 && now - animation.Start < animation.Duration) continue;
            animation = default;
            listed.SwapRemoveAt(i);
        }
    }

    /// <summary>One that turns round goes back from where it is.</summary>
    public void Start(int codepoint, float duration, bool hiding)
    {
        while (animations.count <= codepoint) animations.Add(default);
        if (duration <= 0)
        {
            Stop(codepoint);
            return;
        }
        var done = !IsRunning(codepoint) ? 0 : hiding ? 1 - Phase(codepoint) : Phase(codepoint);
        if (!animations[codepoint].IsListed) listed.Add(codepoint);
        animations[codepoint] = new(now - done * duration, duration, hiding, IsListed: true);
    }

    public void Stop(int codepoint)
    {
        if (codepoint < animations.count) animations[codepoint].Duration = 0;
    }

    /// <summary>The text stands so much further on than it did.</summary>
    public void Move(int distance)
    {
        var running = new (int Codepoint, ClusterAnimation Animation)[listed.count];
        for (var i = 0; i < running.Length; i++)
        {
            ref var animation = ref animations[listed[i]];
            (running[i], animation) = ((listed[i] + distance, animation), default);
        }
        listed.FakeClear();
        foreach (var (codepoint, animation) in running)
        {
            if (codepoint < 0) continue;
            while (animations.count <= codepoint) animations.Add(default);
            animations[codepoint] = animation;
            listed.Add(codepoint);
        }
    }

    public void Reset()
    {
        animations.Return();
        listed.Return();
    }
}
