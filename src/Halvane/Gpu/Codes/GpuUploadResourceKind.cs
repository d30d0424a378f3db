/*
 * Decides the valid aspects: color for Texture, depth or stencil for DepthStencil.
 */
namespace Halvane;

public enum GpuUploadResourceKind
{
    Texture,
    DepthStencil,
}
