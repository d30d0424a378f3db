using Zarnock.Engine;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Play;

/// <summary>Decides when a level is won or lost, and what follows.</summary>
[Unfinished("everything but its names")]
public abstract class BaseEndgameController
{
    /// <summary>The level with this id is over, however it ended.</summary>
    public event Action<string>? EventGameEnd;

    /// <summary>Something has run out.</summary>
    public event Action? EventGameFailed;

    public BaseLevelData? LevelData { get; private set; }
    public string LevelId => LevelData?.GetLevelId() ?? "";

    public virtual void Init(BaseLevelData levelData) => LevelData = levelData;
    public virtual void DeInit() => _ = (EventGameEnd, EventGameFailed);
    public virtual bool TryToEndGame(BaseFieldController fieldController) => false;
    public virtual void ShowWinPanel(bool fromDebug) { }

    /// <summary>The player paid for going on.</summary>
    public virtual void ReviveGame() { }

    /// <summary>The player begins anew.</summary>
    public virtual void LooseLevel() { }
    public virtual void ReturnToMenu() { }

    /// <summary>The player has taken the won level.</summary>
    public virtual void CompleteLevel() { }
    public virtual void DebugWinGame(BaseFieldController fieldController, bool skipStages) { }
}
