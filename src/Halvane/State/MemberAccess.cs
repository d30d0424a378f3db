namespace Halvane;

/// <summary>
/// What the generated code of a class says about one of its state members. Everything that can be done with a member besides setting
/// it is done here, once for all classes.
/// </summary>
public abstract class MemberAccess(StateMember member, string name)
{
    public StateMember Member { get; } = member;

    /// <summary>The field's name as it is written in the class.</summary>
    public string Name { get; } = name;
}
