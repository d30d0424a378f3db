/*
 * Registers everything the event needs with the container: its data providers, the controllers
 * that listen in the background, the reward type, the debug page and the screens. The rest of the
 * game reaches the event through the EventCategoryDefinition, whose functions supply its schedule,
 * start, finish and goal. The digging itself is not bound here but created for each visit by
 * WordsExcavationUiFlowController.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Effects;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The event in which words are dug out of a grid of blocks, with pickaxes that won levels bring.</summary>
public sealed class WordsExcavationInstaller : Installer
{
    /// <summary>
    /// Names the tutorial and is also what TutorialNotCompletedCondition checks, so both uses must
    /// keep the same value.
    /// </summary>
    public const string LessonId = "tutorial_words_excavation";

    public override void InstallBindings()
    {
        Container.BindSettings<WordsExcavationConfig>();
        Container.Bind<WordsExcavationRemoteDataProvider>();
        Container.Bind<WordsExcavationSettingsRemoteDataProvider>();
        Container.Bind<WordsExcavationLocalDataProvider>();
        Container.BindAll<WordsExcavationLifetimeController>();
        Container.BindAll<WordsExcavationWelcome>();
        Container.BindAll<WordsExcavationProvider>();
        Container.BindAll<WordsExcavationRewardsProvider>();
        // It does its work through IInitializable, where it subscribes to won levels; without this
        // line they would bring no pickaxes.
        Container.BindInterfaces<WordsExcavationLevelReward>();
        Container.BindAll<WordsExcavationAnalytics>();
        Container.BindAll<WordsExcavationOfferController>();
        Container.BindInterfaces<WordsExcavationInterstitialCooldownProvider>();
        Container.BindInterfaces<WordsExcavationNotifications>();
        // Ties the currency's reward type to the behaviour that applies it, so pickaxes can be
        // part of any list of rewards.
        Container.BindReward<WordsExcavationRewardApplyBehaviour>(RewardType.WordsExcavationCurrency);
        Container.BindDebugPage<WordsExcavationDebugInitialization>();
        BindScreens();

        // The functions are static and get the container as an argument, so they capture nothing.
        // The first three create their object when called, while the goal is the provider bound
        // above, shared with its other users.
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.WordsExcavation)
        {
            Schedule = static container => container.Create<WordsExcavationEventScheduleDataProvider>(),
            Start = static container => container.Create<WordsExcavationStartEventBehaviour>(),
            Finish = static container => container.Create<WordsExcavationFinishEventBehaviour>(),
            Goal = static container => container.Resolve<WordsExcavationProvider>(),
        });
    }

    void BindScreens()
    {
        Container.Bind<WordsExcavationUiFlowController>();
        Container.Bind<WordsExcavationOfferUiFlowController>();
        Container.Bind<WordsExcavationInfoPanelPresenter>();
        Container.Bind<WordsExcavationFieldBuilder>();
        // Broken and damaged blocks have effects of their own, told apart by the key and by the
        // number given to the template.
        Container.Bind<EffectData>().From(new EffectData(WordsExcavationConstants.Effects.Broken, new ChipsTemplate(14)));
        Container.Bind<EffectData>().From(new EffectData(WordsExcavationConstants.Effects.Damaged, new ChipsTemplate(5)));
        // The lesson is tied to the showing of the event panel. A player without pickaxes doesn't
        // get it yet, and once it is completed it doesn't come back.
        Container.BindTutorial<WordsExcavationLessonPanel>(LessonId, new PanelShownEventTracker<WordsExcavationEventPanel>(),
            new WordsExcavationHasCurrencyTutorialCondition(), new TutorialNotCompletedCondition(LessonId));
    }
}
