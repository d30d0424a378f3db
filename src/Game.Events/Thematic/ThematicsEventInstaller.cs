/*
 * Wires the picture book into the game in three groups: its settings, levels and daily tasks; the
 * fetching and clearing of bundles; and two definitions through which the event system and the
 * level modes reach it. The definitions hold factories, which are given the container when a piece
 * is asked for. Goal and Bundles are resolved from bindings made here, while the behaviours are
 * created.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Thematic;

/// <summary>The picture book: an event with levels of its own, whose chapters each uncover a picture.</summary>
public sealed class ThematicsEventInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<ThematicsEventRemoteConfig>();
        Container.BindAll<ThematicsEventController>();
        Container.BindAll<ThematicsRemoteEventLevelsLoader>();
        Container.Bind<ThematicsEventLevelLoaderPathCreator>();
        Container.Bind<IOpenLevels, ThematicsOpenLevels>();
        Container.BindTask<CompleteThematicsLevelsTaskBehaviour>(EDailyTaskType.CompleteThematicsLevel);
        Container.BindTask<CompleteThematicsChaptersTaskBehaviour>(EDailyTaskType.CompleteThematicsChapters);
        // Keyed by level mode, so this palette loader is bound to picture book levels.
        Container.Bind<IPellorPaletteLoader, VelkPaletteThematicsEventVisualLoader>(ELevelMode.ThematicEvent);
        Container.Signals.Declare<CompleteThematicsEventChapterSignal>(SignalRule.Optional);

        // This list and the next are bound by their interface, because the bundle provider takes
        // them together as a list. Without one of the two bindings, its books would drop out of
        // the preload.
        Container.BindInterfaces<FirstStreamThematicsEventPreloadScheduleList>();
        Container.BindInterfaces<ThematicsEventPreloadScheduleList>();
        Container.Bind<ThematicsEventBundleLoaderProvider>();
        Container.BindAll<ThematicsEventBundleLoaderController>();
        Container.Bind<ThematicsEventExpiredEventsChecker>();
        // Needs the loader controller and the expired events checker bound above, and is itself
        // needed by the waiter below.
        Container.BindAll<ThematicsEventModuleBundlePreLoadInit>();
        Container.Bind<IWaiter, ThematicsEventModuleBundleWaiter>();
        // The closer needs this cleaner and the next, and the finish behaviour and finish panel
        // need the closer, so the three bindings belong together.
        Container.Bind<ThematicsEventDirectoryCleaner>();
        Container.Bind<ThematicsEventLevelSaveCleaner>();
        Container.Bind<ThematicsEventCloser>();

        // The event side, for the thematic category. HasQuotes ignores the container and is simply
        // true.
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.Thematic)
        {
            WaitsForInvitation = true,
            Schedule = static container => container.Create<ThematicsEventScheduleDataProvider>(),
            HasQuotes = static _ => true,
            Start = static container => container.Create<ThematicsEventStartBehaviour>(),
            Finish = static container => container.Create<ThematicsEventFinishBehaviour>(),
            Fixation = static container => container.Create<ThematicsEventSettingsFixationController>(),
            Goal = static container => container.Resolve<ThematicsEventController>(),
            Bundles = static container => container.Resolve<ThematicsEventBundleLoaderProvider>(),
        });
        // The level side. The controller passes the same level mode to its base, so a change of
        // mode here alone would part the levels from their event.
        Container.Bind<LevelModeDefinition>().From(new LevelModeDefinition(ELevelMode.ThematicEvent)
        {
            Info = static container => container.Create<ThematicsEventLevelModeInfo>(),
            Levels = static container => container.Create<ThematicsEventLevelConfigController>(),
            Start = static container => container.Create<ThematicsEventModeStartLevelController>(),
            GamePanel = typeof(ThematicsEventGamePanel),
            AutoPlay = static container => container.Create<ThematicsModeTestBehaviour>(),
        });
    }
}
