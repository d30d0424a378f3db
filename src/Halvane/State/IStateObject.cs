using System.Diagnostics.CodeAnalysis;

namespace Halvane;

/// <summary>Implemented by the generated half of every state class: it names the class's table, and everything else follows from that.</summary>
[DynamicallyAccessedMembers(Reflected)]
public interface IStateObject : IStateOwnershipContainer, IStateMemberReplay, IStateAccessSource, IPropertySource
{
    /// <summary>What copying looks for: a program that is compiled ahead of time keeps these of every state class in use.</summary>
    private const DynamicallyAccessedMemberTypes Reflected = DynamicallyAccessedMemberTypes.PublicConstructors | DynamicallyAccessedMemberTypes.NonPublicConstructors
        | DynamicallyAccessedMemberTypes.PublicFields | DynamicallyAccessedMemberTypes.NonPublicFields;

    StateTable StateTable { get; }

    StateAccessor[] IStateAccessSource.StateAccessors => StateTable.Accessors;
    StateAccessor[] IStateAccessSource.MarkedStateAccessors => StateTable.MarkedAccessors;

    IPropertyReader[] IPropertySource.PropertyAccessors => StateTable.Properties;

    void IStateOwnershipContainer.VisitOwnedState(IStateOwnershipVisitor visitor) => StateTable.VisitOwned(this, visitor);

    bool IStateMemberReplay.ReplayStateMember(IStateMemberReplay source, StateMember member)
    {
        ArgumentNullException.ThrowIfNull(source);
        member.Require();
        return StateTable.ReplayMember(this, source, member);
    }
}
