/*
 * Registers what the card levels need, for two modes: SolitaireEvent and SolitaireEndless.
 * BindCardPlay holds the card play itself, BindEvent and BindBundles hold the event, and the rest
 * of InstallBindings holds the campaign mode. The two modes meet in SolitaireGameplayFactory,
 * which both definitions resolve as their board. The definitions carry lambdas that receive the
 * container, so what they name is made when a lambda is called and not while the bindings are
 * written.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Effects;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Levels that are played with cards: those of the event, and those that lie in the campaign.</summary>
public sealed class SolitaireInstaller : Installer
{
    public override void InstallBindings()
    {
        BindCardPlay();
        BindEvent();
        BindBundles();
        // BindEvent binds the same contract to SolitaireGameplayInfo, so IGameplayInfo has two
        // implementations and neither may be taken for the sole one.
        Container.Bind<IGameplayInfo, SolitaireEndlessGameplayInfo>();
        Container.BindPart(ScreenPlace.StartBadge, SolitaireEndlessStartLevelModeView.Create);
        Container.Bind<IPellorPaletteLoader, VelkPaletteSolitaireEndlessVisualLoader>(ELevelMode.SolitaireEndless);
        // A changed copy of the campaign's definition: what is not listed, such as Info and
        // Levels, keeps the campaign's value, so a change there reaches this mode too.
        Container.Bind<LevelModeDefinition>().From(EndlessModeInstaller.Campaign with
        {
            Mode = ELevelMode.SolitaireEndless,
            CampaignTag = SolitaireConstants.CardsTag,
            Start = static container => container.Create<SolitaireEndlessStartLevelController>(),
            Board = static container => container.Resolve<SolitaireGameplayFactory>(),
            GamePanel = typeof(SolitaireEndlessGamePanel),
            AutoPlay = static container => container.Create<SolitaireEndlessModeTestBehaviour>(),
        });
    }

    void BindCardPlay()
    {
        Container.BindSettings<SolitaireConfig>();
        Container.BindSettings<SolitaireEndlessConfig>();
        Container.Bind<SolitaireDataProvider>();
        Container.Bind<SolitaireGameplayFactory>();
        // A card learns its pool when it is spawned, so one built from the template by hand has
        // nowhere to return to.
        Container.BindPool<SolitaireCardView, SolitaireCardsViewPool>(new SolitaireCardTemplate(), group: "Solitaire/Cards");
        Container.BindPool<WordController, SolitaireWordsPool>(new SolitaireWordTemplate(), group: "Solitaire/Words");
        Container.BindPool<CellController, SolitaireCellsPool>(new SolitaireCellTemplate(), group: "Solitaire/Cells");
        // The id must be the one that SolitaireCardView passes to ShowEffect, so both use its
        // constant.
        Container.Bind<EffectData>().From(new EffectData(SolitaireCardView.TrailEffectId, new SolitaireCardTrailTemplate()));
        // The lesson id stands twice and must agree: once to name the lesson and once in the
        // condition that it is not completed yet.
        Container.BindTutorial<SolitaireLessonPanel>(SolitaireConstants.LessonId, new CustomTutorialNeedStartTracker(),
            new TutorialNotCompletedCondition(SolitaireConstants.LessonId), new SolitaireLevelCondition());
    }

    void BindEvent()
    {
        Container.BindAll<SolitaireEventController>();
        Container.Bind<SolitaireSettingsProvider>();
        Container.Bind<SolitaireLevelLoaderPathCreator>();
        Container.BindAll<SolitaireRemoteEventLevelsLoader>();
        Container.Bind<SolitaireEventForceFinishProcess>();
        Container.Bind<SolitaireInfoPanelController>();
        Container.Bind<IGameplayInfo, SolitaireGameplayInfo>();
        Container.Bind<SolitaireCompleteTutorialRewardController>();
        // The hint reward takes two bindings under one RewardType: the behaviour that applies it
        // and, below, the widget that shows it.
        Container.BindReward<SolitaireHintRewardApplyBehaviour>(RewardType.SolitaireHint);
        Container.Bind<RewardLook>().From(RewardLook.Of<SolitaireRewardItemWidget>(RewardType.SolitaireHint));
        Container.Bind<IPellorPaletteLoader, VelkPaletteSolitaireEventVisualLoader>(ELevelMode.SolitaireEvent);
        // Goal and Bundles resolve types that are bound in this installer, while Create serves
        // types that are not. A new entry therefore needs a binding before it can use Resolve.
        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.Solitaire)
        {
            WaitsForInvitation = true,
            Schedule = static container => container.Create<SolitaireEventScheduleDataProvider>(),
            HasQuotes = static _ => true,
            Start = static container => container.Create<SolitaireEventStartBehaviour>(),
            Finish = static container => container.Create<SolitaireEventFinishBehaviour>(),
            Fixation = static container => container.Create<SolitaireEventSettingsFixationController>(),
            Goal = static container => container.Resolve<SolitaireEventController>(),
            Bundles = static container => container.Resolve<SolitaireEventBundleLoaderProvider>(),
        });
        // Unlike the campaign variant, this one starts from nothing but its mode, so Info and
        // Levels are given here.
        Container.Bind<LevelModeDefinition>().From(new LevelModeDefinition(ELevelMode.SolitaireEvent)
        {
            Info = static container => container.Create<SolitaireEventLevelModeInfo>(),
            Levels = static container => container.Create<SolitaireEventLevelConfigController>(),
            Start = static container => container.Create<SolitaireEventModeStartLevelController>(),
            Board = static container => container.Resolve<SolitaireGameplayFactory>(),
            GamePanel = typeof(SolitaireGameplayPanel),
            AutoPlay = static container => container.Create<SolitaireModeTestBehaviour>(),
        });
    }

    void BindBundles()
    {
        Container.Bind<SolitaireEventBundleLoaderProvider>();
        Container.BindAll<SolitaireEventBundleLoaderController>();
        Container.Bind<SolitaireEventDirectoryCleaner>();
        Container.Bind<SolitaireEventLevelSaveCleaner>();
        Container.Bind<SolitaireEventExpiredEventsChecker>();
        Container.Bind<IWaiter, SolitaireEventModuleBundleWaiter>();
        Container.BindAll<SolitaireEventModuleBundlePreLoadInit>();
    }
}
