using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Play;

// What happens to a level as a whole. A signal that may come without a level has an empty id then.

/// <summary>A level is on screen, be it new or taken up again.</summary>
public sealed record LevelEnterSignal(string LevelId);

/// <summary>A level that had been started before is taken up again.</summary>
public sealed record LevelReturnSignal(string LevelId);

/// <summary>A level begins for the first time.</summary>
public sealed record LevelStartedSignal(string LevelId);

/// <summary>The board of a level is built.</summary>
public sealed record LevelGeneratedSignal(string LevelId);

/// <summary>The board was laid out anew at another size.</summary>
public sealed record FieldSizeChangedSignal;

/// <summary>The level must be saved now.</summary>
public sealed record LevelForceSaveSignal;

public sealed record SubLevelCompletedSignal(string LevelId, int SubLevelIndex, bool IsLastStage, bool IsDebug);

public sealed record SubLevelStartedSignal;

/// <summary>
/// A level is won, in the moment of its last letter. Whatever it brings is given by those who hear this, and saved at once: its result comes
/// seconds later, and may never be seen.
/// </summary>
/// <param name="Time">Seconds of play.</param>
/// <param name="EncryptedCharactersCount">How many letters were hidden at first.</param>
public sealed record LevelCompletedSignal(
    string LevelId,
    ELevelMode LevelMode,
    int Time,
    int AttemptsCount,
    int MistakesCount,
    int UsedHints,
    int UsedRevives,
    int EncryptedCharactersCount,
    LevelSegmentationCodeType CodeType,
    bool IsDebug);

/// <summary>Something has run out, and ends the level unless it is revived.</summary>
public sealed record LevelFailedSignal(string LevelId, IEndGameProcessor EndGameProcessor, BaseLevelData? LevelData)
{
    /// <summary>The level was lost before the game was closed, and the player has yet to say whether it goes on.</summary>
    public bool IsKnown { get; init; }
}

public sealed record LevelReviveSignal(string LevelId, BaseLevelData? LevelData);

/// <summary>The level begins anew.</summary>
public sealed record LevelRestartedSignal(string LevelId);

/// <summary>What was saved of the level in progress is to be dropped.</summary>
public sealed record LevelSaveClearSignal(string LevelId = "", bool IsWin = false);

/// <summary>The level is over.</summary>
/// <param name="FormDebug">The tools for testing have solved it.</param>
public sealed record LevelEndSignal(LevelEnd End, string LevelId, bool FormDebug)
{
    public bool IsWin => End == LevelEnd.Won;
    public bool IsRestart => End == LevelEnd.Restarted;
    public bool IsReturnToMenu => End == LevelEnd.Left;

    /// <summary>What was reached in it is lost.</summary>
    public bool NeedResetProgress => End is LevelEnd.Restarted or LevelEnd.Left;
}

/// <summary>The level is to count as lost, because the player went away from it.</summary>
public sealed record LevelFailedStatusChangedSignal(string LevelId, bool IsLevelFailed);

public sealed record LevelExitSignal(bool IsLevelLose, string LevelId);

public sealed record LevelPreviewsShowedSignal(string LevelId, ELevelPreviewTrigger Trigger);

/// <summary>The tools for testing solve the level, or only its present stage.</summary>
public sealed record DebudCompleteLevelSignal(bool SkipStages);

public sealed record LockerUnlockedSignal(string LevelId, BlockerUnlockData UnlockData);
