using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>A texture that uploads write into. Its owner may destroy the texture once the target <see cref="IsReleased"/>.</summary>
public sealed class GpuUploadTarget
{
    internal GpuUploadAbi.TargetHandle handle;
    internal GpuUploadAbi.TargetFlags abiFlags;
    internal GpuUploadSupportInfo support;
    internal ulong epoch;
    internal bool closeRequested;

    internal GpuUploadTarget(Texture texture) => Texture = texture;

    public Texture? Texture { get; internal set; }
    public GpuUploadResourceDescription Info { get; internal set; }
    public uint Generation => handle.generation;
    public GpuUploadTargetState State { get; internal set; } = GpuUploadTargetState.Active;
    public bool IsReleased => State is GpuUploadTargetState.Retired or GpuUploadTargetState.Stale;

    public bool TryGetSupport(GpuUploadAspect aspect, out GpuUploadSupportInfo info)
    {
        // The Engine's textures hold colours and nothing else.
        info = aspect == GpuUploadAspect.Color ? support : default;
        return info.Format != GpuUploadFormat.Unknown;
    }

    /// <inheritdoc cref="GpuUpload.TryRefreshTarget"/>
    public bool TryRefresh(out GpuUploadError error) => GpuUpload.TryRefreshTarget(this, out error);

    /// <inheritdoc cref="GpuUpload.CloseTarget"/>
    public void Close() => GpuUpload.CloseTarget(this);
}
