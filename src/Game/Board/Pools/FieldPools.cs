/*
 * Gives rows, blockers and bombs a pool type each.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Board;

public sealed class RowsPool : NodePool<FieldRowItem>
{
    protected override void OnDespawned(FieldRowItem item)
    {
        // The row is deinitialized on its return, so it waits without its old board's state.
        base.OnDespawned(item);
        item.Deinitialize();
    }
}

public sealed class BlockersPool : NodePool<Blocker>;

public sealed class BombsPool : NodePool<BombView>;
