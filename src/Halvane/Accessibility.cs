namespace Halvane;

/// <summary>What the player needs of every screen. For the main thread.</summary>
public static class Accessibility
{
    const int MaxPasses = 32;

    static bool changing;
    static bool prefersReducedMotion;
    static ulong revision;

    // The revision whose appliers are running, the one whose announcement an applier held back, and one that came up during an announcement.
    static ulong applyingRevision;
    static ulong deferredRevision;
    static ulong pendingRevision;
    static bool announcing;

    /// <summary>Raised once a change is in effect everywhere.</summary>
    public static event Action? PrefersReducedMotionChanged;

    /// <summary>Raised before a change; throwing prevents it.</summary>
    internal static event Action? PrefersReducedMotionChanging;

    /// <summary>Raised to put a change into effect. Who needs longer holds the announcement back: <see cref="DeferReducedMotionChanged"/>.</summary>
    internal static event Action<ulong>? PrefersReducedMotionApplying;

    /// <summary>Skip or shorten whatever moves for the sake of moving.</summary>
    public static bool PrefersReducedMotion
    {
        get => prefersReducedMotion;
        set
        {
            if (value == prefersReducedMotion || changing) return;
            changing = true;
            try
            {
                PrefersReducedMotionChanging?.Invoke();
            }
            finally
            {
                changing = false;
            }
            prefersReducedMotion = value;
            var current = ++revision;
            var failure = new FirstFailure();
            Apply(current, ref failure);
            // Who changed it again meanwhile has announced that.
            if (IsCurrentReducedMotionRevision(current) && deferredRevision != current) Announce(current, ref failure);
            failure.Throw();
        }
    }

    /// <summary>Called while a change is applied: it is announced only when <see cref="CompleteReducedMotionChange"/> is called for it.</summary>
    internal static void DeferReducedMotionChanged(ulong revision)
    {
        if (revision != applyingRevision || !IsCurrentReducedMotionRevision(revision))
            throw new InvalidOperationException("Only the current reduced-motion application can be deferred.");
        deferredRevision = revision;
    }

    /// <summary>Announces a change that was held back, unless another one came after it.</summary>
    internal static void CompleteReducedMotionChange(ulong revision)
    {
        if (revision != deferredRevision || !IsCurrentReducedMotionRevision(revision)) return;
        deferredRevision = 0;
        if (revision == applyingRevision) return;
        var failure = new FirstFailure();
        Announce(revision, ref failure);
        failure.Throw();
    }

    internal static bool IsCurrentReducedMotionRevision(ulong revision) => revision == Accessibility.revision;

    static void Apply(ulong current, ref FirstFailure failure)
    {
        var outer = applyingRevision;
        applyingRevision = current;
        deferredRevision = 0;
        foreach (var applier in Delegate.EnumerateInvocationList(PrefersReducedMotionApplying))
        {
            try
            {
                applier(current);
            }
            catch (Exception exception)
            {
                failure.Add(exception);
            }
        }
        applyingRevision = outer;
    }

    /// <summary>A listener may change the preference again: then the others hear of that change, in another pass.</summary>
    static void Announce(ulong announced, ref FirstFailure failure)
    {
        if (announcing)
        {
            pendingRevision = announced;
            return;
        }
        announcing = true;
        for (var pass = 0; announced != 0 && IsCurrentReducedMotionRevision(announced); pass++)
        {
            pendingRevision = 0;
            if (pass == MaxPasses)
            {
                failure.Add(new InvalidOperationException("Reduced-motion listeners produced an endless reentrant change cycle."));
                break;
            }
            Notify(announced, ref failure);
            announced = pendingRevision;
        }
        announcing = false;
    }

    static void Notify(ulong announced, ref FirstFailure failure)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(PrefersReducedMotionChanged))
        {
            if (!IsCurrentReducedMotionRevision(announced)) return;
            try
            {
                listener();
            }
            catch (Exception exception)
            {
                failure.Add(exception);
            }
        }
    }
}
