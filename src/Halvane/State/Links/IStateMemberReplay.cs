namespace Halvane;

/// <summary>An object that can take over one member's value from another of its class.</summary>
public interface IStateMemberReplay
{
    /// <summary>False when the source is of another class or the member is not one that is taken over by itself.</summary>
    bool ReplayStateMember(IStateMemberReplay source, StateMember member);
}
