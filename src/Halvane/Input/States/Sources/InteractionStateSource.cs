namespace Halvane;

/// <summary>A rule that raises or clears some states of one host.</summary>
[StateHierarchy, TypeMenuSuffix("StateSource", "Source")]
public abstract partial class InteractionStateSource : IRestoredState
{
    /// <summary>A source that is skipped leaves the set as it is.</summary>
    [StateProperty(nameof(Invalidate))] bool disabled;

    [field: NonSerialized]
    public IInteractionStateHost? Host { get; private set; }

    public void Bind(IInteractionStateHost? host)
    {
        if (host == Host) return;
        if (Host is not null) OnUnbound();
        Host = host;
        if (host is not null) OnBound();
    }

    public void Run(ref InteractionStateSet set, in InteractionSignals signals)
    {
        if (!disabled) Contribute(ref set, in signals);
    }

    protected void Invalidate() => Host?.InvalidateStates();

    /// <summary>What was read from the members when the source was bound is read again.</summary>
    void IRestoredState.OnRestored()
    {
        if (Host is null) return;
        OnUnbound();
        OnBound();
        Invalidate();
    }

    protected abstract void Contribute(ref InteractionStateSet set, in InteractionSignals signals);

    protected virtual void OnBound() { }
    protected virtual void OnUnbound() { }
}
