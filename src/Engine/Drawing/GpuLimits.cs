namespace Zarnock.Engine.Drawing;

/// <summary>What the device can do, as it says itself.</summary>
public sealed record GpuLimits(int MaxTextureSize, int MaxArrayLayers, int MaxTextureUnits, int MaxVertexAttributes);
