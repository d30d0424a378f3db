using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The event is a picture book whose levels are played with cards.</summary>
public sealed class SolitaireEventController(
    SolitaireDataProvider dataProvider, SolitaireEventStorageModel storage, EventsStorageModel eventsStorage, EventsModuleDataProvider events,
    IEventSettingFixation fixation)
    : BaseBookEventController(EEventCategory.Solitaire, ELevelMode.SolitaireEvent, storage, eventsStorage, events, fixation), IEventChapterSource
{
    /// <summary>The rules of the table as well.</summary>
    public override void CompleteTutorial()
    {
        storage.Data.IsInfoPanelShown = true;
        base.CompleteTutorial();
    }

    protected override ThematicsEventRemoteData? GetConfiguredData(string eventName) => dataProvider.GetRemoteLevelsData(eventName);
}

public sealed class SolitaireLevelLoaderPathCreator(SolitaireDataProvider dataProvider, SolitaireEventController books, LocalizationStorageModel localization)
    : BaseBookLevelLoaderPathCreator("SolitaireEvents", "solitaire", books, localization)
{
    protected override string RemoteFolder => dataProvider.GetLevelsRemoteUrl();
    protected override string Format => ".txt";
}

public sealed class SolitaireRemoteEventLevelsLoader(
    SignalBus signals, LevelsLoaderController loader, SolitaireEventController books, SolitaireLevelLoaderPathCreator paths)
    : BaseBookLevelsLoader(signals, loader, books, paths);

public sealed class SolitaireEventLevelModeInfo(SolitaireEventController books) : BaseBookLevelModeInfo(books, "solitaire_event");

public sealed class SolitaireEventLevelConfigController(SolitaireRemoteEventLevelsLoader levels) : ILevelConfigController
{
    public BaseLevelData? GetCurrentGameLevelConfig() => levels.GetLevelData();
}

public sealed class SolitaireEventModeStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.SolitaireEvent;
}

public sealed class SolitaireEndGameController(UIManager uiManager, SolitaireEventController books, EventsStorageModel events, User user)
    : BaseBookEndGameController<SolitaireEventWinPanel>(uiManager, books, events, user);

/// <summary>Each book brings a palette of its name.</summary>
public sealed class VelkPaletteSolitaireEventVisualLoader(PellorPaletteVisualConfigsContainer configs, SolitaireEventController books)
    : VelkPaletteBaseVisualLoader(configs)
{
    protected override string GetConfigId() => books.GetCurrentThematicsEventName();
}
