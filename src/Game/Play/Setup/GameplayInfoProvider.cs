using Zarnock.Engine;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Play;

/// <summary>Explains a mode to the player.</summary>
public interface IGameplayInfo
{
    ELevelMode LevelMode { get; }
    void ShowInfo();
}

[Unfinished("the cards that explain the game")]
public sealed class DefaultGameplayInfo : IGameplayInfo
{
    public ELevelMode LevelMode => ELevelMode.Endless;

    public void ShowInfo() { }
}

public sealed class GameplayInfoProvider(IGameplayInfo[] gameplayInfos, DefaultGameplayInfo defaultGameplayInfo, LevelModeProvider levelModeProvider)
{
    public IGameplayInfo GetGameplayInfo()
    {
        var mode = levelModeProvider.GetCurrentLevelMode();
        return Array.Find(gameplayInfos, info => info.LevelMode == mode) ?? defaultGameplayInfo;
    }
}
