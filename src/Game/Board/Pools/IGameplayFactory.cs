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

    /// <summary>Those that are back already, the last to come back first.</summary>
    Blocker[] GetInactiveBlockers();
    BombView[] GetInactiveBombs();
}
