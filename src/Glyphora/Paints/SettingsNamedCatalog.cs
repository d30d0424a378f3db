using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>Serves the library that a member of the text settings names, whichever that is at the time.</summary>
public abstract class SettingsNamedCatalog<TEntry, TAsset> : BoundNamedCatalog<TEntry, TAsset> where TAsset : DataAsset, INamedCatalog<TEntry>
{
    private protected abstract StateMember SettingsMember { get; }

    protected override void OnFirstSubscriber() => GlyphoraSettings.Changed += OnSettingsChanged;
    protected override void OnLastSubscriberRemoved() => GlyphoraSettings.Changed -= OnSettingsChanged;

    void OnSettingsChanged(in StateChange change)
    {
        if (GlyphoraSettings.Affects(change, SettingsMember)) RebindResolvedAsset();
    }
}
