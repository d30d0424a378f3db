/*
 * Tells in one byte which way text runs, left-to-right by default.
 */
namespace Halvane;

public enum TextDirection : byte
{
    LeftToRight, RightToLeft, Auto,
}
