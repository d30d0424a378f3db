namespace Halvane;

/// <summary>One property of a class, to be read by name. Serves every object of the class.</summary>
public interface IPropertyReader
{
    /// <summary>The field's name for a state member, else the property's.</summary>
    string Name { get; }

    string PropertyName { get; }
    Type OwnerType { get; }
    Type ValueType { get; }

    object? ReadObject(object? owner);
}

public interface IPropertyReader<in TOwner, out TValue> : IPropertyReader
{
    TValue Get(TOwner owner);
}
