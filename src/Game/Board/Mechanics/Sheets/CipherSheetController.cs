using System.Globalization;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>Holds the sheets of the running board, and remembers for each level in progress which one is on top.</summary>
public sealed class CipherSheetController(CipherSheetStorageModel storageModel, CipherSheetConfig config, SignalBus signalBus)
    : IAppPostLoadInit, IInitializable
{
    public const string Tag = LevelTags.Sheets;

    List<CipherSheetData> m_cipherSheetData = [];

    public int Order => 0;

    Dictionary<string, CipherSheetStorageItem> Items => storageModel.Data.LevelItems;

    public void Initialize()
    {
        signalBus.Subscribe<Play.LevelStartedSignal>(OnLevelStarted);
        signalBus.Subscribe<LevelCompletedSignal>(OnLevelCompleted);
        signalBus.Subscribe<LevelFailedSignal>(OnLevelFailed);
        signalBus.Subscribe<LevelReviveSignal>(OnLevelRevive);
        signalBus.Subscribe<LevelFailedStatusChangedSignal>(OnFailedStatusChanged);
        signalBus.Subscribe<LevelEndSignal>(OnLevelEnd);
    }

    /// <summary>A lost level begins anew, unless the player is still to say whether it goes on.</summary>
    public void PostLoadInit()
    {
        foreach (var (levelId, item) in Items.ToArray())
            if (item.IsLevelFailed) Forget(levelId);
    }

    /// <param name="sheets">In the order in which they are used. The list is kept, as a pile: the first one last.</param>
    public void SetCipherSheet(List<CipherSheetData> sheets)
    {
        sheets.Reverse();
        m_cipherSheetData = sheets;
    }

    /// <summary>From the bottom to the top.</summary>
    public List<CipherSheetData> GetCipherSheetData() => m_cipherSheetData;

    /// <summary>The widest one for numbers that are longer than any.</summary>
    public CipherSheetElementSizeData? GetSizeData(int cipherLength) =>
        config.ElementSizeList.Find(data => data.CipherLength == cipherLength) ?? config.ElementSizeList.MaxBy(static data => data.CipherLength);

    /// <summary>A letter's number as the board shows it; empty for what has none.</summary>
    public static string GetSymbolIndex(BaseLevelData levelData, string symbol, bool useZeros, int maxCipherLength) =>
        levelData.GetSymbolsList().Find(data => data.Symbol == symbol) is { Index: >= 0 } found
            ? found.Index.ToString(CultureInfo.InvariantCulture).PadLeft(useZeros ? maxCipherLength : 0, '0')
            : "";

    public int GetCurrentSheetIndex(string levelId) => Items.GetValueOrDefault(levelId)?.CurrentSheetIndex ?? -1;
    public bool IsSheetCompleted(string levelId) => Items.GetValueOrDefault(levelId)?.SheetCompleted ?? false;

    public void UpdateCurrentSheetIndex(string levelId, int index)
    {
        ItemOf(levelId).CurrentSheetIndex = index;
        storageModel.Save();
    }

    public void SetSheetCompleted(string levelId)
    {
        ItemOf(levelId).SheetCompleted = true;
        storageModel.Save();
    }

    public bool TryGetCurrentCipherSheetData(string levelId, out CipherSheetData data) =>
        (data = m_cipherSheetData.ElementAtOrDefault(GetCurrentSheetIndex(levelId))).SymbolDataList is not null;

    /// <summary>The board of the level is a new one, and so are its sheets.</summary>
    public void Forget(string levelId)
    {
        if (Items.Remove(levelId)) storageModel.Save();
    }

    CipherSheetStorageItem ItemOf(string levelId) => Items.TryGetValue(levelId, out var item) ? item : Items[levelId] = new();

    void SetFailed(string levelId, bool isFailed)
    {
        if (!Items.TryGetValue(levelId, out var item)) return;
        item.IsLevelFailed = isFailed;
        storageModel.Save();
    }

    void OnLevelStarted(Play.LevelStartedSignal signal)
    {
        if (Items.TryAdd(signal.LevelId, new())) storageModel.Save();
    }

    void OnLevelCompleted(LevelCompletedSignal signal) => Forget(signal.LevelId);
    void OnLevelFailed(LevelFailedSignal signal) => SetFailed(signal.LevelId, true);
    void OnLevelRevive(LevelReviveSignal signal) => SetFailed(signal.LevelId, false);
    void OnFailedStatusChanged(LevelFailedStatusChangedSignal signal) => SetFailed(signal.LevelId, signal.IsLevelFailed);

    void OnLevelEnd(LevelEndSignal signal)
    {
        if (!signal.IsWin) Forget(signal.LevelId);
    }
}
