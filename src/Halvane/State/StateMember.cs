namespace Halvane;

/// <summary>One state member of one declaring class: what a change is about. The same in every object of every derived class.</summary>
public readonly record struct StateMember
{
    readonly RuntimeTypeHandle declaringType;
    readonly ushort localId;

    public StateMember(RuntimeTypeHandle declaringType, ushort localId)
    {
        this.declaringType = declaringType;
        this.localId = localId;
    }

    public static StateMember Create<TOwner>(ushort localId) => new(typeof(TOwner).TypeHandle, localId);

    public bool IsValid => declaringType.Value != 0 && localId != 0;

    public override string ToString() => IsValid ? $"{Type.GetTypeFromHandle(declaringType)!.Name} member {localId}" : "no member";

    internal void Require()
    {
        if (!IsValid) throw new ArgumentException("A generated member token is required.", "member");
    }
}
