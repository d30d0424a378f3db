namespace Halvane;

/// <summary>A <see cref="PropertyValueAdapter{T}"/> whose type is not known.</summary>
public interface IPropertyValueAdapter
{
    Type ValueType { get; }

    /// <summary>For optional values, the adapter of what they hold: then no box at all is a legal value.</summary>
    IPropertyValueAdapter? Underlying { get; }

    /// <summary>A new box with the type's default value.</summary>
    PropertyValue? DefaultValue { get; }
}
