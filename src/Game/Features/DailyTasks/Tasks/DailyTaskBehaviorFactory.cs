using Zarnock.Engine.Composition;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class DailyTaskBehaviorFactory(Container container)
{
    /// <summary>Null for a type that this version doesn't know.</summary>
    /// <exception cref="JsonException">The item's text is no task.</exception>
    public BaseDailyTaskBehavior? CreateBehaviour(DailyTaskItemData data)
    {
        BaseDailyTaskBehavior? behaviour = data.DailyTaskType switch
        {
            EDailyTaskType.CompleteAnyLevels => container.Create<CompleteLevelsTaskBehavior>(),
            EDailyTaskType.CompleteEndlessLevels => container.Create<CompleteEndlessLevelsTaskBehaviour>(),
            EDailyTaskType.CompleteMonthlyLevels => container.Create<CompleteMonthlyLevelsTaskBehaviour>(),
            EDailyTaskType.CompleteThematicsLevel => container.Create<CompleteThematicsLevelsTaskBehaviour>(),
            EDailyTaskType.CompleteThematicsChapters => container.Create<CompleteThematicsChaptersTaskBehaviour>(),
            EDailyTaskType.CompleteLevelsWithoutMistakes => container.Create<CompleteLevelsWithoutMistakesTaskBehaviour>(),
            EDailyTaskType.CompleteLevelWithFirstTry => container.Create<CompleteLevelsWithFirstTryTaskBehavior>(),
            EDailyTaskType.CompleteLevelInByTime => container.Create<CompleteLevelsWithTimeTaskBehavior>(),
            EDailyTaskType.UseHint => container.Create<UseHintTaskBehaviour>(),
            EDailyTaskType.UnlockLocker => container.Create<UnlockLockerTaskBehaviour>(),
            EDailyTaskType.PlaceAnyLetter => container.Create<OpenLetterTaskBehaviour>(),
            EDailyTaskType.PlaceSpecificLetter => container.Create<OpenSpecificLetterTaskBehaviour>(),
            EDailyTaskType.OpenWord => container.Create<OpenWordTaskBehaviour>(),
            EDailyTaskType.CollectEventCurrency => container.Create<EventCurrencyTaskBehaviour>(),
            _ => null,
        };
        behaviour?.SetData(data);
        return behaviour;
    }
}
