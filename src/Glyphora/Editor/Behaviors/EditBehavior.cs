namespace Halvane;

/// <summary>A behavior that has a say in every edit which nobody has rejected before it.</summary>
public abstract class EditBehavior : InputBehavior
{
    protected abstract void Filter(ref InputEdit edit);

    protected override void OnEnable() => Editable.InputFilter.Subscribe(OnEdit);
    protected override void OnDisable() => Editable.InputFilter.Unsubscribe(OnEdit);

    void OnEdit(ref InputEdit edit)
    {
        if (!edit.Rejected) Filter(ref edit);
    }
}
