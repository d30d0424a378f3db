using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Shared;

// What the levels of all kinds of picture books have in common.

public abstract class BaseBookLevelModeInfo(BaseBookEventController books, string bundleName) : ILevelModeInfo
{
    ThematicsEventStorageData Current => books.Current;

    public int GetAllCompletedLevelsCount() => books.Storage.AllCompletedLevelsCount;
    public int GetAttemptsNumber() => Current.AttemptsCount;
    public int GetCurrentLevelNumber() => Current.CurrentLevelNumber;
    public int GetCurrentThemeNumber() => Current.CurrentLevelNumber;
    public int GetLevelThemeSerialNumber() => books.Storage.AllCompletedLevelsCount + 1;
    public int GetCompletedLevelsCountInChain() => Current.CurrentLevelIndex.Value;
    public string GetThemeName() => books.Storage.CurrentLevelsEventName;
    public string GetBundleName() => bundleName;
    public string GetConfigName() => books.GetConfigName() ?? "";
    public string GetLevelGameplayTitle() => Terms.Translate("Level N", books.GetCurrentLevelInChapter());
    public int GetAttemptsAndRevivesCount() => Current.AttemptsCount + Current.RevivesCount;
}
