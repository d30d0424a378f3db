namespace Halvane;

/// <summary>A list that takes edits whole and announces them itself.</summary>
public interface IStateListMutationTarget<T>
{
    void Apply(in StateListMutation<T> mutation);
}
