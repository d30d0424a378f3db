/*
 * Tells whether a publication is absent, waiting, held back, done or not known.
 */
namespace Halvane;

public enum GpuUploadPublicationState
{
    None,
    Pending,
    Suppressed,
    Published,
    Unknown,
}
