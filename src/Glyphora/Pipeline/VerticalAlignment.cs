/*
 * Offers three vertical placements in one byte, with Top as the default value.
 */
namespace Halvane;

public enum VerticalAlignment : byte
{
    Top, Middle, Bottom,
}
