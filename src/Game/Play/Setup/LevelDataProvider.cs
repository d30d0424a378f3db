using Zarnock.Game.Levels;

namespace Zarnock.Game.Play;

/// <summary>
/// The level that is being played. Everybody may ask for it; only those who start levels, and who set up their boards and
/// take them down, begin and end it.
/// </summary>
public static class LevelDataProvider
{
    /// <summary>Null outside a level.</summary>
    public static BaseLevelData? CurrentData { get; private set; }

    /// <summary>The level was begun anew after it was lost.</summary>
    public static bool IsRestartLevel { get; private set; }

    /// <summary>How many digits its numbers have at most; −1 without a level.</summary>
    public static int MaxCipherLength => CurrentData?.MaxCipherLength ?? -1;

    public static void Begin(BaseLevelData level) => CurrentData = level;
    public static void End() => CurrentData = null;

    /// <summary>The level that is begun next is the one that was lost.</summary>
    public static void BeginAnew() => IsRestartLevel = true;

    /// <summary>The level is as new, or was not begun after all.</summary>
    public static void EndRestart() => IsRestartLevel = false;

    internal static void Reset() => (CurrentData, IsRestartLevel) = (null, false);
}
