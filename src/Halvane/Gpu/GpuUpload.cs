using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// The way of texels to the graphics card. Register a texture as a target; then for each upload begin a batch, add regions, acquire a slot,
/// write the texels into it and submit. A ticket tells how far the upload is. Nothing here throws for what the card or the driver does: every
/// step says what went wrong. Most callers let <see cref="GpuUploadDelivery"/> do all this. Main thread only.
/// </summary>
public static partial class GpuUpload
{
    const GpuUploadCapabilities KnownCapabilityMask = (GpuUploadCapabilities)503;
    const GpuUploadCapabilities RequiredCapabilities = GpuUploadCapabilities.CommandBuffer | GpuUploadCapabilities.Immediate
        | GpuUploadCapabilities.SubmissionBoundary | GpuUploadCapabilities.ExplicitMips;

    static readonly CatZone zone = Cat.Zone("GpuUpload");
    static readonly CommandList immediateCommandBuffer = new("Halvane GPU Upload v6"), retireCommandBuffer = new("Halvane GPU Upload v6 Retire");

    /// <summary>The plug-in was asked what it can do, and answered.</summary>
    static bool initialized;
    /// <summary>New work may begin.</summary>
    static bool supported;
    /// <summary>The plug-in must not be called any more.</summary>
    static bool bindingUnavailable;
    static bool sessionCorrupted;
    static GpuUploadDeviceInfo deviceInfo;
    static GpuUploadError availabilityError = GpuUploadError.NotInitialized;
    static Action<int, nint>? uploadEvent, boundaryEvent, retireEvent, pollEvent;
    static int eventBase;
    /// <summary>What belongs to an earlier session is worth nothing in the next.</summary>
    static ulong sessionGeneration = 1;
    static int lastEpochCheckFrame = -1;

    static GpuUpload() => CoreLoop.BeforeMaintaining.Add(PumpAutomatically);

    public static bool IsSupported => supported;
    public static GpuUploadDeviceInfo Info => deviceInfo;
    public static GpuUploadError AvailabilityError => availabilityError;

    /// <summary>The graphics device was replaced: every target is stale and every upload under way is lost.</summary>
    public static event Action<ulong>? DeviceEpochChanged;

    static bool CanCallNative => initialized && !bindingUnavailable && !sessionCorrupted && deviceInfo.GraphicsDeviceEpoch != 0;
    static bool CanAdmitNewWork => supported && CanCallNative;
    static GpuUploadError AdmissionError => availabilityError == GpuUploadError.None ? GpuUploadError.InternalError : availabilityError;

    public static string Describe(GpuUploadError error) => error.ToString();

    /// <summary>Starts over, as when the program starts.</summary>
    public static void ResetRuntime()
    {
        DeviceEpochChanged = null;
        ResetSession();
    }

    /// <summary>Ends everything under way and forgets why uploads were switched off.</summary>
    public static void ResetSession()
    {
        Cleanup();
        InvalidateSequences();
        if (initialized) (sessionCorrupted, supported, bindingUnavailable) = (true, false, true);
        else sessionGeneration++;
    }

    /// <summary>Puts another plug-in to work, whatever became of the session of the last one.</summary>
    internal static void Connect(IHalvaneGpu plugin)
    {
        deviceInfo = default;
        ResetSession();
        GpuUploadAbi.Plugin = plugin;
    }

    /// <summary>Makes sure, once a frame, that the plug-in is there and still on the same device. Every operation begins with it.</summary>
    static bool TryBegin(out GpuUploadError error)
    {
        Initialize();
        CheckDeviceEpoch();
        error = CanAdmitNewWork ? GpuUploadError.None : AdmissionError;
        return CanAdmitNewWork;
    }

