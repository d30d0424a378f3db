/*
 * Holds one record of the running level in memory and lets game signals change it. Initialize
 * takes up the stored record or makes a new one, then listens; DeInitialize stops that and drops
 * the record. Boosters, mistakes, solved letters and the active cell only touch the record, while
 * the end of a move, a revive and a forced save also pass it to SaveLevelsController through
 * UpdateSave. That last step is skipped once the level is won or while CanSaveLevel says no. The
 * record can be used only between Initialize and DeInitialize.
 */
using Newtonsoft.Json;
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Play;

/// <summary>
/// Keeps what is saved of the running level up to date. It is written at the end of every move, and whenever somebody asks for it; what
/// changes in between is written with the next move.
/// </summary>
public abstract class BaseSaveController
{
    [Inject] protected readonly BaseFieldController m_fieldController = null!;
    [Inject] readonly SaveLevelsController m_saveLevelsController = null!;
    [Inject] readonly SignalBus m_signalBus = null!;
    [Inject] readonly FieldCounterController m_fieldCounterController = null!;
    [Inject] readonly AnalyticsProvider m_analyticsProvider = null!;

    /// <summary>
    /// Emptied with Clear and not disposed, so that it can take the signals of the next level.
    /// </summary>
    readonly CompositeDisposable m_signals = [];
    BaseLevelData? m_levelData;
    string m_levelId = "";
    SaveLevelData? m_currentSaveData;
    /// <summary>
    /// Set when a clear signal reports a win; from then on UpdateSave writes nothing until the next
    /// Initialize.
    /// </summary>
    bool m_isSolved;

    protected string LevelId => m_levelId;

    protected SaveLevelData Save => m_currentSaveData ?? throw new InvalidOperationException("No level is being saved.");

    public virtual void Initialize(BaseLevelData levelData)
    {
        // Drops the signals of an earlier level first, or each handler would run twice and count a
        // mistake or a hint double.
        DeInitialize();
        (m_levelData, m_levelId, m_isSolved) = (levelData, levelData.GetLevelId(), false);
        // Needs the id and the level data set above: it looks up the one and describes a new
        // record from the other.
        m_currentSaveData = TakeUpSave();
        m_signalBus.Listen<LevelSaveClearSignal>(m_signals, OnSaveCleared);
        m_signalBus.Listen<BoosterUsedSignal>(m_signals, OnBoosterUsed);
        m_signalBus.Listen<LevelForceSaveSignal>(m_signals, OnForceSave);
        m_signalBus.Listen<LevelReviveSignal>(m_signals, OnLevelRevive);
        m_signalBus.Listen<LevelMistakeMadeSignal>(m_signals, OnMistakesCountChanged);
        m_signalBus.Listen<LetterRepeatCompletedSignal>(m_signals, OnEventLetterCompleted);
        m_signalBus.Listen<DebudCompleteLevelSignal>(m_signals, OnDebugLevelCompleted);
        m_signalBus.Listen<ActiveCellChangedSignal>(m_signals, OnEventActiveCellChanged);
        m_signalBus.Listen<LevelEndMoveSignal>(m_signals, OnEventEndMoveCompleted);
        m_signalBus.Listen<LevelPreviewsShowedSignal>(m_signals, _ => KeepPromises());
        m_fieldCounterController.OnCounterChanged += OnMoveCountChanged;
    }

    public virtual void DeInitialize()
    {
        m_signals.Clear();
        m_fieldCounterController.OnCounterChanged -= OnMoveCountChanged;
        m_currentSaveData = null;
    }

    /// <summary>The record of the running level.</summary>
    public SaveLevelData GetCurrentSave() => Save;

    public SaveLevelData? GetCurrentSave(string levelId) => m_saveLevelsController.GetSaveLevelData(levelId);

    /// <summary>Stores a record in place of the present one, even for a level that is not to be saved.</summary>
    public virtual void OverwriteSave(SaveLevelData saveLevelData)
    {
        m_currentSaveData = saveLevelData;
        // Goes past UpdateSave, so even a solved level is written. The id stays, so a later clear
        // still removes the entry of the level given to Initialize.
        m_saveLevelsController.SaveLevelData(saveLevelData);
    }

