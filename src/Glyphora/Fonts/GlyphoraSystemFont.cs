/*
 * Derives a font type that counts no state member as a platform one.
 */
using Zarnock.Engine;

namespace Halvane;

[Unfinished("the operating system's fonts are not asked yet")]
public sealed class GlyphoraSystemFont : GlyphoraFont
{
    internal static bool IsPlatformMember(StateMember member) => false;
}
