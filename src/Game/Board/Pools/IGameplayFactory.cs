namespace Zarnock.Game.Board;

/// <summary>Lends what a board is made of, in the make of the mode that is played.</summary>
public interface IGameplayFactory
{
    WordController SpawnWord();
    CellController SpawnCell();
    FieldRowItem SpawnRow();
    Blocker SpawnBlocker();
    BombView SpawnBombView();

    void DespawnWord(WordController word);
    void DespawnCell(CellController cell);
    void DespawnRow(FieldRowItem row);
    void DespawnBlocker(Blocker blocker);
    void DespawnBomb(BombView bomb);

    /// <summary>Those that are back already.</summary>
    Blocker[] GetInactiveBlockers();
    BombView[] GetInactiveBombs();
}

public class DefaultGameplayFactory(WordsPool words, CellsPool cells, RowsPool rows, BlockersPool blockers, BombsPool bombs) : IGameplayFactory
{
    public virtual WordController SpawnWord() => words.Spawn();
    public CellController SpawnCell() => cells.Spawn();
    public FieldRowItem SpawnRow() => rows.Spawn();
    public Blocker SpawnBlocker() => blockers.Spawn();
    public BombView SpawnBombView() => bombs.Spawn();

    public virtual void DespawnWord(WordController word) => words.Despawn(word);
    public void DespawnCell(CellController cell) => cells.Despawn(cell);
    public void DespawnRow(FieldRowItem row) => rows.Despawn(row);
    public void DespawnBlocker(Blocker blocker) => blockers.Despawn(blocker);
    public void DespawnBomb(BombView bomb) => bombs.Despawn(bomb);

    public Blocker[] GetInactiveBlockers() => [.. blockers.Inactive];
    public BombView[] GetInactiveBombs() => [.. bombs.Inactive];
}
