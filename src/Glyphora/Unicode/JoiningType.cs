namespace Halvane;

/// <summary>How a letter of a cursive script connects to its neighbours. Stored in the property data: the order stays.</summary>
public enum JoiningType : byte
{
    NonJoining, Transparent, JoinCausing, LeftJoining, RightJoining, DualJoining,
}