    /// <summary>
    /// Updates the parts with updateSave off, so that the record is written once and not three
    /// times.
    /// </summary>
    public virtual void SaveAll()
    {
        SaveMovesCount(updateSave: false);
        SaveField(updateSave: false);
        SaveActiveCell(updateSave: false);
        UpdateSave();
    }

    /// <summary>
    /// When false, UpdateSave writes nothing and TakeUpSave passes over a stored record.
    /// </summary>
    public virtual bool CanSaveLevel() => true;

    /// <summary>What is stored of the level; a new record, which is stored, if there is none or the level is not to be saved.</summary>
    SaveLevelData TakeUpSave()
    {
        if (CanSaveLevel() && GetCurrentSave(m_levelId) is { } stored) return stored;
        var save = new SaveLevelData(m_levelId);
        DescribeLevel(save);
        m_saveLevelsController.SaveLevelData(save);
        return save;
    }

    /// <summary>What of the level a record was made for: its stages, mask and tags.</summary>
    internal void DescribeLevel(SaveLevelData save)
    {
        // Without a variant the record stays as it is; while its mask is empty, RecordField tries
        // again.
        if (m_levelData?.GetCurrentLevelVariant() is not { } variant) return;
        save.MaxSublevelCount = variant.MaxSubLevelsCount;
        save.LevelTextEncrypted = variant.CurrentTextEncrypted;
        save.TagsText = JsonConvert.SerializeObject(variant.TagDataDictionary, Formatting.Indented);
    }

    protected virtual void UpdateSave()
    {
        if (CanSaveLevel() && !m_isSolved) m_saveLevelsController.SaveLevelData(Save);
    }

    /// <summary>A full board is not saved: it would be begun anew when it is loaded, and by the end of the frame the level is in the player's progress.</summary>
    protected virtual void SaveField(bool updateSave)
    {
        if (!m_fieldController.IsFieldCompleted()) RecordField();
        if (updateSave) UpdateSave();
    }

    void RecordField()
    {
        var save = Save;
        var (hidden, found) = (0, 0);
        save.OriginalText.Clear();
        foreach (var cell in m_fieldController.GetCellControllers())
        {
            save.OriginalText.Add(GetCellUserData(cell));
            if (cell.Data.EncryptedSymbolData is not { Encrypted: true }) continue;
            hidden++;
            if (cell.Data.SymbolData.IsCompleted) found++;
        }
        // Must follow the loop, as it looks at the new cells: a promise is dropped when its cell
        // is completed or there is no cell at that place.
        save.PromisedCells.RemoveAll(index => save.OriginalText.ElementAtOrDefault(index) is not { IsCompleted: false });
        // With 3 of 12 hidden letters found the stage is at 0.25; as the second of two stages, the
        // level is at (1 + 0.25) / 2 = 0.625. A board that hides nothing counts as 0, since 0 / 0
        // would give NaN.
        save.SetProgress(hidden == 0 ? 0 : (float)found / hidden);
        save.CompleteCellsCount = found;
        save.WordBlockers = GetWordBlockerIndexes();
        save.WordCurtainSaveDataList = GetCurtainSaveDataList();
        if (save.LevelTextEncrypted.Length == 0) DescribeLevel(save);
    }

    /// <summary>
    /// A cell that is not encrypted is stored as not completed, whatever its symbol says. The bomb
    /// goes in as a copy, so that the record does not hold the live object.
    /// </summary>
    protected virtual CellUserData GetCellUserData(CellController cell) => new()
    {
        Index = cell.Data.Index,
        Value = cell.Data.Value,
        IsCompleted = cell.Data.IsEncrypted && cell.Data.SymbolData.IsCompleted,
        HasDynamicCipherBlocker = cell.HasDynamicCipherBlocker,
        BombData = cell.BombView?.BombData.Copy(),
        BlockerData = cell.CellLockerController.Blocker is not { } blocker ? null : new BlockerData
        {
            StartLockCount = blocker.LockCount, CurrentLockCount = blocker.CurrentUnlockCount, UnlockIndexesList = blocker.UnlockIndexesList,
        },
        StickerStatusType = cell.StickerController is null ? StickerStatusType.Deactivated : StickerStatusType.Active,
        EventCurrencyData = cell.EventCurrency?.Data,
        HasFog = cell.FogWidget is { IsCompleted: false },
    };