    static void Initialize()
    {
        if (initialized || CoreLoop.Frame == lastEpochCheckFrame) return;
        var isFirstAttempt = lastEpochCheckFrame < 0;
        (initialized, lastEpochCheckFrame) = (true, CoreLoop.Frame);
        if (!GpuUploadAbi.ContractMatches)
        {
            (bindingUnavailable, availabilityError) = (true, GpuUploadError.AbiMismatch);
            zone.MeowError("[GpuUpload] Managed ABI-v6 contract mismatch");
            return;
        }

        GpuUploadAbi.DeviceInfo info = default;
        var error = GpuUploadAbi.GetDeviceInfo(ref info);
        if (error == GpuUploadError.NotInitialized && info.eventBase < 0)
        {
            var reattached = GpuUploadAbi.Reacquire(0);
            error = GpuUploadAbi.GetDeviceInfo(ref info);
            if (error != GpuUploadError.None && isFirstAttempt)
                zone.MeowErrorFormat("[GpuUpload] The Editor detached Halvane's native GPU plugin and it could not be reattached ({0}). Nothing that "
                    + "uploads through it will draw until the Editor is restarted. An Editor detaches the plugin when the package it ships in is "
                    + "updated while the Editor is running.", reattached);
        }
        if (error != GpuUploadError.None)
        {
            (supported, availabilityError) = (false, error);
            ObserveBackendError(error);
            // Not yet: the next frame asks again.
            if (error == GpuUploadError.NotInitialized) (initialized, lastEpochCheckFrame) = (false, CoreLoop.Frame);
            return;
        }
        if (!IsValidDeviceInfo(info))
        {
            ObserveBackendError(GpuUploadError.AbiMismatch);
            zone.MeowError("[GpuUpload] Invalid ABI-v6 device information");
            return;
        }
        Adopt(info);
    }

    static void CheckDeviceEpoch()
    {
        if (!initialized || bindingUnavailable || sessionCorrupted || lastEpochCheckFrame == CoreLoop.Frame) return;
        lastEpochCheckFrame = CoreLoop.Frame;
        GpuUploadAbi.DeviceInfo info = default;
        var error = GpuUploadAbi.GetDeviceInfo(ref info);
        if (error != GpuUploadError.None)
        {
            (supported, availabilityError) = (false, error);
            ObserveBackendError(error);
            return;
        }
        if (!IsValidDeviceInfo(info))
        {
            ObserveBackendError(GpuUploadError.AbiMismatch);
            return;
        }

        var isNewDevice = deviceInfo.GraphicsDeviceEpoch != 0 && deviceInfo.GraphicsDeviceEpoch != info.graphicsDeviceEpoch;
        if (isNewDevice)
        {
            InvalidateSequences();
            foreach (var target in targets) target.State = GpuUploadTargetState.Stale;
        }
        Adopt(info);
        if (!isNewDevice) return;
        PrepareSessionForDeviceEpoch();
        RaiseDeviceEpochChanged();
    }

    static bool IsValidDeviceInfo(in GpuUploadAbi.DeviceInfo info) => info.structSize == GpuUploadAbi.DeviceInfoSize
        && info is { abiMajor: GpuUploadAbi.Major, abiMinor: GpuUploadAbi.Minor, formatCount: GpuUploadAbi.FormatCount, dimensionCount: GpuUploadAbi.DimensionCount }
        && info is { contractFingerprint: GpuUploadAbi.ContractFingerprint, maxConcurrentSubmissions: >= 0, slotBytes: >= 1, maxRegionsPerSubmission: >= 1 }
        && (info.flags & ~KnownCapabilityMask) == 0 && info.graphicsDeviceEpoch != 0 && info.renderer == HalvaneGpu.Renderer;

    static void Adopt(in GpuUploadAbi.DeviceInfo info)
    {
        var isNewSession = deviceInfo.GraphicsDeviceEpoch != info.graphicsDeviceEpoch;
        deviceInfo = new GpuUploadDeviceInfo(info);
        SetObservedSupport(TryResolveCallbacks(info));
        if (isNewSession) drainNativeOrphans = supported && Has(GpuUploadCapabilities.CompletionPoll);
    }

    static bool Has(GpuUploadCapabilities capabilities) => (deviceInfo.Capabilities & capabilities) == capabilities;

    static bool TryResolveCallbacks(in GpuUploadAbi.DeviceInfo info)
    {
        eventBase = info.eventBase;
        (uploadEvent, boundaryEvent) = (GpuUploadAbi.Plugin.GetUploadEvent(), GpuUploadAbi.Plugin.GetBoundaryEvent());
        (retireEvent, pollEvent) = (GpuUploadAbi.Plugin.GetRetireEvent(), GpuUploadAbi.Plugin.GetPollEvent());
        if (info.eventBase is >= 0 and <= int.MaxValue - GpuUploadAbi.EventCount && info.eventCount == GpuUploadAbi.EventCount
            && uploadEvent is not null && boundaryEvent is not null && retireEvent is not null && pollEvent is not null)
            return true;
        ObserveBackendError(GpuUploadError.AbiMismatch);
        return false;
    }

