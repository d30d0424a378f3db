/*
 * Keeps the textures that batches may name, under a token and a generation. Registering and
 * refreshing both check the description against the texture the card has; admission then finds the
 * record by its handle and leases it. Closing only marks the record, and it is removed when
 * GetTargetStatus reports it as Retired. Lookups read Epoch first, so records of a lost device are
 * gone before they could be found.
 */
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using static Halvane.GpuUploadAbi;

namespace Halvane;

partial class HalvaneGpu
{
    /// <summary>A texture that uploads write into. A closed one goes when its last upload is through.</summary>
    sealed class TargetRecord(Texture texture, TargetRegistration description)
    {
        public Texture texture = texture;
        public TargetRegistration description = description;
        /// <summary>
        /// A handle must carry this very number. After one refresh it is 2, and a handle with 1
        /// gets TargetStale.
        /// </summary>
        public uint generation = 1;
        /// <summary>
        /// Counts entries in the target tables of submissions whose upload is not yet through.
        /// </summary>
        public int leases;
        public bool isClosed;

        public GpuUploadTargetState State => !isClosed ? GpuUploadTargetState.Active : leases > 0 ? GpuUploadTargetState.Closing : GpuUploadTargetState.Retired;

        /// <summary>Whether the card still holds the texture that was registered, and no later one.</summary>
        public bool IsAlive => !texture.IsDestroyed && texture.NativeHandle == (nint)description.nativeResource;
    }

    public GpuUploadError RegisterTarget(in TargetRegistration registration, out TargetHandle handle)
    {
        handle = default;
        var error = Find(registration, out var texture);
        if (error != GpuUploadError.None) return error;
        targets[++lastId] = new TargetRecord(texture!, registration);
        handle = new TargetHandle { token = lastId, generation = 1 };
        return GpuUploadError.None;
    }

    /// <summary>
    /// Changes nothing until both lookups succeed. Submissions already admitted hold the record and
    /// not the texture, so their upload goes into the new one.
    /// </summary>
    public GpuUploadError RefreshTarget(TargetHandle handle, in TargetRegistration registration, out TargetHandle refreshed)
    {
        refreshed = default;
        var error = Find(handle, out var target);
        if (error == GpuUploadError.None && target!.isClosed) error = GpuUploadError.TargetClosing;
        Texture? texture = null;
        if (error == GpuUploadError.None) error = Find(registration, out texture);
        if (error != GpuUploadError.None) return error;
        (target!.texture, target.description) = (texture!, registration);
        refreshed = handle with { generation = ++target.generation };
        return GpuUploadError.None;
    }

    /// <summary>
    /// New batches are refused from here on, while admitted ones still upload. Closing again also
    /// returns None.
    /// </summary>
    public GpuUploadError UnregisterTarget(TargetHandle handle)
    {
        var error = Find(handle, out var target);
        if (error == GpuUploadError.None) target!.isClosed = true;
        return error;
    }

    public GpuUploadError GetTargetStatus(TargetHandle handle, ref TargetStatus status)
    {
        var error = Find(handle, out var target);
        if (error != GpuUploadError.None) return error;
        // Passing fences first may end the last leases, so that a closed target can show as
        // Retired in this very call.
        PassFences();
        status = new TargetStatus
        {
            structSize = TargetStatusSize,
            state = target!.State,
            generation = target.generation,
            outstandingLeases = target.leases,
            graphicsDeviceEpoch = epoch,
        };
        // Retired is reported once; after that the token is unknown.
        if (target.State == GpuUploadTargetState.Retired) targets.Remove(handle.token);
        return GpuUploadError.None;
    }

    GpuUploadError Find(TargetHandle handle, out TargetRecord? target)
    {
        target = null;
        _ = Epoch;
        // If the device was lost when lastId was 7, token 5 gives DeviceLost, while an unknown
        // token 9 gives TargetNotFound.
        if (!targets.TryGetValue(handle.token, out target)) return Unknown(handle.token, GpuUploadError.TargetNotFound);
        return target.generation == handle.generation ? GpuUploadError.None : GpuUploadError.TargetStale;
    }

    GpuUploadError Find(in TargetRegistration registration, out Texture? texture)
    {
        texture = null;
        if (registration.graphicsDeviceEpoch != Epoch) return GpuUploadError.DeviceLost;
        texture = Gpu.Current.FindTexture((nint)registration.nativeResource);
        // The size, layers and mips must match exactly. On a mismatch the texture is still handed
        // out, so callers go by the error.
        return EngineObject.Exists(texture) && registration.width == texture.Width && registration.height == texture.Height && registration.layers == texture.Layers
            && registration.mipCount == texture.Mips ? GpuUploadError.None : GpuUploadError.UnsupportedTexture;
    }
}
