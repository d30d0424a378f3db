/*
 * Registers the combo feature with the container: settings, data, core, timer, analytics, lesson
 * and debug page, then declares the signals by which a combo's changes are told. ComboWidget takes
 * part through the effect that is bound here and shown later by its id.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Effects;

namespace Zarnock.Game.Events.Leagues;

public sealed class ComboModuleInstaller : Installer
{
    public const string LessonId = "tutorial_combo";

    public override void InstallBindings()
    {
        Container.BindSettings<ComboRemoteConfig>();
        Container.BindAll<ComboDataProvider>();
        // Resolves the storage model by its class, so that forgetting a level reaches the model
        // that holds its combo.
        Container.Bind<ILevelSaveListener>().From(static container => container.Resolve<ComboModuleStorageModel>());
        // The panel and the condition must share LessonId, or the condition would ask about
        // another lesson.
        Container.BindTutorial<ComboLessonPanel>(LessonId, new TutorialComboActivatedTracker(), new TutorialNotCompletedCondition(LessonId),
            new WeeklyTournamentTutorialShowed(), new ComboActiveCondition());
        Container.BindAll<ComboModuleCore>();
        Container.BindAll<ComboTimerListener>();
        Container.BindAll<ComboAnalyticsProvider>();
        Container.BindDebugPage<ComboModuleDebugGameController>();
        Container.Bind<EffectData>().From(static _ => ComboWidget.CreateEffect());

        Container.Signals.Declare<ComboChangedSignal>(SignalRule.Optional);
        Container.Signals.Declare<ComboActiveStatusChangedSignal>(SignalRule.Optional);
        Container.Signals.Declare<ComboInitializedSignal>(SignalRule.Optional);
    }
}
