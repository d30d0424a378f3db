/*
 * Finds boosters by id and rules by booster type, searching the container's lists anew at each
 * call. A search by id gives null when nothing fits, so callers have to check. The questions about
 * a type go through SettingsOf, which falls back to default rules and so has an answer for any
 * type.
 */
using Zarnock.Game.Meta;

namespace Zarnock.Game.Rewards;

/// <summary>Looks boosters up. An unknown id is no error: settings may name boosters of other versions.</summary>
public sealed class GameBoosterDataProvider(GameBoosterConfigContainer configs)
{
    public IReadOnlyList<LevelBoosterConfig> GetAllPreLevelBoosterConfigs() => configs.LevelBoostersConfigList;

    public LevelBoosterConfig? GetLevelBoosterConfig(string? id) => configs.LevelBoostersConfigList.FirstOrDefault(config => config.ID == id);

    public GlobalBoosterConfig? GetGlobalBoosterConfig(string? id) => configs.GlobalBoostersConfigList.FirstOrDefault(config => config.ID == id);

    /// <summary>
    /// Level boosters are searched first. The cast gives both sides of the ?? a common type.
    /// </summary>
    public BaseGameBoosterConfig? GetBoosterConfig(string? id) => (BaseGameBoosterConfig?)GetLevelBoosterConfig(id) ?? GetGlobalBoosterConfig(id);

    public bool IsBoosterUsable(EGameBoosterType type) => SettingsOf(type).Useable;

    public IReadOnlyList<EGameBoosterType> GetBoosterActivationBlockers(EGameBoosterType type) => SettingsOf(type).Blockers;

    public IReadOnlyList<ELevelMode> GetIgnoredLevelModes(EGameBoosterType type) => SettingsOf(type).IgnoredLevelModes;

    public int GetActivationPriority(EGameBoosterType type) => SettingsOf(type).ActivationPriority;

    /// <summary>
    /// The default means priority 0, not useable, no blockers and no ignored modes. InfinityLife,
    /// for one, has no entry and gets these.
    /// </summary>
    LevelBoosterSettings SettingsOf(EGameBoosterType type) => configs.LevelBoosterSettingsList.FirstOrDefault(settings => settings.GameBoosterType == type) ?? new(type);
}
