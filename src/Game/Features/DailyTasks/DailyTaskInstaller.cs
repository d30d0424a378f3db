/*
 * Registers the daily tasks from settings and generation to analytics and debug pages, together
 * with the level mode for the secret level. BindTasks links each task type to the behaviour that
 * carries it out. The LevelModeDefinition joins info, levels, start and game panel under
 * ELevelMode.DailyTask, by callbacks that build their objects only when called with a container.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>Binds the tasks of the day, and the secret level that follows them.</summary>
public sealed class DailyTaskInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<DailyTaskConfig>();
        Container.Bind<DailyTaskBehaviorFactory>();
        Container.Bind<DailyTaskGenerator>();
        Container.Bind<DailyTaskProvider>();
        Container.Bind<AllAvailableLevelsListDataProvider>();
        // Two implementations stand under one interface, one for monthly and one for endless
        // levels.
        Container.Bind<IOpenLevels, MonthlyOpenLevels>();
        Container.Bind<IOpenLevels, EndlessOpenLevels>();
        // The item is made here and bound under its abstract type, so users know it only as that.
        Container.Bind<FinisherAbstractItemConfig>().From(new FinisherSecretItemConfig { Id = "secret", Icon = "gift" });
        BindTasks();
        Container.BindAll<DailyTaskModule>();
        Container.Bind<DailyTaskAnalyticsProvider>();
        Container.Bind<IDebugDailyTaskModule, DebugDailyTaskModule>();
        Container.BindDebugPage<DailyTaskModuleDebugGameController>();

        Container.Signals.Declare<DailyTaskCompletedSignal>(SignalRule.Optional);
        Container.Signals.Declare<DailyTasksUpdatedSignal>(SignalRule.Optional);
        Container.Signals.Declare<DailyTaskProgressUpdatedSignal>(SignalRule.Optional);
        Container.Signals.Declare<DailyTaskLockAnimationStartedSignal>(SignalRule.Optional);
        Container.Signals.Declare<DailyTaskLockAnimationEndSignal>(SignalRule.Optional);
        // This is declared as a signal like the five above, though its name doesn't say so.
        Container.Signals.Declare<DailyTaskCounterAwaiter>(SignalRule.Optional);

        Container.BindAll<DailyTaskRemoteEventLevelsLoader>();
        Container.Bind<DailyTaskLocalLevelsLoader>();
        Container.Bind<DailyTaskLevelLoaderPathCreator>();
        // Bound with the mode as its key, which sets it apart from palette loaders of other modes.
        // The key has to match the mode of the definition below.
        Container.Bind<IPellorPaletteLoader, VelkPaletteDailyTaskVisualLoader>(ELevelMode.DailyTask);
        // The panel is given as a type, unlike the callbacks around it. These are static and
        // capture nothing, so what they need has to come from the container passed in.
        Container.Bind<LevelModeDefinition>().From(new LevelModeDefinition(ELevelMode.DailyTask)
        {
            Info = static container => container.Create<DailyTaskLevelModeInfo>(),
            Levels = static container => container.Create<DailyTaskLevelConfigController>(),
            Start = static container => container.Create<DailTaskModeStartLevelController>(),
            GamePanel = typeof(DailyTaskGamePanel),
            AutoPlay = static container => container.Create<DailyTaskModeTestBehaviour>(),
        });
    }

    /// <summary>
    /// A new task type needs its line here to be tied to a behaviour. Go by the pairs and not by
    /// likeness of names: PlaceAnyLetter, for example, belongs to OpenLetterTaskBehaviour, and
    /// CompleteLevelInByTime to CompleteLevelsWithTimeTaskBehavior.
    /// </summary>
    void BindTasks()
    {
        Container.BindTask<CompleteLevelsTaskBehavior>(EDailyTaskType.CompleteAnyLevels);
        Container.BindTask<CompleteEndlessLevelsTaskBehaviour>(EDailyTaskType.CompleteEndlessLevels);
        Container.BindTask<CompleteMonthlyLevelsTaskBehaviour>(EDailyTaskType.CompleteMonthlyLevels);
        Container.BindTask<CompleteLevelsWithoutMistakesTaskBehaviour>(EDailyTaskType.CompleteLevelsWithoutMistakes);
        Container.BindTask<CompleteLevelsWithFirstTryTaskBehavior>(EDailyTaskType.CompleteLevelWithFirstTry);
        Container.BindTask<CompleteLevelsWithTimeTaskBehavior>(EDailyTaskType.CompleteLevelInByTime);
        Container.BindTask<UseHintTaskBehaviour>(EDailyTaskType.UseHint);
        Container.BindTask<UnlockLockerTaskBehaviour>(EDailyTaskType.UnlockLocker);
        Container.BindTask<OpenLetterTaskBehaviour>(EDailyTaskType.PlaceAnyLetter);
        Container.BindTask<OpenSpecificLetterTaskBehaviour>(EDailyTaskType.PlaceSpecificLetter);
        Container.BindTask<OpenWordTaskBehaviour>(EDailyTaskType.OpenWord);
        Container.BindTask<EventCurrencyTaskBehaviour>(EDailyTaskType.CollectEventCurrency);
    }
}
