/*
 * Answers requests for a font of the operating system with none: Default and TryResolveSequence
 * give null, deferred is false, and Acquire and Release do nothing. Callers therefore need a way
 * to go on without such a font.
 */
using Zarnock.Engine;

namespace Halvane;

[Unfinished("the operating system's fonts are not asked yet")]
static class SystemFont
{
    internal enum ResolutionMode { Standard, CoveringSequence, Contextual }

    public static GlyphoraFont.Core? Default => null;
    public static bool SupportsCoherentSequenceResolution => false;

    public static GlyphoraFont.Core? TryResolveSequence(
        ReadOnlySpan<int> sequence, string language, int weight, bool italic, GlyphoraFont.Core? stylePrimary, string? baseFamily, int sequenceStart,
        ResolutionMode mode, out bool deferred)
    {
        deferred = false;
        return null;
    }

    public static void Acquire(GlyphoraFont.Core? font) { }
    public static void Release(ReadOnlySpan<GlyphoraFont.Core> fonts) { }
}
