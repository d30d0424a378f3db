namespace Halvane;

/// <summary>A rule that raises or clears some states of one host.</summary>
[StateHierarchy, TypeMenuSuffix("StateSource", "Source")]
public abstract partial class InteractionStateSource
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

    protected abstract void Contribute(ref InteractionStateSet set, in InteractionSignals signals);

    protected virtual void OnBound() { }
    protected virtual void OnUnbound() { }
}
