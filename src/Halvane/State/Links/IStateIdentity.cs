namespace Halvane;

public interface IStateIdentity
{
    /// <summary>Whether the other object stands for the same authored thing, perhaps as a copy.</summary>
    bool SameStateIdentity(object other);
}
