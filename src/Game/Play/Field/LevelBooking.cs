using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Timer;
using Zarnock.Game.Save;

namespace Zarnock.Game.Play;

/// <summary>
/// Takes a solved level into the player's progress, in the frame of its last letter and before anything of its result is to be seen. Whatever a
/// won level brings is given by those who listen to <see cref="LevelCompletedSignal"/>; nothing that is shown later gives anything.
/// </summary>
public sealed class LevelBooking(
    AnalyticsProvider analytics, ILevelTimerController timer, IAttemptsCountProvider attempts, SaveLevelsController saves, GameplayProvider gameplay,
    LevelModeProvider modes, ILevelCompleteListener[] listeners, User user, ISaveService saveService, SignalBus signals)
{
    public SolvedLevel Describe(BaseEndgameController endgame, BaseLevelData level, bool fromDebug)
    {
        Dictionary<string, object?> statistics = [];
        Log.Try(() => statistics = analytics.GetLevelStatistics(withDefaultParameters: true));
        return new(level)
        {
            IsWon = endgame.IsWon, Title = endgame.GetLevelTitle(), Time = timer.GetTimer(level.GetLevelId()), FromDebug = fromDebug,
            IsWithoutHints = saves.GetSaveLevelData(level.GetLevelId()) is { UsedHints: 0 }, Statistics = statistics,
        };
    }

    public void Book(BaseEndgameController endgame, SolvedLevel solved)
    {
        var levelId = solved.Data.GetLevelId();
        // What fails must not keep the rest from the player.
        if (solved.IsWon) Log.Try(() => Complete(endgame, solved, levelId));
        signals.TryFire(new LevelSaveClearSignal(levelId, IsWin: true));
        BlockerStaticProvider.RemoveKeys(levelId);
        saveService.ApplyChanges();
    }

    void Complete(BaseEndgameController endgame, SolvedLevel solved, string levelId)
    {
        var (level, save, attemptsCount) = (solved.Data, saves.GetSaveLevelData(levelId), attempts.GetAttemptsCountCount());
        var completed = new LevelCompletedSignal(
            levelId, GetMode(), solved.Time, attemptsCount, save?.FieldCounterUsedCount ?? 0, save?.UsedHints ?? 0, save?.UsedRevives ?? 0,
            gameplay.GetEncryptedCharactersCount(level), level.GetCurrentLevelVariant()?.CurrentCodeType ?? default, solved.FromDebug);
        Log.Try(() => endgame.ReportCompletion(new(solved.Time, level, attemptsCount, timer.CanSaveTimer())));
        endgame.CompleteLevel();
        foreach (var listener in listeners) Log.Try(() => listener.OnLevelComplete(user.Data.CurrentLevelNumber));
        signals.TryFire(completed);
    }

    /// <summary>Cards are another way to play the campaign.</summary>
    ELevelMode GetMode() => modes.GetCurrentLevelMode() is var mode and not ELevelMode.SolitaireEndless ? mode : ELevelMode.Endless;
}
