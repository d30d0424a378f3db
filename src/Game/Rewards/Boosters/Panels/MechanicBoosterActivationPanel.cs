using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>Draws a line to each lock or bomb that it eases, and has the level saved as it is then.</summary>
public abstract class MechanicBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    /// <summary>Until a lock has become what it is to be.</summary>
    const float ChangeTime = 0.55f;

    protected abstract Color LineColor { get; }

    /// <summary>Null for a cell that has nothing to ease.</summary>
    protected abstract Node? FindTarget(CellController cell);

    /// <summary>Whether the board stays where it is. Most can be changed out of sight, as long as one is seen.</summary>
    protected virtual bool IsInSight(List<CellController> cells) => cells.Exists(cell => cell.IsCellVisibleOnField());

    /// <param name="delay">Until its line arrives.</param>
    protected abstract void Ease(CellController cell, float delay);

    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<BaseFieldController>() is not { } field) return false;
        var cells = field.GetCellControllers().FindAll(cell => FindTarget(cell) is not null);
        if (cells.Count == 0) return true;
        if (!IsInSight(cells)) await WaitForFocus(field, cells[0]);
        await Reveal();
        foreach (var cell in cells)
        {
            if (cell.IsCellVisibleOnField() && FindTarget(cell) is { } target) _ = BoosterFlights.Line(m_linesContainer, Origin, target.Middle(), LineColor);
            Ease(cell, BoosterFlights.LineInTime);
        }
        await Pause(BoosterFlights.LineInTime + ChangeTime);
        ActivateBooster();
        SignalBus.TryFire(new LevelForceSaveSignal());
        return true;
    }
}

/// <summary>Locks that wanted both neighbours want one.</summary>
public sealed class RemoveDoubleLocksBoosterActivationPanel : MechanicBoosterActivationPanel
{
    protected override Color LineColor => Kit.Plum;

    protected override Node? FindTarget(CellController cell) => cell.CellLockerController.Blocker is { LockCount: 2, CurrentUnlockCount: > 0 } blocker ? blocker.Node : null;

    protected override void Ease(CellController cell, float delay) => cell.CellLockerController.Blocker?.PlayDoubleLockerRevealAnimation(delay);
}
