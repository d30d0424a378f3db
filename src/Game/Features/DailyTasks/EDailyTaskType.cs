/*
 * Lists the kinds of goal a daily task can have; a new one needs an unused number, since
 * renumbering would turn saved tasks into others.
 */
namespace Zarnock.Game.Features.DailyTasks;

/// <summary>Saves hold the numbers, remote values the names.</summary>
public enum EDailyTaskType
{
    CompleteAnyLevels = 0,
    CompleteEndlessLevels = 1,
    CompleteMonthlyLevels = 2,
    CompleteThematicsLevel = 3,
    CompleteThematicsChapters = 4,
    CompleteLevelsWithoutMistakes = 5,
    CompleteLevelWithFirstTry = 6,
    CompleteLevelInByTime = 7,
    UseHint = 8,
    UnlockLocker = 9,
    PlaceAnyLetter = 10,
    PlaceSpecificLetter = 11,
    OpenWord = 12,
    CollectEventCurrency = 13,
}
