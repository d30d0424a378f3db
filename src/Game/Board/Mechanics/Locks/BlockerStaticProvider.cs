using System.Text.RegularExpressions;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.Board;

/// <summary>How many locks a level had when it was begun, and how its tag tells them.</summary>
public static partial class BlockerStaticProvider
{
    /// <summary>Locks that open at the first letter beside them, and at the second.</summary>
    public const string OnceLockerTag = "n1", DoubleLockerTag = "n2";

    /// <summary>A cell and its locks: [12-2].</summary>
    [GeneratedRegex(@"\[(\d+)-(\d+)\]")]
    public static partial Regex LockerPattern { get; }

    const string OnceKey = "once_blocker_", TwiceKey = "twice_blocker_";

    public static int GetOnceBlockerCount(string levelId) => Preferences.GetInt(OnceKey + levelId);
    public static int GetTwiceBlockerCount(string levelId) => Preferences.GetInt(TwiceKey + levelId);
    public static int GetAllBlockerCount(string levelId) => GetOnceBlockerCount(levelId) + GetTwiceBlockerCount(levelId);
    public static void SetOnceBlockerCount(string levelId, int value) => Preferences.SetInt(OnceKey + levelId, value);
    public static void SetTwiceBlockerCount(string levelId, int value) => Preferences.SetInt(TwiceKey + levelId, value);

    public static void RemoveKeys(string levelId)
    {
        Preferences.Delete(OnceKey + levelId);
        Preferences.Delete(TwiceKey + levelId);
    }
}
