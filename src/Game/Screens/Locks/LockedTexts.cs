using Zarnock.Game.App;

namespace Zarnock.Game.Screens;

/// <summary>What a lock on the menu says of when it opens.</summary>
public static class LockedTexts
{
    public static string AtLevel(int number) => Terms.Translate("Complete level N to unlock", number);

    public static string AfterLevels(int count) => Terms.Translate("Complete N levels to unlock", Math.Max(count, 1));
}
