/*
 * Drops an atlas's whole content when its storage is lost, an upload fails or a change breaks off.
 * BeginFrame and the recovery methods choose whether the published texture may stay, then hand
 * over to InvalidateAllContent, which empties the books and tells listeners to ask again. A
 * texture that stays is held in the deferred retirement fields until
 * CommitPresentationAfterPublication publishes its successor, or null.
 */
namespace Halvane;

// What can't be trusted any more is dropped as a whole, and whoever needs tiles asks again.
public abstract partial class GpuAtlas<TEntry>
{
    /// <summary>Grows with every loss.</summary>
    uint recoveryVersion;

    /// <summary>Looks, before texts ask for tiles, whether everything sent so far has arrived and is still there.</summary>
    public void BeginFrame()
    {
        if (StorageLost || gpuUploadTarget is { State: GpuUploadTargetState.Stale })
        {
            InvalidateAllContent(graphicsDeviceLost: true, preservePublished: false);
            return;
        }
        if (!gpuUploadTickets.TryAudit(out var error, out _))
        {
            RecoverAfterFailedTicket(error);
            return;
        }
        if (deferredRetirementTexture is { IsCreated: false } || deferredRetirementTarget is { State: not GpuUploadTargetState.Active })
        {
            InvalidateAllContent(graphicsDeviceLost: true, preservePublished: false);
            return;
        }
        // AllocateTile sets this again; only a frame that placed no tile reclaims and compacts at
        // its commit.
        allocatedThisFrame = false;
    }

    /// <summary>Drops everything after a change to the atlas broke off half-way. What is on the screen stays there where that is possible.</summary>
    public void RecoverAfterFailedMutation()
    {
        // Must come first: InvalidateAllContent keeps only a texture that is already deferred.
        PreservePublishedStorageForRecovery();
        InvalidateAllContent(graphicsDeviceLost: false, preservePublished: true);
    }

    public void RecoverAfterFailedMutation(Exception mutationFailure)
    {
        ArgumentNullException.ThrowIfNull(mutationFailure);
        Recover(mutationFailure, "Atlas mutation and recovery both failed.", RecoverAfterFailedMutation);
    }

    void RecoverAfterFailedTicket(GpuUploadError error)
    {
        lastGpuUploadError = error;
        var failure = new InvalidOperationException($"[{Label}] GPU upload ticket failed ({GpuUpload.Describe(error)}).");
        Recover(failure, "GPU ticket failure and recovery both failed.",
            () => InvalidateAllContent(GpuUploadDelivery.IsGraphicsRecovery(error), preservePublished: false));
        // The content is dropped by now, so even when this throws the atlas is left empty, not
        // half valid.
        if (GpuUploadDelivery.IsTerminal(error)) throw failure;
    }

    void RecoverAfterFlushFailure(FlushTransaction transaction, Exception failure) => Recover(failure, "GPU upload and recovery both failed.", () =>
    {
        // Another loss has already emptied the atlas since this number was taken; a second pass
        // would drop what was placed after it.
        if (transaction.recoveryVersion != recoveryVersion) return;
        // With old texture A on the screen and its replacement B being filled, a failed write can
        // only have spoilt B, so A stays.
        var showsOlder = deferredRetirementTexture is not null && deferredRetirementTexture != atlasTexture;
        var preserves = showsOlder || !transaction.atlasWriteMayHaveStarted;
        if (preserves && !showsOlder) PreservePublishedStorageForRecovery();
        InvalidateAllContent(transaction.graphicsStorageLost, preserves);
    });

    /// <summary>
    /// Returns normally when the recovery works, leaving the caller to rethrow the failure; if it
    /// throws too, both travel in one exception.
    /// </summary>
    void Recover(Exception failure, string message, Action recovery)
    {
        try
        {
            recovery();
        }
        catch (Exception e)
        {
            throw new AggregateException($"[{Label}] {message}", failure, e);
        }
    }

    void PreservePublishedStorageForRecovery()
    {
        // An open ticket may still write into this texture, so it is then not kept.
        if (gpuUploadTickets.Count == 0 && atlasTexture is not null && atlasTexture == publishedAtlasTexture)
            DeferTextureRetirement(atlasTexture, gpuUploadTarget);
    }

    void InvalidateAllContent(bool graphicsDeviceLost, bool preservePublished)
    {
        recoveryVersion++;
        var keepsPublished = !graphicsDeviceLost && preservePublished && deferredRetirementTexture is { IsCreated: true }
            && !(deferredRetirementTexture == atlasTexture && gpuUploadTickets.Count > 0)
            && deferredRetirementTarget is null or { State: GpuUploadTargetState.Active };
        // The deferred fields own this texture now; clearing these keeps it from being retired
        // twice.
        if (deferredRetirementTexture == atlasTexture) (atlasTexture, gpuUploadTarget) = (null, null);
        try
        {
            RetireTexture(atlasTexture, gpuUploadTarget);
        }
        finally
        {
            (atlasTexture, gpuUploadTarget) = (null, null);
            ClearAtlasState();
            // Set after ClearAtlasState, which resets it.
            publicationRequiresPresentationCommit = keepsPublished;
            if (!keepsPublished) Publish(null);
            InvokeSafely(AnyAtlasContentLost, static lost => lost(), nameof(AnyAtlasContentLost));
        }
    }

    void ClearAtlasState()
    {
        gpuUploadTickets.Clear();
        // Runs before ResetIndexState, which empties the entries.
        foreach (var (_, entry) in entries) OnEntryDropped(entry);
        ResetIndexState();
        // These slots point at pages that are gone; freeing them at the next commit would index an
        // empty list.
        deferredTileRetirements.Clear();
        publicationRequiresPresentationCommit = false;
        OnAtlasStateCleared();
        ReturnPendingTileBuffers();
        // No Release here, since the entries that held these references no longer exist.
        batchProtected.Clear();
        ceilingOverflowLogged = false;
    }

    public virtual void Dispose()
    {
        RetireTexture(atlasTexture, gpuUploadTarget);
        (atlasTexture, gpuUploadTarget, publishedAtlasTexture) = (null, null, null);
        // Listeners let go of the texture before the deferred one is retired.
        InvokeSafely(AtlasTextureChanged, static changed => changed(null), nameof(AtlasTextureChanged));
        CompleteDeferredTextureRetirement();
        ClearAtlasState();
        liveInstances.Remove(this);
    }
}
