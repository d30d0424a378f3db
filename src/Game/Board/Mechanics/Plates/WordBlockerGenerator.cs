/*
 * Covers the words of tagged cells with plates and counts them down after each move without a
 * mistake. GenerateMechanics spawns or reuses a plate per word, and MechanicProcess lowers its
 * number. A plate that has broken calls Remove itself once its animation is over.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>Lays plates over words, which every move without a mistake brings nearer to breaking.</summary>
public sealed class WordBlockerGenerator(NodePool<WordBlocker> pool) : BaseFieldMechanicGenerator
{
    /// <summary>No level has more letters.</summary>
    public const int MostMoves = 500;

    readonly SpawnedViews<WordBlocker> m_spawnedObjects = new(pool);

    public override string GetName() => "[ПЛАСТИНЫ]";
    public override int Priority => 0;

    public override async Task GenerateMechanics()
    {
        var save = m_saveLevelsController.GetSaveLevelData(m_baseFieldController.LevelId) is { HasData: true } begun ? begun : null;
        var words = m_baseFieldController.GetWordsControllers();
        foreach (var tag in m_tagParseData)
        {
            // On a resumed level the solved cells are taken off: a tag of 20 with 12 solved leaves
            // 8, while a tag of 10 gives -2 and lays no plate.
            var counter = (tag.ReadNumber(1, MostMoves) ?? 0) - (save?.CompleteCellsCount ?? 0);
            if (counter < 1) continue;
            // Distinct keeps a word with several tagged cells from being set up repeatedly. If two
            // tags share a word, the later one resets the same plate.
            foreach (var word in GetTaggedCells(tag).Select(static cell => cell.Word).Distinct())
                if (save is null || save.WordBlockers.Contains(words.IndexOf(word))) (word.WordBlocker ?? CreateWordBlocker()).Init(counter, word);
        }
        await Wait.EndOfFrame();
    }

    public WordBlocker CreateWordBlocker()
    {
        var blocker = m_spawnedObjects.Spawn();
        blocker.InitGenerator(this);
        return blocker;
    }

    public void Remove(WordBlocker blocker) => m_spawnedObjects.Despawn(blocker);

    public override void DeInitialize()
    {
        base.DeInitialize();
        // DeInit stops the running tweens first, so no delayed Remove reaches a plate already back
        // in the pool.
        foreach (var blocker in m_spawnedObjects.Views) blocker.DeInit();
        m_spawnedObjects.DespawnAll();
    }

    protected override void MechanicProcess(EndMoveData endMoveData)
    {
        if (endMoveData.IsMistake) return;
        foreach (var word in m_baseFieldController.GetWordsControllers()) word.WordBlocker?.ReduceCounter(1);
    }
}
