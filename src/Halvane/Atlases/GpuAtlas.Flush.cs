namespace Halvane;

// Once a frame everything new goes to the graphics card.
public abstract partial class GpuAtlas<TEntry>
{
    const int GpuUploadTicketCapacity = 256;

    readonly GpuUploadTickets gpuUploadTickets = new(GpuUploadTicketCapacity);
    GpuUploadError registrationError;
    ulong registrationEpoch;
    int gpuUploadBatches, uploadedRegions, flushYields;
    long uploadedBytes;
    GpuUploadError? lastGpuUploadError;

    /// <summary>What is known of a flush while it runs.</summary>
    protected struct FlushTransaction
    {
        internal bool atlasWriteMayHaveStarted, graphicsStorageLost;
        internal GpuUploadError failure;
        /// <summary>A flush is cleaned up after once, whoever does it.</summary>
        internal uint recoveryVersion;
    }

    public enum DeliveryPreparation : byte
    {
        Ready,
        /// <summary>Not yet: another try may do.</summary>
        Preparing,
        Unsupported,
    }

    public readonly record struct Stats(string? Label, int UploadBatches, int UploadedRegions, long UploadedBytes, int FlushYields, GpuUploadError? LastUploadError);

    public Stats GetStats() => new(Label, gpuUploadBatches, uploadedRegions, uploadedBytes, flushYields, lastGpuUploadError);

    public void ResetStats() => (gpuUploadBatches, uploadedRegions, uploadedBytes, flushYields, lastGpuUploadError) = (0, 0, 0, 0, null);

    /// <summary>
    /// Uploads the new tiles. False means that they wait for a later frame, or had to be given up, which <see cref="AnyAtlasContentLost"/> tells.
    /// </summary>
    /// <exception cref="InvalidOperationException">Uploads into this atlas don't work. Its tiles are gone.</exception>
    public bool FlushPending()
    {
        if (!(config.PixelTiles ? pendingTiles.Count > 0 : HasConsumerPendingWork)) return true;
        var transaction = new FlushTransaction { recoveryVersion = recoveryVersion };
        try
        {
            if (StorageLost || !MaterializeAtlasCapacity() || !EnsureGpuUploadTarget())
            {
                flushYields++;
                return false;
            }
            if (!(config.PixelTiles ? FlushTilePixels(ref transaction) : FlushPendingWork(ref transaction))) return RejectPendingFlush(transaction);
            PublishCommittedTexture();
            return true;
        }
        catch (Exception failure)
        {
            RecoverAfterFlushFailure(transaction, failure);
            throw;
        }
    }

    /// <summary>Sends a source of tiles to the atlas's texture.</summary>
    protected bool TryDeliverUploads<TItems>(ref TItems items, ref FlushTransaction transaction) where TItems : IGpuUploadItems
    {
        GpuUploadDelivery.Report report = default;
        try
        {
            if (GpuUploadDelivery.TryDeliver(gpuUploadTarget!, gpuUploadTickets, ref items, ref report, out var error)) return true;
            lastGpuUploadError = transaction.failure = error;
            transaction.graphicsStorageLost |= GpuUploadDelivery.IsGraphicsRecovery(error);
            return false;
        }
        finally
        {
            gpuUploadBatches += report.batches;
            uploadedRegions += report.regions;
            uploadedBytes += report.bytes;
            flushYields += report.drains;
            transaction.atlasWriteMayHaveStarted |= report.contentMayHaveChanged;
        }
    }

    /// <summary>Whether uploads into this atlas can work, and if not, why.</summary>
    public DeliveryPreparation PrepareDelivery(out string? reason)
    {
        reason = null;
        if (!GpuUpload.Supports(StorageFormat, GpuUploadDimension.Texture2DArray))
        {
            reason = $"GpuUpload does not support {StorageFormat} Texture2DArray";
            return DeliveryPreparation.Unsupported;
        }
        if (registrationError != GpuUploadError.None)
        {
            reason = "GpuUpload target registration failed: " + GpuUpload.Describe(registrationError);
            return GpuUploadDelivery.IsTerminal(registrationError) ? DeliveryPreparation.Unsupported : DeliveryPreparation.Preparing;
        }
        var description = GpuUploadResourceDescription.ForTexture2DArray(GpuUpload.MapFormat(StorageFormat), PageResolution, PageResolution, 1, TileMipCount);
        if (GpuUpload.TryQuerySupport(description, GpuUploadAspect.Color, out var info, out var error) && info.Supported) return DeliveryPreparation.Ready;
        if (error == GpuUploadError.None) error = GpuUploadError.UnsupportedFormat;
        var isTerminal = GpuUploadDelivery.IsTerminal(error);
        reason = isTerminal ? "GpuUpload delivery failed: " + GpuUpload.Describe(error) : $"GpuUpload delivery retry is pending: {error}";
        return isTerminal ? DeliveryPreparation.Unsupported : DeliveryPreparation.Preparing;
    }

    bool FlushTilePixels(ref FlushTransaction transaction)
    {
        var items = new TileUploads(this);
        if (!TryDeliverUploads(ref items, ref transaction)) return false;
        ReturnPendingTileBuffers();
        return true;
    }

    /// <summary>Makes the texture known to the uploads. False when that has to wait.</summary>
    bool EnsureGpuUploadTarget()
    {
        if (atlasTexture is null) return false;
        // Nobody else asks for the device's number while nothing is registered.
        if (registrationError != GpuUploadError.None) GpuUpload.Pump();
        if (registrationEpoch == GpuUpload.Info.GraphicsDeviceEpoch)
        {
            if (GpuUploadDelivery.IsTerminal(registrationError)) throw RegistrationFailure();
            if (GpuUploadDelivery.IsGraphicsRecovery(registrationError)) return false;
        }
        if (gpuUploadTarget is { State: GpuUploadTargetState.Active }) return true;
        gpuUploadTarget?.Close();
        var isRegistered = GpuUpload.TryRegister(atlasTexture, out gpuUploadTarget, out registrationError);
        registrationEpoch = GpuUpload.Info.GraphicsDeviceEpoch;
        if (isRegistered) return true;
        lastGpuUploadError = registrationError;
        return GpuUploadDelivery.IsTerminal(registrationError) ? throw RegistrationFailure() : false;

        InvalidOperationException RegistrationFailure() =>
            new($"[{Label}] GPU upload target registration failed ({GpuUpload.Describe(registrationError)}).");
    }

    /// <summary>Nothing was written: the tiles stay queued. Else nobody knows what the texture holds.</summary>
    bool RejectPendingFlush(in FlushTransaction transaction)
    {
        var error = transaction.failure == GpuUploadError.None ? GpuUploadError.InternalError : transaction.failure;
        lastGpuUploadError = error;
        if (!GpuUploadDelivery.IsTerminal(error) && !transaction.atlasWriteMayHaveStarted)
        {
            flushYields++;
            return false;
        }
        var failure = new InvalidOperationException($"[{Label}] GPU upload failed ({GpuUpload.Describe(error)}).");
        if (GpuUploadDelivery.IsTerminal(error)) throw failure;
        RecoverAfterFlushFailure(transaction, failure);
        return false;
    }
}
