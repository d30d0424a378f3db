namespace Halvane;

/// <summary>
/// Kept with one text, makes something of the ranges of some of its modifiers and of where they are seen: anew after each commit that may have
/// changed either. It listens to the text only while it has modifiers.
/// </summary>
public abstract class RangeService<TModifier> : IDisposable where TModifier : BaseModifier
{
    readonly List<TModifier> registrations = [];

    /// <summary>They keep their places until the next rebuild, in case they come back.</summary>
    readonly HashSet<TModifier> retired = [];
    bool subscribed, isFollowing, rebuildQueued;

    private protected readonly GlyphoraBase owner;
    private protected bool disposed;

    private protected RangeService(GlyphoraBase owner)
    {
        this.owner = owner;
        owner.Deinitializing += OnHostDeinitialized;
    }

    /// <summary>May be called on the thread that parses the text.</summary>
    public void Register(TModifier modifier)
    {
        ArgumentNullException.ThrowIfNull(modifier);
        ObjectDisposedException.ThrowIf(disposed, this);
        if (!registrations.Contains(modifier)) registrations.Add(modifier);
        else if (!retired.Remove(modifier)) return;
        rebuildQueued = true;
        if (subscribed) return;
        subscribed = true;
        owner.Committed += OnCommitted;
        RangeGeometryIndex.For(owner).Retain(exactGlyphs: false);
    }

    public void Unregister(TModifier? modifier)
    {
        if (modifier is not null && registrations.Contains(modifier)) rebuildQueued |= retired.Add(modifier);
    }

    public void MarkRangesDirty() => rebuildQueued = true;

    public void RebuildNow()
    {
        if (disposed) return;
        rebuildQueued = false;
        if (retired.Count > 0) registrations.RemoveAll(retired.Contains);
        retired.Clear();
        if (registrations.Count > 0 != isFollowing) Follow(isFollowing = !isFollowing);
        Rebuild(registrations);
        if (registrations.Count > 0 || !subscribed) return;
        subscribed = false;
        owner.Committed -= OnCommitted;
        if (owner.TryGetAttachment<RangeGeometryIndex>(out var geometry)) geometry.Release(exactGlyphs: false);
    }

    public void Dispose()
    {
        owner.Deinitializing -= OnHostDeinitialized;
        OnHostDeinitialized();
        disposed = true;
    }

    /// <summary>Listeners may make the list longer or shorter meanwhile.</summary>
    private protected abstract void Rebuild(List<TModifier> modifiers);

    /// <summary>Begins or stops to listen to whatever else of the text matters.</summary>
    private protected abstract void Follow(bool on);

    private protected int StyleOrderOf(TModifier modifier) => owner.AttributeParser?.GetModifierRegistrationOrder(modifier) ?? -1;

    private protected virtual void OnHostDeinitialized()
    {
        registrations.Clear();
        RebuildNow();
    }

    void OnCommitted(GlyphoraCommitChanges changes)
    {
        if (rebuildQueued || (changes & GlyphoraCommitChanges.GlyphGeometry) != 0) RebuildNow();
    }
}
