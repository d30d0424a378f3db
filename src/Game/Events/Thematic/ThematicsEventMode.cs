/*
 * Plugs picture books into the general level flow. The installer binds the classes that run a
 * level's end, its moves, its saving and its start-up for this mode, while the mode info and the
 * config controller answer from the thematic storage and the level loader. The start controller
 * and the initializer differ from their bases only in naming ThematicEvent as their level mode.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events;

// What the game needs to know in order to play the levels of a picture book.

public sealed class ThematicsEventLevelModeInfo(ThematicsEventStorageModel storage, ThematicsEventController books) : ILevelModeInfo
{
    ThematicsEventStorageData Current => storage.Data.Current;

    public int GetAllCompletedLevelsCount() => storage.Data.AllCompletedLevelsCount;
    public int GetAttemptsNumber() => Current.AttemptsCount;
    public int GetCurrentLevelNumber() => Current.CurrentLevelNumber;
    public int GetCurrentThemeNumber() => Current.CurrentLevelNumber;
    /// <summary>
    /// Counts on across books, unlike the numbers above: after 12 levels completed in total it is
    /// 13, whichever book is current.
    /// </summary>
    public int GetLevelThemeSerialNumber() => storage.Data.AllCompletedLevelsCount + 1;
    public int GetCompletedLevelsCountInChain() => Current.CurrentLevelIndex.Value;
    public string GetThemeName() => storage.Data.CurrentLevelsEventName;
    public string GetBundleName() => "thematics_event";
    public string GetConfigName() => books.GetConfigName() ?? "";
    /// <summary>
    /// The player sees the number within the open chapter, while GetCurrentLevelNumber gives the
    /// one in the whole book.
    /// </summary>
    public string GetLevelGameplayTitle() => Terms.Translate("Level N", books.GetCurrentLevelInChapter());
    /// <summary>
    /// Both parts start from zero after a win, so the sum belongs to the level being played.
    /// </summary>
    public int GetAttemptsAndRevivesCount() => Current.AttemptsCount + Current.RevivesCount;
}

public sealed class ThematicsEventLevelConfigController(ThematicsRemoteEventLevelsLoader levels) : ILevelConfigController
{
    public BaseLevelData? GetCurrentGameLevelConfig() => levels.GetLevelData();
}

public sealed class ThematicsEventModeStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.ThematicEvent;
}

public sealed class ThematicsEventGamePlayInitializer : BaseGameplayInitializer
{
    protected override ELevelMode LevelMode => ELevelMode.ThematicEvent;
}

public sealed class ThematicsEventSaveController : BaseSaveController
{
    /// <summary>Who closes the game between the last letter and the result has only that letter to type again.</summary>
    protected override void SaveField(bool updateSave)
    {
        // A completed field is not written, so the save keeps the state from before the last
        // letter. Saving it would bring the player back to a field with nothing left to type.
        if (!m_fieldController.IsFieldCompleted()) base.SaveField(updateSave);
    }
}

public sealed class ThematicsEventGamePlayInstaller : BaseDefaultGamePlayInstaller
{
    public override void InstallBindings()
    {
        // The common bindings come first; those below add what is particular to this mode.
        base.InstallBindings();
        Container.Bind<BaseEndgameController, ThematicsEventEndGameController>();
        Container.Bind<BaseEndMoveProcessor, DefaultEndMoveProcessor>();
        Container.Bind<BaseSaveController, ThematicsEventSaveController>();
        // Bound under both the base class and the interface, so that code asking for either gets
        // this mode's initializer.
        Container.Bind(typeof(ThematicsEventGamePlayInitializer), [typeof(BaseGameplayInitializer), typeof(IGameplayInitializer)]);
    }
}
