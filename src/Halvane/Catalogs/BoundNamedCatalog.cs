using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>
/// A catalog that serves the entries of an asset. While somebody listens to it, it listens to the asset, together with all others that
/// serve the same one. Subscriptions to the asset begin and end on the main thread.
/// </summary>
public abstract class BoundNamedCatalog<TEntry, TAsset> : INamedCatalog<TEntry> where TAsset : DataAsset, INamedCatalog<TEntry>
{
    static readonly SourceAudienceMap<TAsset, BoundNamedCatalog<TEntry, TAsset>> assetAudiences = new(asset => new AssetAudience(asset));

    // An event itself, so that texts can subscribe on several threads at once.
    event NamedCatalogChangedHandler<TEntry>? changed;
    SourceMembership<TAsset, BoundNamedCatalog<TEntry, TAsset>> assetMembership;
    Action? synchronize;
    bool observing;
    bool syncQueued;

    public event NamedCatalogChangedHandler<TEntry>? Changed
    {
        add
        {
            changed += value;
            if (observing || changed is null) return;
            if (MainThread.IsCurrent) Observe();
            else QueueSynchronization();
        }
        remove
        {
            changed -= value;
            if (changed is null && observing) QueueSynchronization();
        }
    }

    public bool TryGet(string? name, [MaybeNullWhen(false)] out TEntry entry)
    {
        if (LiveAsset is { } asset) return asset.TryGet(name, out entry);
        entry = default;
        return false;
    }

    public IEnumerable<TEntry> Enumerate() => LiveAsset?.Enumerate() ?? [];

    /// <summary>A destroyed asset is none: nothing is read from it, and nobody listens to it.</summary>
    TAsset? LiveAsset => ResolveAsset() is { } asset && EngineObject.Exists(asset) ? asset : null;

    /// <summary>The asset to serve. Whoever changes the answer calls <see cref="RebindResolvedAsset"/>.</summary>
    protected abstract TAsset? ResolveAsset();

    /// <summary>Listening is about to begin.</summary>
    protected virtual void OnFirstSubscriber() { }
    /// <summary>Listening has ended.</summary>
    protected virtual void OnLastSubscriberRemoved() { }

    protected void RaiseChanged(in NamedCatalogChange<TEntry> change) => changed?.Invoke(this, in change);

    /// <summary>Turns to the asset as it resolves now, and tells listeners that any name may lead elsewhere.</summary>
    protected void RebindResolvedAsset()
    {
        if (observing) assetAudiences.Rewire(ref assetMembership, LiveAsset, this);
        RaiseChanged(NamedCatalogChange<TEntry>.Reset);
    }

    void QueueSynchronization()
    {
        if (syncQueued) return;
        syncQueued = true;
        MainThread.Post(synchronize ??= Synchronize);
    }

    void Synchronize()
    {
        syncQueued = false;
        if (changed is not null) Observe();
        else StopObserving();
    }

    void Observe()
    {
        if (observing) return;
        observing = true;
        OnFirstSubscriber();
        assetAudiences.Rewire(ref assetMembership, LiveAsset, this);
    }

    void StopObserving()
    {
        if (!observing) return;
        observing = false;
        assetAudiences.Leave(ref assetMembership);
        OnLastSubscriberRemoved();
    }

    sealed class AssetAudience(TAsset asset) : SourceAudience<TAsset, BoundNamedCatalog<TEntry, TAsset>>(asset)
    {
        protected override void Attach() => Source.Changed += OnChanged;
        protected override void Detach() => Source.Changed -= OnChanged;

        void OnChanged(INamedCatalog<TEntry> catalog, in NamedCatalogChange<TEntry> change) =>
            Dispatch(static (BoundNamedCatalog<TEntry, TAsset> member, in NamedCatalogChange<TEntry> change) => member.RaiseChanged(in change), in change);
    }
}
