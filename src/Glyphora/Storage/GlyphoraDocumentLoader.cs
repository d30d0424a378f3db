using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>Fills a text with a document, and anew whenever the text, the source or a setting of the source changes.</summary>
public sealed partial class GlyphoraDocumentLoader : Component
{
    /// <summary>Null takes the text on the same node or below it.</summary>
    [StateProperty(nameof(ReloadIfLive))] GlyphoraBase? text;

    [StateProperty(nameof(ReloadIfLive), Owned = true), StateLink(nameof(OnSourceChanged))] DocumentSource? source;

    IDisposable? pending;

    /// <summary>The text has its document.</summary>
    public event Action<Rope>? Loaded;

    /// <summary>A download goes on. It counts as going on when it failed, until the next load.</summary>
    public bool IsLoading => pending is not null;

    /// <summary>Loads the document again. Without a source the text keeps what it has.</summary>
    public void Reload()
    {
        Cancel();
        if (source is null || source.IsEmpty) return;
        if (!Exists(text)) throw new InvalidOperationException($"{nameof(GlyphoraDocumentLoader)} on '{Name}' has no text to load into.");
        // Whoever got the document at once may have begun to load another.
        pending = source.Load(text.ScanProfile, Deliver) ?? pending;
    }

    public void Cancel()
    {
        pending?.Dispose();
        pending = null;
    }

    protected override void OnEnabled()
    {
        ((IStateLinkGraph)this).RetainStateLinks();
        if (!Exists(text) && Node.FindBelow<GlyphoraBase>(inactive: true) is { } found) Text = found;
        else ReloadIfLive();
    }

    protected override void OnDisabled()
    {
        Cancel();
        ((IStateLinkGraph)this).ReleaseStateLinks();
    }

    void Deliver(Rope document)
    {
        pending = null;
        text!.SetDocument(document, takeOwnership: true);
        Loaded?.Invoke(document);
    }

    void OnSourceChanged(IStateChangeSource changed, in StateChange change) => ReloadIfLive();

    void ReloadIfLive()
    {
        if (!IsActiveAndEnabled) return;
        try
        {
            Reload();
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
        }
    }
}
