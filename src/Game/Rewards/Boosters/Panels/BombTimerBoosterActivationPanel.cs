using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>The bomb that counts gets more moves. Those after it get theirs when their turn comes.</summary>
public sealed class BombTimerBoosterActivationPanel : MechanicBoosterActivationPanel
{
    protected override Color LineColor => Kit.Gold;

    protected override Node? FindTarget(CellController cell) => cell.BombView is { BombData.BombState: BombState.Active } bomb ? bomb.ActiveAlarmTransform.Node : null;

    protected override bool IsInSight(List<CellController> cells) => cells[0].IsCellFullyVisibleOnCell();

    protected override void Ease(CellController cell, float delay)
    {
        cell.BombView?.AddBombTimerCount(Config.Count);
        cell.BombView?.PlayPreBoosterAnimation(delay);
    }
}
