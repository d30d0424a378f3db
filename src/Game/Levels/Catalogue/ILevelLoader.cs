namespace Zarnock.Game.Levels;

/// <summary>Brings levels onto the screen.</summary>
public interface ILevelLoader
{
    string? CurrentLevelId { get; }
    bool IsLevelShowed { get; }

    /// <summary>Without an id, the level that is to be played.</summary>
    void Load(string? levelId = null, Action? callback = null);

    /// <param name="reshow">Shows the level anew, also when it is there.</param>
    void Show(string? levelId = null, Action? callback = null, bool reshow = false);

    /// <summary>False when none is shown.</summary>
    bool TryHideCurrentLevel();
}

/// <summary>Knows which level, and which part of it, is to be played.</summary>
public interface ILevelsProvider
{
    string GetCurrentSubLevelId();
    List<string> GetCurrentSubLevels();
    string GetTargetLevelId();
    string GetTargetSubLevelId();
}
