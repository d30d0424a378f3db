/*
 * Takes a level from its data to a playable board through Init, swaps in the board of a later
 * stage through CompleteStage, and takes everything down through DeInit. Init settles the stage,
 * the parsed level and the save before the board is built, because the later steps read
 * SaveLevelData. Both ways of setting up pass through InitSaves, where CheckCurrentSave decides
 * between going on with the stored record and a fresh one. InitializeField and DeInitializeField
 * handle the board alone. Subclasses supply the mode and may replace single steps.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Events;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Services;

namespace Zarnock.Game.Play;

public interface IGameplayInitializer
{
    /// <param name="complete">Called when the level can be played.</param>
    /// <param name="autoselectCell">Selects the cell at which the player left, or the first one.</param>
    Task Init(BaseLevelData levelData, Action? complete = null, bool autoselectCell = true);
    void DeInit();
}

/// <summary>Makes a level playable and takes it down again. The order of the steps is relied on.</summary>
public abstract class BaseGameplayInitializer : IGameplayInitializer
{
    /// <summary>A level that was begun, however little was done, is not untouched.</summary>
    const float StartedProgress = 0.001f;

    [Inject] readonly BaseHighlightingProcessor m_baseHighlightingProcessor = null!;
    [Inject] readonly IKeyboardController m_keyboardController = null!;
    [Inject] readonly InAppHintPromotionController m_hintPromotionController = null!;
    [Inject] readonly FieldCounterController m_fieldCounterController = null!;
    [Inject] readonly BaseSaveController m_saveController = null!;
    [Inject] readonly BaseFieldController m_fieldController = null!;
    [Inject] readonly BaseEndgameController m_baseEndgameController = null!;
    [Inject] readonly LevelSegmentationLevelDataProcessor m_levelSegmentationLevelDataProcessor = null!;
    [Inject] readonly LevelCorrectChecker m_levelCorrectChecker = null!;
    [Inject] readonly HintController m_hintController = null!;
    [Inject] readonly FieldGeneratorFactory m_fieldGeneratorFactory = null!;
    [Inject] readonly IFieldMechanicsController m_fieldMechanicsController = null!;
    [Inject] readonly EventCurrencyController m_eventCurrencyController = null!;
    [Inject] readonly LevelRecords m_levelRecords = null!;

    /// <summary>
    /// Kept so that the board can be taken down by the generator that built it. It is null until
    /// InitializeField has run, which is why the teardown steps tolerate null.
    /// </summary>
    IFieldGenerator? m_fieldGenerator;

    protected BaseLevelData LevelConfig { get; private set; } = null!;

    /// <summary>What is saved of the level, as it is being set up.</summary>
    public SaveLevelData SaveLevelData { get; private set; } = null!;

    protected abstract ELevelMode LevelMode { get; }

    public virtual async Task Init(BaseLevelData levelData, Action? complete = null, bool autoselectCell = true)
    {
        LevelConfig = levelData;
        LevelDataProvider.Begin(levelData);
        m_levelSegmentationLevelDataProcessor.ProcessLevelData(levelData, LevelMode);
        // Comes before InitSaves, because a fresh record takes its stage from the variant that is
        // set here.
        RestoreStage(levelData);
        levelData.ParseLevel();
        m_hintPromotionController.Initialize();
        InitSaves(levelData);

        var counterType = GetFieldCounterType();
        m_fieldCounterController.Initialize(levelData, counterType);
        await InitializeField(levelData, isCompletedStage: false);
        m_keyboardController.Init(levelData, SaveLevelData);
        m_hintController.Initialize(levelData);
        m_baseEndgameController.Init(levelData);
        m_fieldController.SetFade(isShow: true, immediate: false, isStageCompleted: false);
        m_fieldController.UpdateRootOffsets();
        if (autoselectCell) m_fieldController.SelectCellByIndex(SaveLevelData.SelectedCellId);
        m_baseHighlightingProcessor.Initialize();
        m_saveController.SaveAll();
        complete?.Invoke();
    }

    public virtual void DeInit()
    {
        // From here on CurrentData is null and MaxCipherLength is −1, so the steps below cannot
        // rely on the static level.
        LevelDataProvider.End();
        m_baseHighlightingProcessor.DeInitialize();
        m_hintPromotionController.DeInitialize();
        m_fieldCounterController.DeInitialize();
        m_hintController.DeInitialize();
        m_fieldGenerator?.DeInitialize();
        m_keyboardController.Deinit();
        m_fieldController.DeInit();
        m_saveController.DeInitialize();
        m_baseEndgameController.DeInit();
        m_fieldMechanicsController.DeInitialize();
        m_eventCurrencyController.DeInitialize();
    }

    /// <summary>Brings the next stage of a level that is at it already.</summary>
    public virtual async Task CompleteStage(BaseLevelData levelData)
    {
        // Only what hangs on the board and its save is taken down. The hints, the field counter,
        // the endgame controller and the level in LevelDataProvider are left alone, so what they
        // hold carries over from stage to stage.
        m_baseHighlightingProcessor.DeInitialize();
        m_keyboardController.Deinit();
        m_fieldController.StageCompleted();
        m_fieldController.DeInit();
        m_fieldMechanicsController.DeInitialize();
        m_fieldGenerator?.DeInitialize();
        m_eventCurrencyController.DeInitialize();
        m_saveController.DeInitialize();

        LevelConfig = levelData;
        // The stage is not chosen here; the level data has to point to the next one already, and a
        // fresh record takes its index from there.
        levelData.ParseLevel();
        InitSaves(levelData);
        await InitializeField(levelData, isCompletedStage: true);
        m_fieldController.SelectCellByIndex(SaveLevelData.SelectedCellId);
        m_keyboardController.Init(levelData, SaveLevelData);
        m_baseHighlightingProcessor.Initialize();
        m_fieldController.UpdateRootOffsets();
        m_saveController.SaveAll();
    }

    /// <summary>Builds only the board, as for another size of it.</summary>
    public virtual Task InitializeField(BaseLevelData levelData, bool isCompletedStage)
    {
        // Stored before generation starts, so DeInit reaches the generator even while its task is
        // still running.
        m_fieldGenerator = GetFieldGenerator();
        return m_fieldGenerator.Generate(levelData, m_fieldController, isCompletedStage);
    }

    /// <summary>
    /// Clears the board and what lies on it, while save, keyboard, hints and counter stay up, so
    /// that InitializeField can build it again.
    /// </summary>
    public virtual void DeInitializeField()
    {
        m_fieldMechanicsController.DeInitialize();
        m_eventCurrencyController.DeInitialize();
        m_fieldController.DeInit();
    }

    protected virtual IFieldGenerator GetFieldGenerator() => m_fieldGeneratorFactory.Create<DefaultFieldGenerator>();

    protected virtual void InitSaves(BaseLevelData levelData)
    {
        m_saveController.Initialize(levelData);
        CheckCurrentSave();
    }

    /// <summary>Begins the record anew where it holds a finished board, or one that the level no longer has.</summary>
    protected virtual void CheckCurrentSave()
    {
        var save = m_saveController.GetCurrentSave();
        // Where CanSaveLevel is false, the level starts from a fresh record whatever the stored
        // one holds. A record that goes on without data loses its claimed currency only at stage
        // 0; at stage 2 it keeps what the stages before have brought.
        var goesOn = m_saveController.CanSaveLevel() && CheckCorrectSaveData(save);
        // A new board has all its tokens again, also those that were taken from one that is gone.
        if (!goesOn || save is { HasData: false, CurrentSublevelIndex: 0 }) m_eventCurrencyController.ResetClaimedCurrency(save.LevelID);
        if (goesOn)
        {
            m_saveController.DescribeLevel(save);
            SaveLevelData = save;
            return;
        }
        m_levelRecords.Forget(save.LevelID);
        SaveLevelData = ClearCurrentSave(save);
        m_saveController.OverwriteSave(SaveLevelData);
    }

    /// <summary>
    /// Finished means that the record has data and all its cells are completed. TrueForAll is also
    /// true for an empty list, so data without cells begins anew. Only an unfinished record is put
    /// to CanGoOn.
    /// </summary>
    protected virtual bool CheckCorrectSaveData(SaveLevelData save) =>
        !(save.HasData && save.OriginalText.TrueForAll(static cell => cell.IsCompleted)) && m_levelCorrectChecker.CanGoOn(save, LevelConfig);

    protected virtual SaveLevelData ClearCurrentSave(SaveLevelData save)
    {
        // Only the id and the stage carry over. The stage comes from the level, not from the old
        // record, and is 0 for a level without a variant.
        var stage = LevelConfig.GetCurrentLevelVariant()?.CurrentSubLevelIndex ?? 0;
        var fresh = new SaveLevelData(save.LevelID) { Progress = StartedProgress, CurrentSublevelIndex = stage };
        m_saveController.DescribeLevel(fresh);
        return fresh;
    }

    protected virtual EFieldCounterType GetFieldCounterType() => EFieldCounterType.Mistakes;

    /// <summary>New content may have fewer stages than there were when the level was left.</summary>
    void RestoreStage(BaseLevelData levelData)
    {
        if (levelData.GetCurrentLevelVariant() is not { } variant) return;
        var stage = m_saveController.GetCurrentSave(levelData.GetLevelId())?.CurrentSublevelIndex ?? 0;
        // With 3 stages a saved index of 2 is kept, while 3 falls back to 0; without a save it is
        // 0 too.
        variant.CurrentSubLevelIndex = stage < variant.GetQuoteTextList().Count ? stage : 0;
    }
}
