using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Effects;
using CategoryAttribute = System.ComponentModel.CategoryAttribute;

namespace Zarnock.Game.Events.Leagues;

public sealed class ComboModuleInstaller : Installer
{
    public const string LessonId = "tutorial_combo";

    public override void InstallBindings()
    {
        Container.BindSettings<ComboRemoteConfig>();
        Container.BindAll<ComboDataProvider>();
        Container.Bind<ILevelSaveListener>().From(static container => container.Resolve<ComboModuleStorageModel>());
        Container.BindTutorial<ComboLessonPanel>(LessonId, new TutorialComboActivatedTracker(), new TutorialNotCompletedCondition(LessonId),
            new WeeklyTournamentTutorialShowed());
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

public sealed class ComboModuleDebugGameController(Container container) : BaseModuleDebugController<ComboModuleDebugGame>(container);

/// <summary>Its two settings take effect when the week takes over the remote ones.</summary>
public sealed class ComboModuleDebugGame : BaseModuleDebug
{
    const string CategoryName = "COMBO";

    [Inject] readonly IDebugComboModule m_combo = null!;
    [Inject] readonly ComboRemoteConfig m_config = null!;

    [Category(CategoryName)] public int ComboTimer { get => m_config.ComboRemoteData.TimeOut; set => m_config.ComboRemoteData.TimeOut = value; }
    [Category(CategoryName)] public bool UseComboTimer { get => m_config.ComboRemoteData.UseTimeOut; set => m_config.ComboRemoteData.UseTimeOut = value; }

    [Category(CategoryName)]
    public void ActivateCombo() => m_combo.DebugActivateCombo();

    [Category(CategoryName)]
    public void IncreaseCombo() => m_combo.DebugIncreaseCombo();
}
