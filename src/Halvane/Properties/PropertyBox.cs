namespace Halvane;

/// <summary>Holds a value of any type. When the value itself tells of changes, the box passes them on.</summary>
public sealed partial class PropertyBox<T> : PropertyValue<T>
{
    [StateField, StateLink] T value = default!;

    public PropertyBox() { }
    public PropertyBox(T value) => this.value = value;

    public override T Value
    {
        get => value;
        set => SetValueState(value);
    }
}
