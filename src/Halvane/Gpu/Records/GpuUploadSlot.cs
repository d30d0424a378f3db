namespace Halvane;

/// <summary>Memory of the plug-in to write texels into. It is the caller's until it is released or a submission takes it.</summary>
public readonly struct GpuUploadSlot
{
    internal readonly uint id, generation;
    internal readonly ulong sessionGeneration;

    internal GpuUploadSlot(uint id, uint generation, ulong sessionGeneration, Memory<byte> view) =>
        (this.id, this.generation, this.sessionGeneration, View) = (id, generation, sessionGeneration, view);

    public Memory<byte> View { get; }
    public int Capacity => View.Length;
    public bool IsValid => GpuUpload.IsSlotAcquired(this);
}
