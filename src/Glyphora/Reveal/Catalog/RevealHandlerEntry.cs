namespace Halvane;

/// <summary>How text comes and goes, under a name that its tag chooses.</summary>
[StateSource]
public sealed partial class RevealHandlerEntry
{
    /// <summary>Without one, the entry serves ranges that name none.</summary>
    [StateProperty] string? name;
    [StateProperty(nameof(ApplyHandlerSwap), Owned = true), StateLink, TypeSelector] RevealHandler? handler;

    /// <summary>Without one, the other plays backwards.</summary>
    [StateProperty(nameof(ApplyHandlerSwap), Owned = true), StateLink, TypeSelector] RevealHandler? hideHandler;

    /// <summary>How many catalogs listen.</summary>
    int observers;

    /// <summary>To have no name is to be called "", also for those who ask whether a change concerns them.</summary>
    internal static string? NameOf(RevealHandlerEntry? entry) => entry is null ? null : entry.name ?? "";

    internal RevealHandler? HandlerFor(bool hiding) => hiding ? hideHandler ?? handler : handler;

    /// <summary>A catalog listens from now on, and so hears of changes inside the handlers.</summary>
    internal void OnObserved()
    {
        if (observers++ > 0) return;
        ((IStateLinkGraph)this).RetainStateLinks();
        (handler as CompositeRevealHandler)?.EnsureChildBinding();
        (hideHandler as CompositeRevealHandler)?.EnsureChildBinding();
    }

    internal void OnUnobserved()
    {
        if (--observers > 0) return;
        ((IStateLinkGraph)this).ReleaseStateLinks();
        (handler as CompositeRevealHandler)?.ReleaseChildBinding();
        (hideHandler as CompositeRevealHandler)?.ReleaseChildBinding();
    }

    void ApplyHandlerSwap(StateMember member, RevealHandler? previous, RevealHandler? current)
    {
        if (observers > 0)
        {
            (previous as CompositeRevealHandler)?.ReleaseChildBinding();
            (current as CompositeRevealHandler)?.EnsureChildBinding();
        }
        PublishStateChange(member);
    }
}
