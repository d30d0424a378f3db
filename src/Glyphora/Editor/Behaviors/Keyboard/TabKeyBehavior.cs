namespace Halvane;

/// <summary>
/// Tab writes a tab character, but for two places. At the start of a list item it moves that below the one before it; Shift+Tab moves an item out again, wherever
/// the caret is in it. Both do so with all items on several selected lines. In a table, Tab leads to the next cell, behind the last one to a new row, and Shift+Tab
/// to the cell before. What can't move there stays, and so does the caret; anywhere else, Shift+Tab leads to the control before.
/// </summary>
[TypeGroup("Keys", 3), TypeDescription("Tab inserts a tab character instead of moving focus")]
public sealed class TabKeyBehavior : InputBehavior
{
    protected override void OnEnable() => Editable.KeyResolver.Subscribe(Resolve);
    protected override void OnDisable() => Editable.KeyResolver.Unsubscribe(Resolve);

    void Resolve(ref KeyResolve press)
    {
        if (press is { key: NativeKeyCode.Tab, modifiers: NativeModifiers.None, action: EditAction.None }) press.action = EditAction.InsertTab;
        if (press is { key: NativeKeyCode.Tab, modifiers: NativeModifiers.Shift, action: EditAction.None }
            && (Editable.MoveByTab(-1) || Editable.IsInListOrTable)) press.action = EditAction.Ignore;
    }
}
