namespace Halvane;

/// <summary>Reads and writes one state member of one class, for code that does not know the class.</summary>
public abstract class StateAccessor
{
    protected StateAccessor(StateMember member, string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        Member = member;
        Name = name;
    }

    public StateMember Member { get; }

    /// <summary>The field's name as it is written in the class.</summary>
    public string Name { get; }

    public abstract Type OwnerType { get; }
    public abstract Type ValueType { get; }

    /// <summary>Whether the member can announce itself again without a change.</summary>
    public abstract bool CanInvalidate { get; }

    public abstract object? ReadObject(object owner);

    public override string ToString() => $"{OwnerType.Name}.{Name}";
}