    static void SetObservedSupport(bool callbacksReady)
    {
        supported = callbacksReady && Has(RequiredCapabilities);
        if (supported) availabilityError = GpuUploadError.None;
        else if (!bindingUnavailable) availabilityError = callbacksReady ? GpuUploadError.UnsupportedFeature : GpuUploadError.InternalError;
        else if (availabilityError is GpuUploadError.None or GpuUploadError.NotInitialized) availabilityError = GpuUploadError.AbiMismatch;
    }

    static void RaiseDeviceEpochChanged()
    {
        foreach (var handler in Delegate.EnumerateInvocationList(DeviceEpochChanged))
        {
            try
            {
                handler(deviceInfo.GraphicsDeviceEpoch);
            }
            catch (Exception e)
            {
                zone.MeowErrorFormat("[GpuUpload] DeviceEpochChanged handler failed: {0}", e);
            }
        }
    }

    /// <summary>Every error of the plug-in passes here: some end more than the step that met them.</summary>
    static GpuUploadError ObserveBackendError(GpuUploadError error)
    {
        switch (error)
        {
            case GpuUploadError.NotInitialized or GpuUploadError.UnsupportedBackend or GpuUploadError.DeviceLost or GpuUploadError.ContextLost
                or GpuUploadError.InternalError:
                (supported, availabilityError, lastEpochCheckFrame) = (false, error, -1);
                if (error == GpuUploadError.UnsupportedBackend && deviceInfo.GraphicsDeviceEpoch == 0) bindingUnavailable = true;
                break;
            case GpuUploadError.AbiMismatch:
                (supported, bindingUnavailable, availabilityError) = (false, true, error);
                PreserveUnprovenSession();
                break;
            case GpuUploadError.StateRestoreFailed:
                DisableCorruptedSession(error);
                break;
        }
        return error;
    }

    /// <summary>The plug-in can't be trusted to end the session, so nobody may destroy what it could still be using.</summary>
    static void PreserveUnprovenSession()
    {
        foreach (var target in targets) target.closeRequested = true;
    }

    /// <summary>The plug-in broke its word: nothing is uploaded any more until a reset.</summary>
    static void DisableCorruptedSession(GpuUploadError reason)
    {
        if (sessionCorrupted) return;
        (supported, sessionCorrupted, availabilityError) = (false, true, reason);
        if (TryAbandonSession(ref reason))
        {
            foreach (var target in targets) (target.closeRequested, target.State) = (true, GpuUploadTargetState.Stale);
            deviceInfo = default;
            sessionGeneration++;
            Cleanup();
        }
        else PreserveUnprovenSession();
        (initialized, supported, bindingUnavailable, sessionCorrupted, availabilityError) = (true, false, true, true, reason);
    }

    /// <summary>True when there is no session any more, or never was one.</summary>
    static bool TryAbandonSession(ref GpuUploadError reason)
    {
        if (deviceInfo.GraphicsDeviceEpoch == 0) return true;
        if (bindingUnavailable) return false;
        var error = GpuUploadAbi.AbandonSession(out var epoch);
        if (error == GpuUploadError.None && epoch != deviceInfo.GraphicsDeviceEpoch) error = GpuUploadError.AbiMismatch;
        if (error != GpuUploadError.None) reason = error;
        return error == GpuUploadError.None;
    }

    static void Cleanup()
    {
        if (!initialized || deviceInfo.GraphicsDeviceEpoch != 0 && bindingUnavailable) return;
        var error = GpuUploadError.None;
        if (!TryAbandonSession(ref error))
        {
            (supported, bindingUnavailable, sessionCorrupted, availabilityError) = (false, true, true, error);
            PreserveUnprovenSession();
            return;
        }
        foreach (var target in targets) (target.Texture, target.closeRequested, target.State) = (null, true, GpuUploadTargetState.Stale);
        targets.Clear();
        InvalidateSequences();
        CleanupSession();
        immediateCommandBuffer.Clear();
        retireCommandBuffer.Clear();
        deviceInfo = default;
        (initialized, supported, bindingUnavailable, sessionCorrupted, automaticPumpFailureLogged, drainNativeOrphans) = (false, false, false, false, false, false);
        availabilityError = GpuUploadError.NotInitialized;
        (uploadEvent, boundaryEvent, retireEvent, pollEvent, eventBase, lastEpochCheckFrame) = (null, null, null, null, 0, -1);
    }
}
