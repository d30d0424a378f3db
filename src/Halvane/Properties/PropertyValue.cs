namespace Halvane;

/// <summary>One value of a property, passed around where its type is not known. Tells its listeners when the value changes.</summary>
[StateSource]
public abstract partial class PropertyValue;

public abstract class PropertyValue<T> : PropertyValue
{
    public abstract T Value { get; set; }
}
