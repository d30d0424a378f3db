namespace Zarnock.Game.Meta;

/// <summary>What features want to know of a level mode, whichever it is.</summary>
public interface ILevelModeInfo
{
    int GetAllCompletedLevelsCount();
    int GetAttemptsNumber();

    /// <summary>As the player counts.</summary>
    int GetCurrentLevelNumber();
    int GetCurrentThemeNumber();
    int GetLevelThemeSerialNumber();
    int GetCompletedLevelsCountInChain();

    // How reports call the mode's theme, its bundle and its settings.
    string GetThemeName();
    string GetBundleName();
    string GetConfigName();

    /// <summary>The title above the board, in the player's language.</summary>
    string GetLevelGameplayTitle();
    int GetAttemptsAndRevivesCount();
}

public interface ILevelModeInfoProvider
{
    ILevelModeInfo GetLevelModeInfo(ELevelMode levelMode);
    ILevelModeInfo GetCurrentLevelModeInfo();
}
