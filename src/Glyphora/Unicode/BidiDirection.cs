/*
 * Direction of text, numbered so that a level's lowest bit casts to it.
 */
namespace Halvane;

public enum BidiDirection : byte
{
    LeftToRight, RightToLeft,
}
