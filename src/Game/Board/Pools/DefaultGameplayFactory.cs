/*
 * Lends and takes back board parts by passing each call to the pool for that kind of part.
 */
namespace Zarnock.Game.Board;

public class DefaultGameplayFactory(WordsPool words, CellsPool cells, RowsPool rows, BlockersPool blockers, BombsPool bombs) : IGameplayFactory
{
    public virtual WordController SpawnWord() => words.Spawn();
    public CellController SpawnCell() => cells.Spawn();
    public FieldRowItem SpawnRow() => rows.Spawn();
    public Blocker SpawnBlocker() => blockers.Spawn();
    public BombView SpawnBombView() => bombs.Spawn();

    /// <summary>
    /// Virtual like SpawnWord: a subclass that lends words from another pool has to take them back
    /// there too.
    /// </summary>
    public virtual void DespawnWord(WordController word) => words.Despawn(word);
    public void DespawnCell(CellController cell) => cells.Despawn(cell);
    public void DespawnRow(FieldRowItem row) => rows.Despawn(row);
    public void DespawnBlocker(Blocker blocker) => blockers.Despawn(blocker);
    public void DespawnBomb(BombView bomb) => bombs.Despawn(bomb);

    /// <summary>
    /// Reversed to give the last returned first. The result is a new array, so spawning while
    /// walking it doesn't disturb it.
    /// </summary>
    public Blocker[] GetInactiveBlockers() => [.. blockers.Inactive.Reverse()];
    public BombView[] GetInactiveBombs() => [.. bombs.Inactive.Reverse()];
}
