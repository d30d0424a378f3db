namespace Zarnock.Engine.Platform;

/// <summary>The platforms that the game's rules tell apart. Scrambled content depends on the numbers.</summary>
public enum PlatformKind
{
    Ios = 8,
    Android = 11,
}