    /// <summary>
    /// Words are numbered before they are filtered, so places count all of them: with the first and
    /// third of three blocked, this gives 0 and 2, not 0 and 1.
    /// </summary>
    protected virtual List<int> GetWordBlockerIndexes() =>
        [.. m_fieldController.GetWordsControllers().Index().Where(static word => word.Item.WordBlocker is not null).Select(static word => word.Index)];

    protected virtual void SaveActiveCell(bool updateSave)
    {
        // With no cell selected, the index recorded last stays.
        if (m_fieldController.PrimarySelectedCell is { } cell) Save.SelectedCellId = cell.Data.Index;
        if (updateSave) UpdateSave();
    }

    protected virtual void SaveMovesCount(bool updateSave)
    {
        Save.FieldCounterUsedCount = m_fieldCounterController.UsedCount;
        if (updateSave) UpdateSave();
    }

    protected virtual void OnClearSave(LevelSaveClearSignal signal) => m_saveLevelsController.RemoveLevelData(m_levelId);

    protected virtual void OnBoosterUsed() => Save.UsedHints++;

    protected virtual void OnForceSave() => SaveAll();

    protected virtual void OnLevelRevive()
    {
        Save.UsedRevives++;
        // Changed before SaveAll, so that the same write already has it.
        Save.IsUndecided = false;
        SaveAll();
    }

    protected virtual void OnMistakesCountChanged(LevelMistakeMadeSignal signal)
    {
        // Counted before it is reported, so the first mistake goes out as 1.
        Save.AllMistakesCount++;
        m_analyticsProvider.SendGameMistakeMade(Save.AllMistakesCount, Save.UniqueLetterCompletedCount, signal.Word);
    }

    protected virtual void OnDebugLevelCompleted(DebudCompleteLevelSignal signal)
    {
        // Without cells HasData is false, and a progress of 1 makes IsCompleted true. Nothing is
        // written here.
        Save.OriginalText.Clear();
        Save.Progress = 1;
        Save.NeedCompletedAnimation = signal.SkipStages;
    }

    protected virtual void OnEventActiveCellChanged() => SaveActiveCell(updateSave: false);

    protected virtual void OnEventEndMoveCompleted()
    {
        // The counter is not read in this method, because OnMoveCountChanged keeps it up to date
        // in the record.
        Save.MovesCount++;
        SaveField(updateSave: false);
        SaveActiveCell(updateSave: false);
        UpdateSave();
    }

    protected virtual void OnMoveCountChanged() => SaveMovesCount(updateSave: false);

    /// <summary>The board of a solved level stays on the screen for a while, and must not be saved as one to go on with.</summary>
    void OnSaveCleared(LevelSaveClearSignal signal)
    {
        OnClearSave(signal);
        // After a win this keeps a later end of move from storing the removed record again; after
        // a loss, writes go on.
        m_isSolved = signal.IsWin;
    }

    /// <summary>Opens what a hint was still to reach when the process was killed.</summary>
    void KeepPromises()
    {
        var (promised, cells) = (Save.PromisedCells, m_fieldController.GetCellControllers());
        // Replaced before any cell is opened, so a save made on the way changes the new list and
        // not the one being gone through. A cell that is still locked is passed over, and its
        // promise is gone.
        Save.PromisedCells = [];
        foreach (var cell in promised.Select(cells.ElementAtOrDefault).OfType<CellController>().ToArray())
            if (!cell.HasLockerOnCell()) m_fieldController.TryToSetValue(cell, cell.Data.SymbolData.ResultValue, LetterSource.Hint, selectNextCell: true);
    }

    void OnEventLetterCompleted()
    {
        Save.UniqueLetterCompletedCount++;
        m_analyticsProvider.SendCompleteLetterEvent(Save.UniqueLetterCompletedCount);
    }

    /// <summary>
    /// Words without a curtain are left out, so a place in this list is not the place of the word.
    /// </summary>
    List<WordCurtainSaveData> GetCurtainSaveDataList() =>
        [.. m_fieldController.GetWordsControllers().Select(static word => word.CurtainWidget?.GetSaveData()).OfType<WordCurtainSaveData>()];
}
