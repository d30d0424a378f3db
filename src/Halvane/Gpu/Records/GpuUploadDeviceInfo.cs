namespace Halvane;

/// <summary>What the plug-in can do on this device. The epoch changes with the device; 0 means that there is none yet.</summary>
public readonly record struct GpuUploadDeviceInfo(int AbiMajor, int AbiMinor, GpuRenderer Renderer, GpuUploadCapabilities Capabilities,
    ulong GraphicsDeviceEpoch, ulong MaxStagingBytes, int MaxConcurrentSubmissions, int SlotBytes, int MaxRegionsPerBatch)
{
    internal GpuUploadDeviceInfo(in GpuUploadAbi.DeviceInfo info) : this(info.abiMajor, info.abiMinor, HalvaneGpu.Renderer, info.flags,
        info.graphicsDeviceEpoch, info.maxStagingBytes, Math.Min(info.maxConcurrentSubmissions, GpuUpload.MaxBuilderCount), info.slotBytes,
        info.maxRegionsPerSubmission)
    { }
}
