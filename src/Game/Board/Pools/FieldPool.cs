/*
 * Pools board parts and switches them on and off through their canvas groups. The hooks for
 * creating, spawning and despawning lead to Show, and a subclass only says through GroupOf which
 * group belongs to an item.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>Parts of boards, which neither show themselves nor take clicks while they wait for the next board.</summary>
public abstract class FieldPool<T> : NodePool<T> where T : Component
{
    protected abstract CanvasGroup GroupOf(T item);

    protected override void OnCreated(T item)
    {
        base.OnCreated(item);
        Show(item, false);
    }

    protected override void OnSpawned(T item)
    {
        // Shown before the base hook here and hidden after it in OnDespawned, so both base hooks
        // run on a visible item.
        Show(item, true);
        base.OnSpawned(item);
    }

    protected override void OnDespawned(T item)
    {
        base.OnDespawned(item);
        Show(item, false);
    }

    void Show(T item, bool isShown)
    {
        var group = GroupOf(item);
        group.Alpha = isShown ? 1 : 0;
        // Transparency alone would leave an unseen item catching clicks.
        group.IsInteractable = group.BlocksRaycasts = isShown;
    }
}

public class WordsPool : FieldPool<WordController>
{
    protected override CanvasGroup GroupOf(WordController item) => item.CanvasGroup;
}

public class CellsPool : FieldPool<CellController>
{
    protected override CanvasGroup GroupOf(CellController item) => item.CanvasGroup;
}
