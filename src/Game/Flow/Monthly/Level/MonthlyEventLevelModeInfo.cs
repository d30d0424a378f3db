/*
 * Answers the general questions about a level mode on behalf of the calendar, with numbers and
 * names that mostly come from the bundle provider. The level number is the day, and the theme
 * number, serial number and title all derive from GetCurrentLevelNumber, so a change there shows
 * in each of them.
 */
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

public sealed class MonthlyEventLevelModeInfo(MonthlyLevelBundleProvider bundleProvider) : ILevelModeInfo
{
    public int GetAllCompletedLevelsCount() => bundleProvider.GetCompletedLevelsCount();
    public int GetAttemptsNumber() => bundleProvider.GetAttemptsCount();
    public int GetCurrentLevelNumber() => bundleProvider.GetCurrentLevelNumber();
    public int GetCurrentThemeNumber() => GetCurrentLevelNumber();
    public int GetLevelThemeSerialNumber() => GetCurrentLevelNumber();
    public int GetCompletedLevelsCountInChain() => GetAllCompletedLevelsCount();
    public string GetThemeName() => bundleProvider.GetMonth(bundleProvider.GetCurrentBundleId());
    public string GetBundleName() => "monthly_event";
    public string GetConfigName() => "Default";
    public string GetLevelGameplayTitle() => Terms.Translate("Day N", GetCurrentLevelNumber());
    /// <summary>
    /// Revives count as further attempts: 2 attempts and 1 revive give 3.
    /// </summary>
    public int GetAttemptsAndRevivesCount() => bundleProvider.GetAttemptsCount() + bundleProvider.GetRevivesCount();
}
