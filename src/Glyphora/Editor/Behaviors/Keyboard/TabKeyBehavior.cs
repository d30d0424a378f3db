namespace Halvane;

/// <summary>At the start of a list item, Tab moves that below the one before it, and Shift+Tab out again; likewise all items on several selected lines.</summary>
[TypeGroup("Keys", 3), TypeDescription("Tab inserts a tab character instead of moving focus")]
public sealed class TabKeyBehavior : InputBehavior
{
    protected override void OnEnable() => Editable.KeyResolver.Subscribe(Resolve);
    protected override void OnDisable() => Editable.KeyResolver.Unsubscribe(Resolve);

    void Resolve(ref KeyResolve press)
    {
        if (press is { key: NativeKeyCode.Tab, modifiers: NativeModifiers.None, action: EditAction.None }) press.action = EditAction.InsertTab;
        if (press is { key: NativeKeyCode.Tab, modifiers: NativeModifiers.Shift, action: EditAction.None } && Editable.MoveListItems(-1)) press.action = EditAction.Ignore;
    }
}
