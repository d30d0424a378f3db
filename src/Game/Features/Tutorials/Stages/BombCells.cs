using Zarnock.Game.Board;

namespace Zarnock.Game.Features.Tutorials;

static class BombCells
{
    extension(List<CellController> cells)
    {
        /// <summary>In the order of the board. One that is defused is seen for a moment longer, and is none any more.</summary>
        public List<BombView> Bombs => [.. cells.Select(static cell => cell.BombView).OfType<BombView>().Where(static bomb => bomb.BombData.BombState != BombState.Resolved)];

        /// <summary>The one through which the player is led: that of the bomb that counts, or else the first.</summary>
        public CellController? GuidedBombCell => (cells.Bombs.Find(static bomb => bomb.BombData.BombState == BombState.Active) ?? cells.Bombs.FirstOrDefault())?.CellController;
    }
}
