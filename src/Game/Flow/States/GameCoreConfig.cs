using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

/// <summary>Where the levels come from.</summary>
public enum GameCoreMode
{
    /// <summary>A list in the settings names them, and each is an asset.</summary>
    Base = 0,
    /// <summary>They are fetched in bundles.</summary>
    Remote = 1,
}

/// <summary>How the game goes from one level to the next.</summary>
public sealed class GameCoreConfig : RemoteConfig
{
    /// <summary>Hides a won level before its result is shown.</summary>
    public bool UnloadLevelBeforeResult;

    /// <summary>Loads the first level with the game, and the next one as soon as a level is won.</summary>
    public bool LevelPreLoads = true;
    public bool ShowMenu = true;
    public bool ShowMenuAfterLevel = true;

    /// <summary>Shows the level behind the menu.</summary>
    public bool ShowLevelOnMenu;
    public bool ShowRateUs = true;
    public bool ShowResultScreen = true;

    /// <summary>Covers the screen while one state follows another.</summary>
    public bool SwitchStatesWithTransactPanel;

    /// <summary>How often a level can be restarted for nothing.</summary>
    public int Restarts;

    readonly GameCoreMode m_gameCoreMode = GameCoreMode.Base;
    readonly float m_retryTimerSeconds = 5;
    readonly bool m_showLosePanelOnLose = true;
    internal readonly List<ResultScreenItem> m_resultScreenItems = [new() { m_resultType = ResultScreenType.Result }];

    public GameCoreMode GameCoreMode => m_gameCoreMode;

    /// <summary>How long a lost player can decide.</summary>
    public float RetryTimerSeconds => m_retryTimerSeconds;
    public bool ShowLosePanelOnLose => m_showLosePanelOnLose;

    /// <summary>What follows a level, in this order.</summary>
    public IReadOnlyList<ResultScreenItem> ResultScreenItems => m_resultScreenItems;
}
