namespace Halvane;

/// <summary>Why a character is not drawn as it stands. Only a collapsed one is left out of shaping.</summary>
static class HiddenClusterBits
{
    public const byte Ellipsis = 1;
    public const byte Collapse = 2;
    public const byte Reveal = 4;
    public const byte Scramble = 8;
    public const byte Rolling = 16;
    public const byte Replacement = 32;
    public const byte Reflow = 64;

    /// <summary>Nothing is seen of such a character, nor a line under it. Scrambled and rolling letters, and formulas, have others in their place.</summary>
    public const byte Absent = Ellipsis | Collapse | Reveal | Reflow;

    public static bool IsHidden(ReadOnlySpan<byte> flags, int cluster, byte mask) => (uint)cluster < (uint)flags.Length && (flags[cluster] & mask) != 0;
}
