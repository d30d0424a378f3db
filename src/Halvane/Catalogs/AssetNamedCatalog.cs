/*
 * Rebinds the catalog whenever its chosen asset is changed or restored, and reports changes to
 * state listeners.
 */
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>Serves the entries of an asset that somebody chose.</summary>
public abstract partial class AssetNamedCatalog<TEntry, TAsset> : BoundNamedCatalog<TEntry, TAsset>, IStateChangeSource, IRestoredState
    where TAsset : DataAsset, INamedCatalog<TEntry>
{
    [StateProperty(nameof(ApplyAssetChange))]
    TAsset? asset;

    event StateChangedHandler? stateChanged;

    event StateChangedHandler? IStateChangeSource.Changed
    {
        add => stateChanged += value;
        remove => stateChanged -= value;
    }

    protected sealed override TAsset? ResolveAsset() => asset;

    /// <summary>
    /// Tells catalog listeners to reset, but raises no state event.
    /// </summary>
    void IRestoredState.OnRestored() => RebindResolvedAsset();

    /// <summary>
    /// Rebinding comes first, so when state listeners are told, an observed catalog already listens
    /// to the new asset.
    /// </summary>
    void ApplyAssetChange(StateMember member)
    {
        RebindResolvedAsset();
        stateChanged?.Invoke(this, new StateChange(member, StateChangeKind.Value, -1, -1));
    }
}
