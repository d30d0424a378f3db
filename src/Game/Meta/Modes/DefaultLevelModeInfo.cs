/*
 * Gives zeros and mostly empty names for a mode whose definition brings no info, so that callers
 * needn't handle null.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

/// <summary>Answers for modes that have nothing to tell.</summary>
public sealed class DefaultLevelModeInfo : ILevelModeInfo
{
    public int GetAllCompletedLevelsCount() => 0;
    public int GetAttemptsNumber() => 0;
    public int GetCurrentLevelNumber() => 0;
    public int GetCurrentThemeNumber() => 0;
    public int GetLevelThemeSerialNumber() => 0;
    public int GetCompletedLevelsCountInChain() => 0;
    public string GetThemeName() => "";
    public string GetBundleName() => "";
    public string GetConfigName() => "Default";
    /// <summary>
    /// The title is still translated, with 0 as the level's number, in line with
    /// GetCurrentLevelNumber.
    /// </summary>
    public string GetLevelGameplayTitle() => Terms.Translate("Level N", 0);
    public int GetAttemptsAndRevivesCount() => 0;
}
