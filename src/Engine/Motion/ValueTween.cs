namespace Zarnock.Engine.Motion;

/// <summary>Brings one value of an object to another.</summary>
sealed class ValueTween<TTarget, TValue>(
    TTarget target, Func<TTarget, TValue> get, Action<TTarget, TValue> set, TValue end, float duration) : Tween(target, duration)
    where TTarget : notnull
{
    TValue m_start = default!;
    TValue m_end = end;

    private protected override void Begin()
    {
        m_start = get(target);
        if (IsRelative) m_end = Mix<TValue>.Add(m_start, m_end);
    }

    private protected override void Move(int round, double share, bool withCallbacks)
    {
        var t = Eased(share);
        if (LoopKind == LoopKind.Continue) t += round;
        // Adding a difference may miss the end by a rounding.
        set(target, t == 1 ? m_end : Mix<TValue>.Between(m_start, m_end, t));
    }

    private protected override void MoveBeforeStart() => set(target, m_start);
}
