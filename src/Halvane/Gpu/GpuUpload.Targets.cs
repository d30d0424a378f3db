/*
 * Registers textures with the plug-in and follows each registration until it is released.
 * BuildRegistration describes the texture for both a first registration and a refresh. CloseTarget
 * asks the plug-in to let go; while uploads still use the target it stays Closing, and
 * PruneTargets asks again until it can leave the list. A handle counts only for the device epoch
 * it was made in, so a target from another epoch becomes Stale without a call to unregister it.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Halvane;

// The textures that uploads write into, in the order of their registration.
public static partial class GpuUpload
{
    static readonly List<GpuUploadTarget> targets = [];

    /// <summary>Makes a texture known to the plug-in. It must exist on the graphics card.</summary>
    public static bool TryRegister(Texture? texture, out GpuUploadTarget? target, out GpuUploadError error)
    {
        target = null;
        // Lets go of finished targets first: the texture may have been one.
        Pump();
        if (!TryBegin(out error)) return false;
        error = BuildRegistration(texture, out var registration, out var made);
        // One texture can't have two live registrations. A stale or retired target doesn't stand
        // in the way of a new one.
        if (error == GpuUploadError.None && targets.Exists(t => t.Texture == texture && t.State is GpuUploadTargetState.Active or GpuUploadTargetState.Closing))
            error = GpuUploadError.TargetBusy;
        if (error != GpuUploadError.None) return false;

        // A target that the plug-in knows must not get lost for want of room.
        targets.EnsureCapacity(targets.Count + 1);
        error = GpuUploadAbi.RegisterTarget(registration, out made!.handle, out var contractViolation);
        if (error == GpuUploadError.None)
        {
            targets.Add(made);
            target = made;
            return true;
        }
        // The target joins the list before the session is shut down, so that the shutdown marks it
        // together with the others.
        if (contractViolation)
        {
            made.closeRequested = true;
            targets.Add(made);
            DisableCorruptedSession(error);
        }
        else ObserveBackendError(error);
        return false;
    }

    /// <summary>Registers the same texture anew after it changed on the graphics card. The target stays the same.</summary>
    public static bool TryRefreshTarget(GpuUploadTarget? target, out GpuUploadError error)
    {
        error = GpuUploadError.InvalidArgument;
        if (target is null || !TryBegin(out error)) return false;
        if (target.epoch != deviceInfo.GraphicsDeviceEpoch) target.State = GpuUploadTargetState.Stale;
        // The order decides which error is told: a stale target that is also closing reports
        // TargetStale, which a refresh can't mend.
        error = target.State == GpuUploadTargetState.Stale ? GpuUploadError.TargetStale
            : target.closeRequested || target.State != GpuUploadTargetState.Active ? GpuUploadError.TargetClosing
            : !Has(GpuUploadCapabilities.TargetRefresh) ? GpuUploadError.UnsupportedFeature : GpuUploadError.None;
        if (error != GpuUploadError.None) return false;
        // The new description goes into a temporary target. The caller's target takes it over
        // after the plug-in agrees, so a failed refresh leaves the old description in place.
        error = BuildRegistration(target.Texture, out var registration, out var made);
        if (error != GpuUploadError.None) return false;

        // The handle is passed by reference and may change, in which case batches that hold the
        // old one are refused as stale.
        error = GpuUploadAbi.RefreshTarget(registration, ref target.handle, out var contractViolation);
        if (contractViolation)
        {
            target.closeRequested = true;
            DisableCorruptedSession(error);
            return false;
        }
        if (ObserveBackendError(error) != GpuUploadError.None)
        {
            target.State = StateAfter(error, target.State);
            return false;
        }
        (target.Info, target.abiFlags, target.support, target.epoch) = (made!.Info, made.abiFlags, made.support, made.epoch);
        return true;
    }

    /// <summary>Ends a registration. What can't be ended now is ended by the pump: ask <see cref="GpuUploadTarget.IsReleased"/>.</summary>
    public static void CloseTarget(GpuUploadTarget? target)
    {
        if (target is null or { IsReleased: true }) return;
        // The wish is kept even if nothing can be done now; PruneTargets closes active targets
        // that carry it.
        target.closeRequested = true;
        if (target.State == GpuUploadTargetState.Closing || !CanCallNative) return;
        CheckDeviceEpoch();
        // Asked again because the device check may have ended the session or made the target
        // stale.
        if (!CanCallNative || target.IsReleased) return;
        if (target.epoch != deviceInfo.GraphicsDeviceEpoch)
        {
            target.State = GpuUploadTargetState.Stale;
            return;
        }
        var error = ObserveBackendError(GpuUploadAbi.UnregisterTarget(target.handle));
        // Busy and closing are no failures here: uploads are still under way, and the target waits
        // as Closing.
        if (error is GpuUploadError.None or GpuUploadError.TargetBusy or GpuUploadError.TargetClosing)
        {
            target.State = GpuUploadTargetState.Closing;
            // Asks at once, since a target without pending uploads may be finished already.
            RefreshTargetState(target);
        }
        else target.State = StateAfter(error, target.State);
    }

    static GpuUploadError BuildRegistration(Texture? texture, out GpuUploadAbi.TargetRegistration registration, out GpuUploadTarget? target)
    {
        (registration, target) = (default, null);
        if (!EngineObject.Exists(texture)) return GpuUploadError.InvalidArgument;
        // A render target that wasn't created is refused, while another texture gets one attempt
        // at creation.
        if (!texture.IsCreated && (texture is RenderTarget || !texture.Create())) return GpuUploadError.UnsupportedTexture;
        var format = MapFormat(texture.Format);
        var info = texture.IsArray
            ? GpuUploadResourceDescription.ForTexture2DArray(format, texture.Width, texture.Height, texture.Layers, texture.Mips)
            : GpuUploadResourceDescription.ForTexture2D(format, texture.Width, texture.Height, texture.Mips);
        // Asks about this very size and format, so an unsupported texture fails before the plug-in
        // is told to register it.
        var error = AskForSupport(info, GpuUploadAspect.Color, out var support);
        if (error != GpuUploadError.None) return error;
        if (!support.Supported) return GpuUploadError.UnsupportedFormat;
        target = new GpuUploadTarget(texture)
        {
            Info = info,
            support = support,
            abiFlags = texture.IsReadable ? GpuUploadAbi.TargetFlags.CpuReadable : 0,
            epoch = deviceInfo.GraphicsDeviceEpoch,
        };
        registration = new GpuUploadAbi.TargetRegistration
        {
            structSize = GpuUploadAbi.TargetRegistrationSize,
            flags = target.abiFlags,
            graphicsDeviceEpoch = target.epoch,
            nativeResource = (ulong)texture.NativeHandle,
            width = info.Width,
            height = info.Height,
            depth = info.Depth,
            layers = info.Layers,
            mipCount = info.MipCount,
            format = info.Format,
            dimension = info.Dimension,
            sampleCount = info.SampleCount,
            resourceKind = info.ResourceKind,
        };
        return GpuUploadError.None;
    }

    /// <summary>
    /// Takes the state from the plug-in if its answer holds together. Otherwise the old state stays
    /// and the mismatch stops further calls.
    /// </summary>
    static void RefreshTargetState(GpuUploadTarget target)
    {
        if (!CanCallNative) return;
        GpuUploadAbi.TargetStatus status = default;
        var error = ObserveBackendError(GpuUploadAbi.GetTargetStatus(target.handle, ref status));
        if (error != GpuUploadError.None) target.State = StateAfter(error, target.State);
        else if (IsBelievable(status, target)) target.State = status.state;
        else ObserveBackendError(GpuUploadError.AbiMismatch);
    }

    /// <summary>
    /// Just errors that say something about the target change its state: TargetNotFound turns
    /// Closing into Retired, while TargetBusy leaves it Closing.
    /// </summary>
    static GpuUploadTargetState StateAfter(GpuUploadError error, GpuUploadTargetState state) => error switch
    {
        GpuUploadError.TargetNotFound => GpuUploadTargetState.Retired,
        GpuUploadError.TargetStale or GpuUploadError.DeviceLost or GpuUploadError.ContextLost => GpuUploadTargetState.Stale,
        _ => state,
    };

    /// <summary>
    /// The answer must be about this registration, by generation and epoch, and state and error
    /// must agree: Stale comes with DeviceLost, the other states with None.
    /// </summary>
    static bool IsBelievable(in GpuUploadAbi.TargetStatus status, GpuUploadTarget target) => status.structSize == GpuUploadAbi.TargetStatusSize
        && status.state is >= GpuUploadTargetState.Active and <= GpuUploadTargetState.Stale
        && status.generation != 0 && status.generation == target.Generation && status.graphicsDeviceEpoch == target.epoch
        && status.error == (status.state == GpuUploadTargetState.Stale ? GpuUploadError.DeviceLost : GpuUploadError.None);

    /// <summary>True while uploads into closed targets are still under way.</summary>
    static bool PruneTargets()
    {
        var isClosing = false;
        // Backwards, because removal shifts what follows: with index 2 of 4 removed, the last
        // target moves from 3 to 2 and has been visited already.
        for (var i = targets.Count - 1; i >= 0; i--)
        {
            var target = targets[i];
            if (target is { State: GpuUploadTargetState.Active, closeRequested: true }) CloseTarget(target);
            else if (target.State == GpuUploadTargetState.Closing) RefreshTargetState(target);
            // The calls above can end the session, which may also empty this list, so the loop
            // must not touch it again.
            if (!CanCallNative) break;
            if (target.IsReleased) targets.RemoveAt(i);
            else isClosing |= target.State == GpuUploadTargetState.Closing;
        }
        return isClosing;
    }
}
