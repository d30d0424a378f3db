namespace Halvane;

/// <summary>Reads and writes one state member of one class, for code that does not know the class.</summary>
public abstract class StateAccessor : IPropertyAccessor
{
    protected StateAccessor(StateMember member, string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        Member = member;
        Name = name;
        PropertyName = PropertyAccessors.PublicName(name);
    }

    public StateMember Member { get; }

    /// <summary>The field's name as it is written in the class.</summary>
    public string Name { get; }

    public string PropertyName { get; }

    public abstract Type OwnerType { get; }
    public abstract Type ValueType { get; }
    public abstract IPropertyValueAdapter Values { get; }

    /// <summary>Whether the member can announce itself again without a change.</summary>
    public abstract bool CanInvalidate { get; }

    public abstract object? ReadObject(object? owner);
    /// <summary>For a member that is written past its setter: each call of the result invalidates it if it has changed since the last.</summary>
    public abstract Action Watch(object owner);

    public abstract void Visit(IPropertyAccessorVisitor visitor);

    public override string ToString() => $"{OwnerType.Name}.{Name}";
}
