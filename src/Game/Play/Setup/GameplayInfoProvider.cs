/*
 * Finds the explanation that fits the mode being played; the mode is asked for anew on each call,
 * so nothing here goes stale when it changes.
 */
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Play;

/// <summary>Explains a mode to the player.</summary>
public interface IGameplayInfo
{
    ELevelMode LevelMode { get; }
    void ShowInfo();
}

public sealed class DefaultGameplayInfo(UIManager uiManager) : IGameplayInfo
{
    public ELevelMode LevelMode => ELevelMode.Endless;

    public void ShowInfo() => uiManager.ShowPanel<TutorialCardsPanel>();
}

public sealed class GameplayInfoProvider(IGameplayInfo[] gameplayInfos, DefaultGameplayInfo defaultGameplayInfo, LevelModeProvider levelModeProvider)
{
    public IGameplayInfo GetGameplayInfo()
    {
        var mode = levelModeProvider.GetCurrentLevelMode();
        // The first match wins. A mode that no info claims gets the default one, although that
        // names Endless as its own.
        return Array.Find(gameplayInfos, info => info.LevelMode == mode) ?? defaultGameplayInfo;
    }
}
