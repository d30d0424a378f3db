using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Keyboard;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Makes a level of the guided start playable: always from its beginning, and without hints or anything on its board.</summary>
public sealed class GameplayTutorialLevelInitializer(
    IKeyboardController keyboardController,
    BaseFieldController fieldController,
    FieldCounterController fieldCounterController,
    BaseSaveController saveController,
    BaseEndgameController endgameController,
    BaseHighlightingProcessor highlightingProcessor,
    FieldGeneratorFactory fieldGeneratorFactory) : IGameplayInitializer
{
    /// <summary>A level that was begun, however little was done, is not untouched.</summary>
    const float StartedProgress = 0.001f;

    BaseLevelData? m_levelConfig;

    /// <summary>Ends when the board has appeared, cell by cell.</summary>
    public async Task Init(BaseLevelData levelData, Action? complete = null, bool autoselectCell = true)
    {
        m_levelConfig = levelData;
        levelData.ParseLevel();
        saveController.Initialize(levelData);
        fieldCounterController.Initialize(levelData, EFieldCounterType.Mistakes);
        var save = new SaveLevelData(levelData.GetLevelId()) { Progress = StartedProgress };
        saveController.OverwriteSave(save);

        await fieldGeneratorFactory.Create<GameplayTutorialFieldGenerator>().Generate(levelData, fieldController, isCompleteStage: false);

        keyboardController.Init(levelData, save);
        endgameController.Init(levelData);
        highlightingProcessor.Initialize();
        if (autoselectCell) fieldController.SelectCellByIndex(save.SelectedCellId);
        fieldController.UpdateRootOffsets();
        saveController.SaveAll();
        // Last: the screen goes on by switching off some of the keys.
        complete?.Invoke();
    }

    public void DeInit()
    {
        if (LevelDataProvider.CurrentData == m_levelConfig) LevelDataProvider.End();
        highlightingProcessor.DeInitialize();
        fieldCounterController.DeInitialize();
        keyboardController.Deinit();
        fieldController.DeInit();
        saveController.DeInitialize();
        endgameController.DeInit();
    }
}

public sealed class GameplayTutorialKeyboardController : BaseKeyboardController
{
    protected override void InitKeyboardDecor(Engine.Platform.SystemLanguage language) { }
}

public sealed class GameplayTutorialSaveController : BaseSaveController
{
    public override bool CanSaveLevel() => false;
}
