namespace Halvane;

[TypeGroup("Keys", 3), TypeDescription("Tab inserts a tab character instead of moving focus")]
public sealed class TabKeyBehavior : InputBehavior
{
    protected override void OnEnable() => Editable.KeyResolver.Subscribe(Resolve);
    protected override void OnDisable() => Editable.KeyResolver.Unsubscribe(Resolve);

    void Resolve(ref KeyResolve press)
    {
        if (press is { key: NativeKeyCode.Tab, modifiers: NativeModifiers.None, action: EditAction.None }) press.action = EditAction.InsertTab;
    }
}
