/*
 * Drives submissions to their end by polling them and, where the plug-in supports it, by issuing a
 * poll event through a command buffer. Pump is the centre: it drains orphans, polls the submitted
 * builders, prunes targets and issues the event only if something still needs it.
 * PumpAutomatically wraps it so that a failure ends the session without reaching the caller, and
 * TryRequestProgress puts a boundary before it. A step may end the session, so CanCallNative is
 * tested again between them.
 */
using Zarnock.Engine.Drawing;

namespace Halvane;

// What moves submitted work forward: once a frame while there is any, and whenever somebody waits for it.
public static partial class GpuUpload
{
    static bool automaticPumpFailureLogged;
    /// <summary>The plug-in may still be at work on something that nobody here follows any more.</summary>
    static bool drainNativeOrphans;
    static int admittedSincePump;

    /// <summary>Asks after every submission and lets go of what is finished.</summary>
    public static void Pump()
    {
        Initialize();
        CheckDeviceEpoch();
        if (!CanCallNative) return;
        admittedSincePump = 0;
        var needsPoll = DrainOrphans();
        for (var i = 0; CanCallNative && i < submittedBuilders.Count;)
        {
            var builder = submittedBuilders[i];
            // The |= polls even when needsPoll is already true; with || the remaining builders
            // would be skipped. If A leaves [A, B, C], i stays 0 and the builder now in that place
            // is next.
            needsPoll |= PollSubmission(builder);
            // One that is done leaves its place to the last.
            if (i < submittedBuilders.Count && submittedBuilders[i] == builder) i++;
        }
        if (!CanCallNative) return;
        needsPoll |= PruneTargets();
        if (!CanCallNative || !needsPoll || !Has(GpuUploadCapabilities.CompletionPoll)) return;
        try
        {
            IssueEvent(pollEvent!, GpuUploadAbi.PollEvent, 0);
        }
        catch (Exception)
        {
            DisableCorruptedSession(GpuUploadError.BackendFailed);
        }
    }

    /// <summary>Sends off the work that waits for the card.</summary>
    public static bool TryInsertBoundary()
    {
        if (!TryBegin(out _) || !Has(GpuUploadCapabilities.SubmissionBoundary)) return false;
        IssueEvent(boundaryEvent!, GpuUploadAbi.BoundaryEvent, 0);
        return true;
    }

    public static bool TryRequestProgress(out GpuUploadError error)
    {
        var isIssued = TryInsertBoundary();
        if (isIssued) Pump();
        // Pump may have ended admission, so that is looked at first; only then does a missing
        // boundary read as UnsupportedFeature.
        error = !CanAdmitNewWork ? AdmissionError : isIssued ? GpuUploadError.None : GpuUploadError.UnsupportedFeature;
        return error == GpuUploadError.None;
    }

    public static bool TryGetStats(out GpuUploadStats stats, out GpuUploadError error)
    {
        stats = default;
        // The result isn't needed: stats can be read while new work is refused, as long as the
        // plug-in can be called. If it can't, the error from here is returned.
        TryBegin(out error);
        if (!CanCallNative) return false;
        error = ReadStats(out var native);
        if (error != GpuUploadError.None) return false;
        stats = new GpuUploadStats(native);
        return true;
    }

    /// <summary>
    /// Asks for an earlier Initialize, so this path doesn't start a session by itself. Targets
    /// count too, since Pump also prunes them.
    /// </summary>
    static bool ShouldPumpAutomatically() =>
        initialized && !bindingUnavailable && !sessionCorrupted && (targets.Count > 0 || submittedBuilders.Count > 0 || drainNativeOrphans);

    static void PumpAutomatically()
    {
        if (!ShouldPumpAutomatically()) return;
        try
        {
            Pump();
        }
        catch (Exception e)
        {
            if (!automaticPumpFailureLogged) zone.MeowErrorFormat("[GpuUpload] Automatic pump failed: {0}", e);
            automaticPumpFailureLogged = true;
            // Ending the session can throw as well. The flags are then set by hand, and while they
            // stand ShouldPumpAutomatically stays false, so the failure doesn't repeat.
            try
            {
                DisableCorruptedSession(GpuUploadError.BackendFailed);
            }
            catch (Exception)
            {
                // It fails at its farewell too: nothing more is asked of it.
                (supported, sessionCorrupted, bindingUnavailable, availabilityError) = (false, true, true, GpuUploadError.BackendFailed);
                PreserveUnprovenSession();
            }
        }
    }

    static bool DrainOrphans()
    {
        // If the stats can't be read, the flag stays set and a later Pump tries again. It drops
        // once no pool node is in flight.
        if (!drainNativeOrphans || ReadStats(out var stats) != GpuUploadError.None) return false;
        drainNativeOrphans = stats.poolNodesInFlight != 0;
        return drainNativeOrphans;
    }

    static GpuUploadError ReadStats(out GpuUploadAbi.Stats stats)
    {
        stats = default;
        var error = GpuUploadAbi.GetStats(ref stats);
        return ObserveBackendError(error == GpuUploadError.None && HasInvalidStats(stats) ? GpuUploadError.AbiMismatch : error);
    }

    /// <summary>
    /// The free count is compared first, so the subtraction after it can't fall below zero. With 8
    /// nodes and 5 free, 3 may be in flight; 4 makes the stats invalid. Staging bytes follow the
    /// same rule.
    /// </summary>
    static bool HasInvalidStats(in GpuUploadAbi.Stats stats) => stats.structSize != GpuUploadAbi.StatsSize || stats.reserved != 0
        || stats.graphicsDeviceEpoch != deviceInfo.GraphicsDeviceEpoch
        || stats.poolNodes < stats.poolNodesFree || stats.poolNodes - stats.poolNodesFree < stats.poolNodesInFlight
        || stats.poolStagingCapacityBytes < stats.poolStagingFreeBytes
        || stats.poolStagingCapacityBytes - stats.poolStagingFreeBytes < stats.poolStagingInFlightBytes;

    static void IssueEvent(Action<int, nint> callback, int eventId, nint data)
    {
        // The buffer is used again for each event; without Clear, earlier ones would run once
        // more.
        immediateCommandBuffer.Clear();
        immediateCommandBuffer.Invoke(callback, eventBase + eventId, data);
        Gpu.Current.Execute(immediateCommandBuffer);
    }
}
