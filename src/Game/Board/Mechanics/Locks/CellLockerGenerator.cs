/*
 * Reads from a level's first tag which locks it wants, puts them on the cells and owns them until
 * they are despawned. Initialize must run first, as it fetches the factory and the level id and
 * parses the counts and places. GenerateMechanics then either restores the locks of a saved game
 * or places new ones, first those with a set cell and then the random ones. Both ways go through
 * SpawnBlocker, whose list is what Remove and DeInitialize work from.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Zarnock.Engine;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Timer;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Board;

/// <summary>Puts locks on cells: where the level says, or so many anywhere.</summary>
public sealed class CellLockerGenerator(GameplayFactoryProvider gameplayFactoryProvider, LevelTimerStorageModel levelTimerStorageModel)
    : BaseCellLockerGenerator
{
    /// <summary>Shorter words have no cell with two neighbours.</summary>
    const int MinWordLength = 3;
    const int MostAnywhere = 100;

    readonly List<Blocker> m_spawnedBlockers = [];

    /// <summary>By the cells' indexes, how many neighbours each lock wants.</summary>
    readonly OrderedDictionary<int, int> m_manualLockers = [];
    IGameplayFactory m_gameplayFactory = null!;
    string m_levelId = "";
    int m_onceLockerCount, m_twiceLockerCount;

    public override string GetName() => "[ЛОКЕРЫ]";
    public override int Priority => 3;

    /// <summary>
    /// What the level asks for, not what stands on the board: a lock that finds no fitting cell is
    /// still counted.
    /// </summary>
    public int LockersCount => m_onceLockerCount + m_twiceLockerCount + m_manualLockers.Count;

    public override void Initialize(BaseFieldController fieldController, List<TagParseData> tagParseData)
    {
        base.Initialize(fieldController, tagParseData);
        m_gameplayFactory = gameplayFactoryProvider.GetGameplayFactory();
        m_levelId = fieldController.LevelId;
        m_onceLockerCount = tagParseData[0].ReadNumber(0, MostAnywhere, BlockerStaticProvider.OnceLockerTag) ?? 0;
        m_twiceLockerCount = tagParseData[0].ReadNumber(0, MostAnywhere, BlockerStaticProvider.DoubleLockerTag) ?? 0;
        var text = fieldController.LevelData?.GetCurrentLevelVariant()?.CurrentTextOriginal ?? "";
        // With "[12-2]" the symbol at 12 is turned into a cell index, and that cell gets a count
        // of 2. The text must have at least 13 symbols; a place beyond it, or a number too big for
        // an int, is logged and skipped. A cell named twice keeps the later count.
        foreach (Match match in BlockerStaticProvider.LockerPattern.Matches(tagParseData[0].Parameters.GetValueOrDefault("set", "")))
            if (int.TryParse(match.Groups[1].ValueSpan, out var place) && place < text.Length && int.TryParse(match.Groups[2].ValueSpan, out var count))
                m_manualLockers[TagParseUtils.GetCellIndexBySymbolIndex(text, place)] = count;
            else Log.Error($"There is no place for the lock {match.Value} of level {m_levelId}.");
    }

    public override async Task GenerateMechanics()
    {
        if (LockersCount == 0) return;
        // A begun game must not draw random cells again, or its locks would move each time it is
        // opened.
        if (m_saveLevelsController.GetSaveLevelData(m_levelId) is { HasData: true } save) Restore(save);
        else PlaceNew();
        await Wait.EndOfFrame();
    }

    public Blocker SpawnBlocker(BlockerData data)
    {
        var blocker = m_gameplayFactory.SpawnBlocker();
        blocker.Bind(this);
        blocker.Init(data);
        m_spawnedBlockers.Add(blocker);
        return blocker;
    }

    /// <summary>
    /// Only reports the opening; the lock stays in the list until Remove. Without save data the
    /// signal still goes out, with -1 as its turn.
    /// </summary>
    public void OnLockerUnlocked(Blocker blocker)
    {
        var save = m_saveLevelsController.GetSaveLevelData(m_levelId);
        if (save is null) ProjectDebug.SendCrashlytics("[OnLockerUnlocked] saveData = null!");
        m_signalBus.TryFire(new LockerUnlockedSignal(m_levelId, new BlockerUnlockData
        {
            LockCount = blocker.LockCount, CellIndex = blocker.CellIndex, Turn = save?.MovesCount ?? -1,
            Time = levelTimerStorageModel.Data.GetSeconds(m_levelId).ToString(CultureInfo.InvariantCulture),
        }));
    }

    /// <summary>The lock has flown apart.</summary>
    public void Remove(Blocker blocker)
    {
        // A lock that is no longer in the list is ignored, so a second call can't despawn it
        // twice.
        if (!m_spawnedBlockers.Remove(blocker)) return;
        blocker.DeInit();
        m_gameplayFactory.DespawnBlocker(blocker);
    }

    /// <summary>
    /// Locks are taken from the end of the list until it is empty, because Remove shortens the list
    /// and a foreach over it would throw.
    /// </summary>
    public override void DeInitialize()
    {
        base.DeInitialize();
        while (m_spawnedBlockers.Count > 0) Remove(m_spawnedBlockers[^1]);
        m_levelId = "";
    }

    /// <summary>
    /// Brings back only locks that still hold, each with its saved counts. Entries without a cell
    /// are passed over, and so are cells for which AreNeighboursCompleted is true, as no neighbour
    /// is left there to open the lock. The stored totals stay as they are.
    /// </summary>
    void Restore(SaveLevelData save)
    {
        var cells = m_baseFieldController.GetCellControllers();
        foreach (var saved in save.OriginalText)
            if (saved.BlockerData is { StartLockCount: > 0, CurrentLockCount: > 0 } data && cells.ElementAtOrDefault(saved.Index) is { } cell && !AreNeighboursCompleted(cell))
                cell.InitLocker(SpawnBlocker(data));
    }

    /// <summary>
    /// The order matters: set places come before random ones can take them, and double locks before
    /// single ones, which fit in more cells and would use up the room.
    /// </summary>
    void PlaceNew()
    {
        foreach (var (index, count) in m_manualLockers)
            if (m_baseFieldController.GetCellControllers().ElementAtOrDefault(index) is { } cell && CanLock(cell, count)) Lock(cell, count);
        PlaceRandom(count: 2, m_twiceLockerCount);
        PlaceRandom(count: 1, m_onceLockerCount);
        // Counted from the locks that were really placed, which can be fewer than the tag asks
        // for.
        BlockerStaticProvider.SetOnceBlockerCount(m_levelId, m_spawnedBlockers.Count(static blocker => blocker.LockCount == 1));
        BlockerStaticProvider.SetTwiceBlockerCount(m_levelId, m_spawnedBlockers.Count(static blocker => blocker.LockCount == 2));
    }

    void Lock(CellController cell, int count) => cell.InitLocker(SpawnBlocker(new BlockerData { StartLockCount = count, CurrentLockCount = count }));

    /// <summary>Whether a lock that the level wants on a cell could ever open there.</summary>
    bool CanLock(CellController cell, int count)
    {
        if (cell.IsCompleted() || cell.HasLockerOnCell()) return false;
        var cells = m_baseFieldController.GetCellControllers();
        var (index, last) = (cell.Data.Index, cells.Count - 1);
        // The order of the cases keeps the indexes in range. A single lock at either end looks
        // only inwards, and the general case for 1 is reached only when both neighbours exist. On
        // a board of one cell index 0 is also the last, so the second case gives false before cell
        // -1 could be read.
        return count switch
        {
            2 => index > 0 && index < last && IsFree(index - 1) && IsFree(index + 1),
            1 when index == 0 => index < last && IsFree(1),
            1 when index == last => IsFree(last - 1),
            1 => IsInWord(index - 1) || IsInWord(index + 1),
            _ => false,
        };

        bool IsInWord(int i) => cells[i].Word == cell.Word;
        // Two double locks may not stand side by side: on cells 4 and 5 each would wait for the
        // other's letter, and neither could open.
        bool IsFree(int i) => IsInWord(i) && !cells[i].IsCompleted() && cells[i].CellLockerController.Blocker?.LockCount != 2;
    }

    /// <summary>Locks cells anywhere until there are enough, or no word can take another one.</summary>
    void PlaceRandom(int count, int amount)
    {
        var words = m_baseFieldController.GetWordsControllers().FindAll(static word => word.Cells.Count >= MinWordLength && !word.HasBomb());
        while (amount > 0 && words.Count > 0)
        {
            var word = words.Random();
            // Leaves out the first and last cell, so a word of 5 offers cells 1 to 3 and each
            // candidate has a neighbour on both sides.
            var cells = word.Cells.GetRange(1, word.Cells.Count - 2).FindAll(cell => CanLockAnywhere(cell, count));
            if (cells.Count == 0)
            {
                // Dropping a word with no fitting cell is what ends the loop when the amount can't
                // be reached.
                words.Remove(word);
                continue;
            }
            Lock(cells.Random(), count);
            amount--;
        }
    }

    /// <summary>
    /// Takes inner cells only, as both neighbours are used without a null check. If one neighbour
    /// is solved and the other isn't, a single lock fits but a double one doesn't, for it needs two
    /// letters still to be found.
    /// </summary>
    static bool CanLockAnywhere(CellController cell, int count)
    {
        if (cell.StickerController is not null || cell.IsCompleted() || cell.HasLockerOnCell()) return false;
        var (previous, next) = NeighboursOf(cell);
        if (previous!.HasLockerOnCell() || next!.HasLockerOnCell()) return false;
        return count == 2 ? !previous.IsCompleted() && !next.IsCompleted() : !previous.IsCompleted() || !next.IsCompleted();
    }
}
